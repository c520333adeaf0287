import type { PageNumber } from './pager'
import { describe, expect, it } from 'vitest'
import { Pager } from './pager'

interface Row { name: number, state: string }

/** A list of the back end, which others change. */
function listOf(count: number) {
  const rows = Array.from({ length: count }, (_, name): Row => ({ name, state: 'old' }))
  const control = { failing: false, miscounting: false }
  let asked = 0
  const read = async ({ pageNum, pageSize }: PageNumber) => {
    asked++
    const answer = { ok: !control.failing, code: control.failing ? 0 : 200, message: control.failing ? '请求失败' : '' }
    return control.failing
      ? answer
      : {
          ...answer,
          data: {
            list: rows.slice((pageNum - 1) * pageSize, pageNum * pageSize).map(row => ({ ...row })),
            total: control.miscounting ? 100 + asked : rows.length,
          },
        }
  }
  return { rows, control, pager: new Pager<Row>(read) }
}

const changes: [string, (rows: Row[]) => unknown][] = [
  ['one is removed', rows => rows.splice(13, 1)],
  ['more than a page is removed', rows => rows.splice(2, 14)],
  ['the last ones are removed', rows => rows.splice(18)],
  ['one is added in front', rows => rows.unshift({ name: 100, state: 'new' })],
  ['one changes', rows => { rows[13]!.state = 'new' }],
]

describe('a list', () => {
  it.each(changes)('shows each row once when %s while it is scrolled', async (_, change) => {
    const { rows, pager } = listOf(35)
    await pager.start()
    await pager.more()
    change(rows)
    for (let tries = 0; tries < 5; tries++) await pager.more()
    expect(pager.list.map(({ name }) => name)).toEqual(rows.map(({ name }) => name))
  })

  it.each(changes)('stays where it is when the customer comes back from a row and %s', async (_, change) => {
    const { rows, pager } = listOf(25)
    await pager.start()
    await pager.more()
    await pager.more()
    pager.opened = pager.list[13]
    change(rows)
    const back = pager.resume(({ name }) => name)
    expect(pager.list.length).toBe(25)
    await back
    expect(pager.list).toEqual(rows)
  })

  it.each([
    ['begins anew', undefined, 10],
    ['stays where it is if it is to', true, 20],
  ])('%s when the phone was only locked', async (_, stays, length) => {
    const { rows, pager } = listOf(25)
    await pager.resume(({ name }) => name, stays)
    await pager.more()
    await pager.resume(({ name }) => name, stays)
    expect(pager.list).toEqual(rows.slice(0, length))
  })

  it('that can\'t be read anew is kept, and can be asked for again', async () => {
    const { rows, control, pager } = listOf(15)
    await pager.start()
    await pager.more()
    pager.opened = pager.list[13]
    rows.splice(12, 1)
    const back = pager.resume(({ name }) => name)
    control.failing = true
    await back
    expect(pager).toMatchObject({ failure: '请求失败', list: { length: 15 } })
    control.failing = false
    await pager.more()
    expect(pager.list).toEqual(rows)
  })

  it('ends, though the back end counts otherwise each time', async () => {
    const { rows, control, pager } = listOf(15)
    control.miscounting = true
    await pager.start()
    for (let tries = 0; tries < 20; tries++) await pager.more()
    expect(pager).toMatchObject({ ended: true, list: rows })
  })
})
