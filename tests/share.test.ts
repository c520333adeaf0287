import { expect, it } from 'vitest'
import * as shell from '@/shell'
import { handTo, openCard } from '@/simulated/people'
import { simulated } from '@/simulated/phone'
import { ended, openApp, startAtNoon } from './app'

const GROUP = 'packageMall/pages/groupBuy/groupBuyDetail/groupBuyDetail'

startAtNoon()

it('sends a card into a chat, where a friend opens its page', async () => {
  const customer = await openApp('pages/my/my-index/my-index', { as: '13800000001' })
  await customer.sees('林小满')
  const seen: string[] = []
  const follow = (event: string) => ({ route }: shell.OpenPage) => { seen.push(`${event} ${route}`) }
  shell.watchPages({ shown: follow('shown'), hidden: follow('hidden') })

  const card = { title: '来拼团吧', path: `/${GROUP}?clubGroupId=g1` }
  const sent = shell.shareCard(card)
  await customer.taps('发送给好友')
  expect(await sent).toBe(true)
  await customer.seesNo('发送给好友')
  expect(seen).toEqual(['hidden pages/my/my-index/my-index', 'shown pages/my/my-index/my-index'])

  await ended(handTo('13800000004'))
  await ended(openCard(simulated.cards[0]!))
  expect(shell.pages()).toMatchObject([{ route: GROUP, query: { clubGroupId: 'g1' } }])
  await customer.sees('和周末一起拼')
})

it('says that a card was not sent', async () => {
  const customer = await openApp('pages/my/my-index/my-index', { as: '13800000001' })
  const left = shell.shareCard({ title: '来拼团吧', path: GROUP })
  await customer.taps('取消')
  expect(await left).toBe(false)
  simulated.wechatInstalled = false
  expect(await shell.shareCard({ title: '来拼团吧', path: GROUP })).toBe(false)
  await customer.sees('未安装微信')
  expect(simulated.cards).toEqual([])
})
