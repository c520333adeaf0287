/*
 * Plays customers who buy gift cards, give them away, receive them and spend them, and checks both
 * the texts on the phone and the state of the sandbox back end. Taps go through customer, while
 * sandbox functions read or change cards, orders and ledger directly, and control.next decides how
 * coming requests to a path are answered. The helpers form a chain: looksAt puts a card in the
 * giver's hands, gives sends it, and opensCard lets somebody open what was sent. The order tests
 * mostly compare the list of order states, to show that lost answers, late payments and repeated
 * taps neither lose a purchase nor double it.
 */
import type { Fields } from '@/api/endpoint'
import { signOut as endSessions, findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { book } from '@sandbox/ledger'
import { allOrders, pay } from '@sandbox/orders/order'
import { cardBalance } from '@sandbox/wallet/cards'
import { usableCoupons } from '@sandbox/wallet/coupons'
import { addGiftCard, giftCardsOf } from '@sandbox/wallet/giftCards'
import { describe, expect, it } from 'vitest'
import { signOut } from '@/common/session'
import { keepOrders, placedOrders } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { systemBack } from '@/shell/address'
import { handTo, openCard } from '@/simulated/people'
import { simulated } from '@/simulated/phone'
import { customer, ended, openApp, startAtNoon, wait } from './app'

const SHOP = 'packageActivity/pages/giftCard/cardIndex/cardIndex'
const DETAIL = 'packageActivity/pages/giftCard/cardDetail/cardDetail'
const RECORD = 'packageActivity/pages/giftCard/paySucc/paySucc'
const GIVE = 'packageActivity/pages/giftCard/giveCard/giveCard'
const WALLET = 'packageMy/pages/my-coupon/my-coupon'

/**
 * FRIEND and OTHER have to start without gift cards, since tests compare their cards with an empty
 * list or a length of one.
 */
const [GIVER, FRIEND, OTHER] = ['13800000001', '13800000004', '13800000007']
const me = { as: GIVER }

startAtNoon()

const cardsOf = (mobile: string) => giftCardsOf(findMember(mobile)!)
/**
 * Amounts are in hundredths of a yuan, so 5000 is a card of ￥50. The fields in more come last and
 * win over the defaults, and holder 1 is the account of GIVER.
 */
const newCard = (more: Fields = {}) =>
  addGiftCard({ name: '谢谢你礼品卡', picture: '/pictures/card-thanks-osmanthus.svg', value: 5000, holderId: 1, buyerId: 1, ...more })

/** Gives the phone to a friend, who opens the last shared card. */
async function opensCard(mobile: string) {
  // The phone changes hands before the card is opened, so that the page loads for the new person.
  // A card must have been shared before, or simulated.cards[0] is undefined.
  await ended(handTo(mobile))
  await ended(openCard(simulated.cards[0]!))
}

/** Opens the page of a card that can be given away. */
async function looksAt(more?: Fields) {
  const customer = await openApp('pages/my/my-index/my-index', me)
  await ended(shell.open(RECORD, { giftCardNo: newCard(more).no }))
  return customer
}

/** Gives a card to a friend. */
async function gives(more?: Fields) {
  const customer = await looksAt(more)
  await customer.taps('送给好友')
  await customer.taps('最鲜的奶送给最美的你')
  await customer.taps('立即赠送')
  await customer.taps('微信好友')
  await customer.taps('发送给好友')
  await customer.sees('等待好友领取中')
  return customer
}

describe('gift cards', () => {
  it('are bought, given to a friend and spent by him', async () => {
    const customer = await openApp(SHOP, me)
    await customer.taps('生日快乐礼品卡')
    await customer.comesTo(DETAIL)
    await customer.taps('200元Brenvo礼品卡')
    // The first attempt comes before the agreement is ticked and has to be refused; the same
    // button works after that.
    await customer.taps('确认支付 ￥200')
    await customer.sees('请勾选同意协议后进行购买')
    await customer.taps('同意协议')
    await customer.taps('确认支付 ￥200')
    await customer.taps('储值余额')
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(allOrders()[0]).toMatchObject({ orderType: 6, orderStatus: 4, realTotalMoney: 20000 })

    await customer.taps('送给好友')
    await customer.comesTo(GIVE)
    await customer.taps('愿你早起有奶,晚起有爱')
    await customer.taps('立即赠送')
    await customer.taps('微信好友')
    await customer.taps('发送给好友')
    await customer.sees('等待好友领取中')

    await opensCard(FRIEND)
    await customer.sees('收到一份祝福')
    await customer.taps('点击查看')
    await customer.sees('愿你早起有奶,晚起有爱')
    // The button has to be tapped twice: the first tap brings up the notice that receiving can't
    // be undone, the second one confirms it. The other tests that receive a card do the same.
    await customer.taps('立即领取')
    await customer.sees('不可撤销说明')
    await customer.taps('立即领取')
    await customer.sees('已收到好友的礼品卡')
    expect(customer.text()).not.toContain('失效')

    const [card] = cardsOf(FRIEND)
    await ended(shell.open(WALLET, { activeIndex: 1 }))
    await customer.taps('去使用')
    await customer.sees('二维码定时更新')
    await wait(100)
    // The label of the drawn code holds its content, which is handed to control.scan as a till
    // would read it. The card of 20000 then pays 1250 and keeps 18750.
    const code = document.querySelector('.phone svg[role="img"]')!.getAttribute('aria-label')!
    control.scan({ code, amount: 1250 })
    expect(cardBalance(card!)).toBe(18750)
  })

  it('hold coupons too, which whoever receives the card has at once', async () => {
    // The friend may have coupons already, so the test counts the increase. The pack has one entry
    // with a count of 3, which must become three separate coupons as soon as the card is received.
    const before = usableCoupons(findMember(FRIEND)!).length
    const customer = await gives({ value: 0, pack: [{ name: '今日鲜牛奶兑换券', couponType: 6, faceValue: 0, from: 0, count: 3 }] })
    await opensCard(FRIEND)
    await customer.taps('点击查看')
    await customer.sees('今日鲜牛奶兑换券')
    await customer.taps('立即领取')
    await customer.taps('立即领取')
    await customer.sees('自动放入“我的优惠券”中')
    expect(usableCoupons(findMember(FRIEND)!)).toHaveLength(before + 3)
  })

  it('have the pack that was chosen, also beside another one of the same goods', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { id: 301 } })
    await customer.sees('确认支付 ￥59.9')
    await customer.taps('￥128.8')
    await customer.taps('同意协议')
    await customer.taps('确认支付 ￥128.8')
    await customer.taps('储值余额')
    await customer.sees('购卡成功,可直接赠送给好友')
    // The page starts with the pack for ￥59.9, and the one for ￥128.8 is tapped. The newest card
    // comes first in the list, and its two pack entries show what was really delivered.
    expect(cardsOf(GIVER).at(0)?.pack).toHaveLength(2)
  })

  it('cost what the button says while their number is still being typed', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { id: 103 } })
    await customer.sees('确认支付 ￥50')
    const field = document.querySelector<HTMLInputElement>('input[aria-label="购买数量"]')!
    // Sets the field and fires the event by hand, because the test needs the states in the middle
    // of typing, among them an empty field.
    const types = (text: string, event: string) => {
      field.value = text
      field.dispatchEvent(new Event(event))
    }
    types('3', 'input')
    await customer.sees('确认支付 ￥150')
    // An empty field counts as one card, so the button says ￥50, but the field stays empty to let
    // the customer go on typing. An 8 is cut to the limit of 5, which makes 5 × 50 = ￥250, and
    // here the field is corrected too.
    types('', 'input')
    await customer.sees('确认支付 ￥50')
    expect(field.value).toBe('')
    types('8', 'input')
    await customer.sees('已达购买数量上限、无法继续添加')
    await customer.sees('确认支付 ￥250')
    expect(field.value).toBe('5')
  })

  it('cost what the sheet says, whatever is tapped while it is on its way', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { id: 101 } })
    await customer.taps('200元Brenvo礼品卡')
    await customer.taps('同意协议')
    const other = [...document.querySelectorAll('b')].find(({ textContent }) => textContent === '50元Brenvo礼品卡')!
    // The slow balance holds back the payment sheet for three seconds. In that gap the other card
    // lies inside an inert element, so a tap can't change what is about to be paid, and the order
    // is still made for 20000.
    control.next('/corvel/user/balance/getBalance', { delay: 3000 })
    await customer.taps('确认支付 ￥200')
    expect(other.closest('[inert]')).not.toBeNull()
    await customer.sees('加载中...')
    await customer.sees('选择支付方式 ￥200.00')
    await customer.taps('储值余额')
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(allOrders()[0]).toMatchObject({ orderType: 6, realTotalMoney: 20000 })
  })

  it('end in the wallet when there are several, and can be bought again at once', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { id: 101 } })
    await customer.sees('50元Brenvo礼品卡')
    const before = cardsOf(GIVER).length
    // The numbers are the totals after each round, with two cards bought per round. The quantity
    // goes from 1 to 2 and back to 1 before the next round, so the button says ￥100 both times.
    // The agreement is ticked in the first round only, because the page underneath keeps the tick
    // and another tap would remove it.
    for (const bought of [2, 4]) {
      await customer.taps('增加购买数量')
      if (bought === 2) await customer.taps('同意协议')
      await customer.taps('确认支付 ￥100')
      await customer.taps('储值余额')
      await customer.comesTo(WALLET)
      expect(cardsOf(GIVER)).toHaveLength(before + bought)
      await ended(shell.back())
      await wait(2500)
      await customer.taps('减少购买数量')
    }
  })
})

