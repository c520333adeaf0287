/*
 * Lets a member bind friendship cards, list them, look one up and see what was booked on it
 * lately. Cards are given out in the shape made by recordOf, with the balance turned from fen into
 * yuan.
 */
import type { FriendshipCard } from '../wallet/friendshipCards'
import { toYuan } from '../../src/common/money'
import { pageOf, post } from '../backEnd'
import { clock, DAY } from '../clock'
import { entriesOf } from '../ledger'
import { cardBalance } from '../wallet/cards'
import { bindFriendshipCard, friendshipCardOf, friendshipCardsOf } from '../wallet/friendshipCards'

/**
 * The single frozen value becomes two flags, of which at most one is 1.
 */
const recordOf = (card: FriendshipCard) => ({
  cardId: card.id,
  cardNo: card.no,
  balance: toYuan(cardBalance(card)),
  bingTime: card.boundAt,
  scanningFreezing: card.frozen === 'store' ? 1 : 0,
  inLineFreezing: card.frozen === 'online' ? 1 : 0,
})

const path = '/corvel/public/friendShipCard'

post(`${path}/bingingCard`, ({ member, body }) => recordOf(bindFriendshipCard(member, body.friendShipNo, body.friendShipPassWord)))
post(`${path}/selectCardInfoByMobile`, ({ member, body }) => {
  // The page is cut first, so balances are worked out only for the cards shown.
  const page = pageOf(friendshipCardsOf(member), body)
  return { ...page, list: page.list.map(recordOf) }
})
post(`${path}/selectCardInfoByCardNo`, ({ member, body }) => recordOf(friendshipCardOf(member, body.friendShipCardNo)))
post(`${path}/selectCardPeyInfoByCardNo`, ({ member, body }) => {
  const { id, no } = friendshipCardOf(member, body.friendShipNo)
  // Bookings of a card are found under its number, and only those of the last 7 days are kept.
  // Times are compared as text.
  const entries = entriesOf(member, `card:${no}`).filter(({ time }) => time > clock.text(-7 * DAY))
  // The sign moves into a flag: -500 becomes type 0 with 5 yuan. Bookings without an order are
  // numbered after the card.
  return pageOf(entries.map(({ amount, orderNo, time, result }) => ({
    recordNumber: orderNo ?? `LY${id}`,
    useBalanceType: amount > 0 ? 1 : 0,
    useBalance: toYuan(Math.abs(amount)),
    createTime: time,
    merBalance: toYuan(result),
  })), body)
})
