import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { beforeEach, expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { clearMessages, messages } from '@/shell/messages'
import { setNetwork } from '@/shell/network'
import { Page } from '@/shell/page'
import { Rewards } from './rewards'

const points = { popupType: 1, prizeList: [{ id: 1, type: 3, integral: 5 }] }

beforeEach(() => {
  control.reset()
  clearMessages()
  setNetwork((url, init) => backEnd.request(url, init))
  control.next('/corvel/miniapp/collect/point/card/view/rewardListNoView', { code: 200, message: '', data: [points] }, 9)
})

it('tells a notice once, however long the back end lists it', async () => {
  const rewards = new Rewards(new Page())
  await rewards.automaticReward()
  expect(messages.toast?.text).toBe('积分+5')
  clearMessages()
  await rewards.automaticReward()
  expect(messages.toast).toBeUndefined()
})

it('tells what each browse task has brought, though it is the same', async () => {
  const rewards = new Rewards(new Page())
  for (const _ of ['one task', 'another']) {
    clearMessages()
    shell.storage.set('rewardList', [points])
    await rewards.automaticReward()
    expect(messages.toast?.text).toBe('积分+5')
  }
})

it('says nothing over another page, and has it ready when the customer comes back', async () => {
  const page = new Page()
  vi.spyOn(page, 'inFront', 'get').mockReturnValue(false)
  const rewards = new Rewards(page)
  await rewards.automaticReward()
  expect(messages.toast).toBeUndefined()
  expect([rewards.rewardShow, rewards.rewardsList]).toEqual([true, points.prizeList])
})