it('a card that its buyer keeps pays in a store, by a code that is never old', async () => {
  const customer = await openApp('pages/my/my-index/my-index', me)
  // Picks a card that isn't bound yet, since binding is what the following taps go through.
  const card = cardsOf(GIVER).find(({ boundAt }) => !boundAt)!
  await ended(shell.open(RECORD, { giftCardNo: card.no }))
  await customer.taps('查看礼品卡')
  await customer.taps('去激活')
  await customer.taps('一键绑定')
  await customer.taps('立即激活')
  await customer.sees('绑定成功')
  await ended(shell.back())
  await customer.sees('激活成功')
  await customer.taps('去使用')
  await customer.taps('出示二维码到店核销')
  await customer.sees('二维码定时更新')
  const code = () => document.querySelector('.phone svg[role="img"]')?.getAttribute('aria-label')
  await wait(100)
  const first = code()
  // The app is in the background for 200 seconds, longer than a code should be shown. Once it is
  // in front again, a different code has to be there within 100 ms, and that one must still pay at
  // the till.
  shell.running.front = false
  await wait(200000)
  shell.running.front = true
  await wait(100)
  expect(code()).not.toBe(first)
  control.scan({ code: code()!, amount: 2500 })
  expect(cardBalance(card)).toBe(card.value - 2500)
})

it('a card that was emptied at a till pays no order for which it was chosen', async () => {
  const customer = await openApp('packageOrder/pages/goodsList/goodsList', { ...me, query: { shopSn: '310038883' }, stored: { orderType: '1', addrIn: '2' } })
  await customer.taps('添加今日鲜牛奶')
  await customer.taps('去结算')
  await customer.taps('张可用')
  await customer.taps('礼品卡')
  await customer.taps('￥63.50')
  await customer.taps('使用礼品卡')
  await customer.sees('应付：￥0.00')
  const card = cardsOf(GIVER).find(card => cardBalance(card) === 6350)!
  // Takes the whole 6350 off the card in the ledger while the app still has it chosen. The page
  // learns of it at the next tap, drops the card, and the ￥8.80 that it had covered is due again.
  book(findMember(GIVER)!, `card:${card.no}`, -6350, 'order')
  await customer.taps('-8.80元')
  await customer.sees('所选礼品卡已不可用')
  await customer.sees('应付：￥8.80')
})

it('a card that a company has bought for its holder is no gift that he would have to receive', async () => {
  // The buyer is account 4 and the holder account 1, so the two differ just as they do after a
  // gift. The page must not conclude from this alone that there is something to receive.
  const customer = await looksAt({ buyerId: 4 })
  await customer.sees('查看礼品卡')
  expect(customer.text()).not.toContain('收到一份祝福')
})

describe('a card on its way to a friend', () => {
  it('comes back when its giver wants it, and its link is dead', async () => {
    const customer = await gives()
    await customer.taps('取消赠送')
    await customer.sees('购卡成功,可直接赠送给好友')
    // The friend uses the link that was sent before the giver cancelled, so the link has to be
    // judged by the present state of the gift.
    await opensCard(FRIEND)
    await customer.sees('领取链接已经失效了')
    await customer.taps('去首页逛逛')
    await customer.comesTo('pages/index/index/index')
    expect(cardsOf(FRIEND)).toEqual([])
  })

  it('comes back also when its giver taps the card that he has sent', async () => {
    const customer = await gives()
    // Leaves the giver's own page first, so that he really arrives by the shared card.
    await ended(shell.relaunch('pages/index/index/index'))
    await opensCard(GIVER)
    // The cancelling is carried out but its answer gets lost. The page still has to find out that
    // it worked and offer the card for giving again.
    control.next('/corvel/giftCard/giftCardGiveRecord/cancelGiveGiftCard', { done: 'none' })
    await customer.taps('取消赠送')
    await customer.sees('取消赠送成功')
    await customer.sees('送给好友')
    expect(customer.text()).not.toContain('失效')
  })

  it('is the friend\'s who was faster; another one is told', async () => {
    const customer = await gives()
    await opensCard(FRIEND)
    await customer.taps('点击查看')
    await customer.taps('立即领取')
    // The other person receives the card by a direct request, with the key from the shared link,
    // while the friend has the notice open. His confirming tap therefore comes too late.
    const { java_token: token } = control.login(OTHER)
    const key = simulated.cards[0]!.path.split('giveKey=')[1]
    await backEnd.request(`/corvel/giftCard/giftCardGiveRecord/receive?giftCardGiveKey=${key}`, {
      method: 'POST',
      headers: { token },
      body: JSON.stringify({ isJava: true }),
    })
    await customer.taps('立即领取')
    await customer.sees('礼品卡已被领取')
    await customer.seesNo('不可撤销说明')
    expect(cardsOf(FRIEND)).toEqual([])
    expect(cardsOf(OTHER)).toHaveLength(1)
  })

  it('waits for a friend who has to sign in first', async () => {
    const customer = await gives()
    await customer.taps('返回')
    await ended(signOut())
    // The login by one tap uses the number of the SIM, so this decides who signs in. It is set
    // before the card is opened, on a phone where nobody is signed in.
    simulated.simNumber = FRIEND
    await ended(openCard(simulated.cards[0]!))
    await customer.sees('登录后查看好友送的礼品卡')
    expect(customer.text()).not.toContain('本机号码一键登录')
    await customer.taps('去登录')
    await customer.taps('本机号码一键登录')
    await customer.sees('收到一份祝福')
  })

  it('is received by an account with a number only', async () => {
    const customer = await gives()
    await opensCard(FRIEND)
    await customer.sees('收到一份祝福')
    // For one request the account consists of an id and nothing else. The tap then brings up a
    // login, which the friend declines, and the next tap has to lead on to receiving.
    control.next('/corvel/user/get', { code: 200, message: '', data: { id: 4 } })
    await customer.taps('点击查看')
    await customer.taps('暂不登录')
    await customer.taps('点击查看')
    await customer.sees('立即领取')
  })

  it('goes out by the next tap, if it was given after the giver was told that it failed, and can be taken back', async () => {
    const customer = await looksAt()
    await customer.taps('送给好友')
    await customer.taps('立即赠送')
    // The giver is told that the back end is busy, yet the card is given a second later. The wait
    // of two seconds lets that happen, so the next tap meets a card that is already offered and
    // has to go on to the chat.
    control.next('/corvel/giftCard/giftCardGiveRecord/give', { done: 'busy', later: 1000 })
    await customer.taps('微信好友')
    await customer.sees('系统繁忙')
    await wait(2000)
    await customer.taps('微信好友')
    await customer.taps('发送给好友')
    control.next('/corvel/giftCard/giftCardGiveRecord/cancelGiveGiftCard', { done: 'none' })
    await customer.taps('取消赠送')
    await customer.sees('取消赠送成功')
    await customer.sees('送给好友')
  })

  // In the first case the gift is made, but neither that request nor the lookup after it gets an
  // answer. In the second, a success comes without a record. Both times the page can't be sure, so
  // it reports a failure and opens the chat at the next tap.
  it.each([
    ['though nobody answered for a while', { done: 'none' }, 'none'],
    ['though a success without a record was none at first', { code: 200, message: '', data: null }, undefined],
  ] as const)('waits for a friend only once its link is sent, %s', async (_, end, look) => {
    const customer = await looksAt()
    await customer.taps('送给好友')
    await customer.taps('立即赠送')
    control.next('/corvel/giftCard/giftCardGiveRecord/give', end)
    if (look) control.next('/corvel/giftCard/giftCardGiveRecord/getGiveRecordByKey', look)
    await customer.taps('微信好友')
    await customer.sees('请求失败')
    await customer.taps('微信好友')
    await customer.taps('发送给好友')
    await customer.sees('等待好友领取中')
  })

  it('stays with who leaves before it is given, and opens no chat for who leaves while it is', async () => {
    const customer = await looksAt()
    const card = cardsOf(GIVER).find(({ name }) => name === '谢谢你礼品卡')!
    // Delays one request by three seconds, leaves the page while it runs, and waits five seconds
    // so that the late answer has arrived before anything is checked.
    const leaves = async (path: string) => {
      control.next(`/corvel/giftCard/giftCardGiveRecord/${path}`, { delay: 3000 })
      await customer.taps('微信好友')
      await ended(shell.back())
      await wait(5000)
    }
    await customer.taps('送给好友')
    await customer.taps('立即赠送')
    // After a refused attempt, the next tap first looks up whether the card was given after all.
    // That lookup is the request during which the giver leaves, so no gift may follow from it.
    control.next('/corvel/giftCard/giftCardGiveRecord/give', { code: 500, message: '暂时无法赠送' })
    await customer.taps('微信好友')
    await customer.sees('暂时无法赠送')
    await leaves('getGiveRecordByKey')
    expect(card.offered).toBeFalsy()
    await customer.taps('送给好友')
    await customer.taps('立即赠送')
    // This time he leaves while the giving itself is under way. It can't be called back, so the
    // card is offered, but no chat may open over the page he has gone to.
    await leaves('give')
    expect(card.offered).toBe(true)
    expect(customer.text()).not.toContain('发送给好友')
  })

  it('has the words that its giver wrote before he left the page, used another app and had to sign in again', async () => {
    const customer = await looksAt()
    await customer.taps('送给好友')
    await customer.types('对ta说点什么吧！', '生日快乐，小周')
    shell.running.front = false
    await wait(1000)
    shell.running.front = true
    await customer.taps('返回')
    await customer.taps('送给好友')
    await customer.taps('立即赠送')
    // Ends the session in the back end only, so the app finds out at its next request. The SIM is
    // set to the giver, which makes the new login the same person, and his words must survive it.
    endSessions(findMember(GIVER)!)
    await customer.taps('微信好友')
    await customer.sees('登录已过期')
    simulated.simNumber = GIVER
    await customer.taps('微信好友')
    await customer.taps('本机号码一键登录')
    await wait(1000)
    await customer.taps('微信好友')
    await customer.taps('发送给好友')
    await customer.sees('等待好友领取中')
    await opensCard(FRIEND)
    await customer.taps('点击查看')
    await customer.sees('生日快乐，小周')
  })

  it('is the friend\'s also while neither its record nor he himself can be read', async () => {
    const customer = await gives()
    await opensCard(FRIEND)
    await customer.taps('点击查看')
    await customer.taps('立即领取')
    // Right after the card is received, both the user and the card's record fail to load. What the
    // page knows from its own request has to be enough to show the card as his and not as taken by
    // somebody else.
    control.next('/corvel/user/getRedisByUserInfo', 'none', 2)
    control.next('/corvel/giftCard/giftCardBuyRecord/getDetailByGiftCardNo', 'none')
    await customer.taps('立即领取')
    await customer.sees('已收到好友的礼品卡')
    await systemBack()
    await customer.taps('重新加载')
    await customer.sees('立即使用')
    expect(customer.text()).not.toMatch(/已被领取|失效/)

    // opened anew, the page can't know any more that he took the card
    const { route, query } = shell.pages().at(-1)!
    control.next('/corvel/user/getRedisByUserInfo', 'none')
    await ended(shell.open(route, query))
    await customer.taps('重新加载')
    await customer.taps('立即使用')
    await customer.comesTo(WALLET)
    await customer.sees('去使用')
  })

  it('reads as received to the friend who has it, and to nobody else', async () => {
    const customer = await gives()
    // Until the friend receives it, the card is still listed under its giver, newest first. Its
    // number is kept here because both people open it later.
    const [card] = cardsOf(GIVER)
    await opensCard(FRIEND)
    await customer.taps('点击查看')
    await customer.taps('立即领取')
    await customer.taps('立即领取')
    await customer.sees('已收到好友的礼品卡')
    await ended(shell.relaunch(WALLET, { activeIndex: 1 }))
    await customer.taps('谢谢你礼品卡')
    await customer.sees('已收到好友的礼品卡')
    await customer.taps('去使用')
    await customer.comesTo(WALLET)
    // Spends all 5000 of the card, so the page to which the friend returns must say that it is
    // used and stop offering it.
    book(findMember(FRIEND)!, `card:${card!.no}`, -5000, 'order')
    await ended(shell.back())
    await customer.sees('已使用')
    expect(customer.text()).not.toContain('去使用')
    await ended(handTo(GIVER))
    await ended(shell.open(RECORD, { giftCardNo: card!.no }))
    await customer.sees('赠送成功')
    expect(customer.text()).not.toContain('去使用')
  })

  it.each(['none', 'text', 'busy'] as const)('is given and received once, although the answers get lost: %s', async end => {
    const customer = await looksAt()
    await customer.taps('送给好友')
    await customer.taps('立即赠送')
    // The gift is made each time, and just its answer is missing, unreadable or an error. The app
    // has to discover that the card was given and open the chat without a second gift.
    control.next('/corvel/giftCard/giftCardGiveRecord/give', { done: end })
    await customer.taps('微信好友')
    await customer.taps('发送给好友')
    await customer.sees('等待好友领取中')
    await opensCard(FRIEND)
    await customer.taps('点击查看')
    await customer.taps('立即领取')
    // Receiving works as well, but its answer is spoilt, and the lookups after it call the link
    // invalid. This is also what a card taken by somebody else looks like, so the app has to check
    // who holds it.
    control.next('/corvel/giftCard/giftCardGiveRecord/receive', { done: end })
    // after that, the link is invalid for everybody
    control.next('/corvel/giftCard/giftCardGiveRecord/getGiveRecordByKey', { code: 200, message: '', data: { urlFlag: 0 } }, 9)
    await customer.taps('立即领取')
    await customer.sees('已收到好友的礼品卡')
    await ended(shell.back())
    await customer.sees('赠卡人')
    expect(customer.text()).not.toContain('失效')
    expect(cardsOf(FRIEND)).toHaveLength(1)
  })
})

describe('an order of gift cards', () => {
  /** newest first */
  const states = () => allOrders().filter(({ detailGroupDTOList: [line] }) => line?.price === 5000).map(({ orderStatus }) => orderStatus)

  // The argument is the button to tap in the payment app. An empty string stops before that,
  // either because the test goes on by itself or because an earlier order should be shown and
  // nothing is left to pay.
  async function pays(end: string) {
    await customer.taps('确认支付')
    await customer.taps('支付宝支付')
    if (end) await customer.taps(end)
  }
  // Opens the page and ticks the agreement once. Later attempts in the same test call pays alone,
  // since ticking again would undo it.
  async function orders(end: string) {
    await openApp(DETAIL, { ...me, query: { id: 101 } })
    await customer.taps('同意协议')
    await pays(end)
  }

  it('that nobody paid is cancelled at the next tap, which makes another one: money that comes for it later goes back', async () => {
    await orders('付款失败')
    await customer.sees('已取消支付')
    await shell.open('pages/order/orderList/orderList')
    // The unpaid order is still open at this point; it is the next tap on the pay button that
    // cancels it.
    await customer.sees('取消订单')
    await ended(shell.back())
    await pays('确认付款')
    // The newest order comes first, so index 1 is the cancelled one. Paying it now must leave it
    // at -1 and return the money, while the second order stays paid.
    const first = allOrders()[1]!
    // the payment app had taken the money all the same
    pay(first)
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(states()).toEqual([4, -1])
    expect(first.textTip).toBe('款项已原路退回')
  })

  it('that can\'t be cancelled stands alone: the next tap looks again', async () => {
    await orders('付款失败')
    await customer.sees('已取消支付')
    // The old order can't be cancelled, so making another one would risk paying twice. The single
    // 0 shows that none was made, and once the order is paid, the next tap finds it.
    control.next('/corvel/order/cancelPay', 'busy')
    await pays('')
    await customer.sees('系统繁忙')
    expect(states()).toEqual([0])
    control.order(allOrders()[0]!.orderNo, { orderStatus: 4 })
    await wait(2500)
    await pays('')
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(states()).toEqual([4])
  })

  it('that the balance has paid isn\'t called unpaid while the back end doesn\'t know yet', async () => {
    await openApp(DETAIL, { ...me, query: { id: 101 } })
    await customer.taps('同意协议')
    // Five lookups say unpaid although the balance has already been charged. The page has to stay
    // where it is and say that the payment is being confirmed, until a lookup says otherwise.
    control.next('/corvel/order/get', { code: 200, message: '', data: { orderStatus: 0 } }, 5)
    await customer.taps('确认支付')
    await customer.taps('储值余额')
    await wait(4000)
    await customer.sees('支付确认中')
    expect(customer.at()).toBe(DETAIL)
    await customer.sees('购卡成功,可直接赠送给好友')
  })

  it('that was paid after all is shown in place of another one', async () => {
    await orders('取消付款')
    await customer.sees('已取消支付')
    control.order(allOrders()[0]!.orderNo, { orderStatus: 4 })
    await pays('')
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(states()).toEqual([4])
  })

  it('that was paid is shown to who left before he saw it, in place of another one', async () => {
    await orders('')
    // The card's details take eight seconds and the customer leaves after three, so he hasn't seen
    // what he bought. The next tap must show it before it sells him another one.
    control.next('/corvel/giftCard/giftCardBuyRecord/getDetailByOrderNo', { delay: 8000 })
    await customer.taps('确认付款')
    await customer.comesTo(RECORD)
    await wait(3000)
    await ended(shell.back())
    await pays('')
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(states()).toEqual([4])
  })

  it('whose card came only at the third try has been seen: the next tap buys another one', async () => {
    await orders('')
    // The first two tries to load the card fail, one as busy and one with an error message. The
    // third shows it, which counts as seen, so the next tap is a new purchase and two paid orders
    // are right.
    for (const end of ['busy', { code: 500, message: '礼品卡不存在' }] as const) control.next('/corvel/giftCard/giftCardBuyRecord/getDetailByOrderNo', end)
    await customer.taps('确认付款')
    await customer.taps('重新加载')
    await customer.sees('礼品卡不存在')
    await customer.taps('重新加载')
    await customer.sees('购卡成功,可直接赠送给好友')
    await ended(shell.back())
    await pays('确认付款')
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(states()).toEqual([4, 4])
  })

  it('that was paid after something else had been ordered is shown in place of another one', async () => {
    await orders('取消付款')
    await customer.sees('已取消支付')
    // Adds a settled order of other goods behind the one for the gift card. The app must therefore
    // search its kept orders and not look at the latest alone.
    keepOrders([
      ...placedOrders(),
      { since: Date.now(), orderNo: 'mm1', sent: { route: 'packageOrder/pages/orderDetail/orderDetail', amount: 880, record: {} }, settled: true },
    ])
    await ended(shell.open(RECORD, { orderNo: allOrders()[0]!.orderNo }))
    await customer.taps('重新支付')
    // Holds back the order's state, so that the customer leaves before the app can tell him that
    // he has paid.
    control.next('/corvel/order/get', { delay: 8000 })
    await customer.taps('确认付款')
    await ended(shell.back())
    await wait(6000)
    await pays('')
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(states()).toEqual([4])
  })

  it.each<[string, () => void, number]>([
    ['was paid after all', () => control.order(allOrders()[0]!.orderNo, { orderStatus: 4 }), 4],
    ['isn\'t there any more', () => control.next('/corvel/order/get', { code: 500, message: '订单不存在' }, 2), -1],
  ])('of long ago that %s isn\'t taken for the one that is wanted now', async (_, happens, state) => {
    await orders('取消付款')
    await customer.sees('已取消支付')
    // After 20 minutes the earlier attempt no longer stands for the present wish, whether it was
    // paid or has vanished. The customer is asked, chooses another order, and the old one keeps
    // its own state behind the new 4.
    await wait(20 * 60000)
    happens()
    await pays('')
    await customer.taps('再下一单')
    await customer.taps('确认付款')
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(states()).toEqual([4, state])
  })

  it('whose answer was lost is there once, and can be paid', async () => {
    await openApp(DETAIL, { ...me, query: { id: 101 } })
    // The order is created, but the app gets no answer and no order number. Paying again has to
    // pick up that order, and the single 4 shows that no second one was made.
    control.next('/corvel/order/createGiftCardOrder', { done: 'none' })
    await customer.taps('同意协议')
    await pays('')
    await customer.sees('支付失败,可重新支付')
    await customer.taps('重新支付')
    await customer.taps('确认付款')
    await customer.sees('购卡成功,可直接赠送给好友')
    expect(states()).toEqual([4])
  })

  it('that closed while the payment app was open leads to its page', async () => {
    await orders('')
    await customer.sees('确认付款')
    // The order is closed while the payment app is in front, so going back can't end in another
    // try to pay. The customer is led to the order's page, which says that it is cancelled.
    control.order(allOrders()[0]!.orderNo, { orderStatus: -1 })
    await customer.taps('取消付款')
    await customer.sees('订单异常')
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    await customer.sees('订单已取消')
  })

  it('is cancelled, and then nothing is left to do with it', async () => {
    await openApp(DETAIL, { ...me, query: { id: 101 } })
    // Two taps raise the quantity from 1 to 3, and the record page must show 3 × 50 = ￥150.
    for (const _ of [2, 3]) await customer.taps('增加购买数量')
    await customer.taps('同意协议')
    await pays('取消付款')
    await customer.sees('已取消支付')
    await ended(shell.open(RECORD, { orderNo: allOrders()[0]!.orderNo, orderStatus: 0 }))
    await customer.sees('￥150.00（3张）')
    await customer.taps('取消订单')
    await customer.sees('订单取消成功')
    await customer.seesNo('重新支付')
    await customer.sees('订单已关闭')
    expect(customer.at()).toBe(RECORD)
    expect(allOrders()[0]!.orderStatus).toBe(-1)
  })

  it('waits for an app that says it is paid, and shows the card when it is', async () => {
    await openApp(DETAIL, { ...me, query: { id: 101 } })
    await customer.taps('同意协议')
    // The payment app reports success, but 40 lookups still say unpaid. After about half a minute
    // the app moves on to the record page, which goes on asking and shows the card by itself.
    control.next('/corvel/order/get', { code: 200, message: '', data: { orderStatus: 0 } }, 40)
    await pays('确认付款')
    await wait(31000)
    await customer.comesTo(RECORD)
    await customer.sees('支付确认中')
    await wait(20000)
    await customer.sees('购卡成功,可直接赠送给好友')
    // The record page lies directly on the page of the card, so one step back leads to where the
    // purchase began.
    expect(shell.pages().map(({ route }) => route)).toEqual([DETAIL, RECORD])
  })
})
