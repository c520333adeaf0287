/*
 * Answers requests about gift cards that were bought, and lets a holder give a card to a friend
 * through a link. `give` stores a gift under the key of its link; after that the giver can take it
 * back, or another member can receive it and have the card bound. `card.offered` has to agree with
 * the gifts: it is set together with state 1 and cleared when the gift leaves that state.
 * `recordOf` turns a stored card into the record of the API.
 */
import type * as activApi from '../../src/api/activ'
import type * as giftCardApi from '../../src/api/giftCard'
import type { GiftCard as GiftCardRecord } from '../../src/api/records/giftCard'
import type { Member } from '../records'
import type { GiftCard } from '../wallet/giftCards'
import { memberById } from '../accounts'
import { post, refuse } from '../backEnd'
import { clock } from '../clock'
import { findOrder } from '../orders/order'
import { state } from '../state'
import { bindGiftCard, findGiftCard, giftCardsBoughtWith, goodUntil } from '../wallet/giftCards'
import { couponRecords } from './products'

/** A card that was given to a friend, found by the key in its link. */
interface Gift {
  id: number
  card: GiftCard
  giver: Member
  words: string
  time: string
  /** 0 taken back, 1 can be received, 2 was received */ state: 0 | 1 | 2
}

const kept = state(() => ({ gifts: new Map<string, Gift>() }))

const giftsOf = (card: GiftCard) => [...kept.gifts.values()].filter(gift => gift.card === card)

function recordOf(card: GiftCard): GiftCardRecord {
  const holder = memberById(card.holderId)
  // a company's card has no buyer, so its holder counts as one
  const buyer = memberById(card.buyerId) ?? holder
  // Decides whether the time of binding counts as `receiveTime` or `activationTime`: a card bought
  // by member 2 and held by member 5 gets the first, a card still held by its buyer the second.
  const isReceived = holder !== buyer
  // In `status` a binding outranks an offer. Only money cards get a validity here; it starts with
  // the binding, or with the purchase as long as the card is not bound.
  return {
    id: card.id,
    giftCardNo: card.no,
    orderNo: card.orderNo,
    cardBuyerId: buyer?.id,
    cardHolderId: holder?.id,
    cardBuyerNickName: buyer?.nickName,
    cardHolderNickName: holder?.nickName,
    status: card.boundAt ? 2 : card.offered ? 1 : 0,
    exchangeType: card.exchanged ? 2 : 1,
    giftCardType: card.pack ? 2 : 1,
    giftCardName: card.name,
    parValue: card.value,
    surfacePic: card.picture,
    sharePic: card.picture,
    couponInfoList: card.pack && couponRecords(card.pack),
    validStartTime: card.pack ? undefined : card.boundAt ?? card.boughtAt,
    validEndTime: card.pack ? undefined : goodUntil(card),
    createTime: card.boughtAt,
    receiveTime: isReceived ? card.boundAt : undefined,
    activationTime: isReceived ? undefined : card.boundAt,
  }
}

post<typeof activApi.getDetailByOrderNo>('/corvel/giftCard/giftCardBuyRecord/getDetailByOrderNo', ({ member, body }) =>
  findOrder(body.orderNo)?.memberId === member.id ? giftCardsBoughtWith(body.orderNo).map(recordOf) : refuse(500, '订单不存在'))

/** A card can be loaded by its buyer, its holder, and friends to whom it was offered. */
post<typeof activApi.getDetailByGiftCardNo>('/corvel/giftCard/giftCardBuyRecord/getDetailByGiftCardNo', ({ member, body }) => {
  const card = findGiftCard(body.giftCardNo)
  const maySee = card && ([card.buyerId, card.holderId].includes(member.id) || giftsOf(card).some(({ state }) => state > 0))
  return maySee ? recordOf(card) : refuse(500, '礼品卡不存在')
})

/** The key consists of the card's number and 13 digits. */
post<typeof activApi.giveCard>('/corvel/giftCard/giftCardGiveRecord/give', ({ member, body }) => {
  const { giftCardNo, giftCardGiveKey: key, leaveWords = '' } = body
  const card = findGiftCard(giftCardNo)
  // The checks after this one call `refuse` without `return`, so they count on it to throw.
  if (!card || card.holderId !== member.id) return refuse(500, '礼品卡不存在')
  if (card.boundAt) refuse(500, '礼品卡已激活，不能赠送')
  if (card.offered) refuse(500, '礼品卡正在赠送中')
  // For a card with number 88, the key 881234567890123 leaves 1234567890123 and passes. Keys of
  // gifts that were taken back stay in the map, so giving a card again needs a new key.
  if (!/^\d{13}$/.test(String(key).replace(card.no, '')) || kept.gifts.has(key)) refuse(500, '赠送失败，请重试')
  if (leaveWords.length > 100) refuse(500, '祝福最多100个字')
  // Unique only because gifts are never deleted from the map, not even when they are taken back.
  const id = kept.gifts.size + 1
  kept.gifts.set(key, { id, card, giver: member, words: leaveWords, time: clock.text(), state: 1 })
  card.offered = true
  return { id }
})

post<typeof giftCardApi.cancelGiveGiftCard>('/corvel/giftCard/giftCardGiveRecord/cancelGiveGiftCard', ({ member, body }) => {
  const card = findGiftCard(body.giftCardNo)
  // A card can have older gifts with state 0, but no second one with state 1, since `give` refuses
  // a card that is already offered.
  const gift = card && giftsOf(card).find(({ giver, state }) => giver === member && state === 1)
  if (!gift) return refuse(500, '礼品卡已被领取或不在赠送中')
  gift.state = 0
  gift.card.offered = false
})

const findGift = (key: unknown): Gift => kept.gifts.get(String(key)) ?? refuse(500, '没有找到这份礼物')

post<typeof activApi.getGiveRecordByKey>('/corvel/giftCard/giftCardGiveRecord/getGiveRecordByKey', ({ body }) => {
  const { id, giver, words, time, state } = findGift(body.giftCardGiveKey)
  return { id, giveUserHeadPortrait: giver.headPortrait, giveUserNickName: giver.nickName, giveTime: time, leaveWords: words, urlFlag: state }
})

post<typeof activApi.receive>('/corvel/giftCard/giftCardGiveRecord/receive', ({ member, body }) => {
  const gift = findGift(body.giftCardGiveKey)
  const { card, giver, words } = gift
  // State 2 is truthy and gives the text for a received card; 0 gives the one for a link that was
  // withdrawn.
  if (gift.state !== 1) refuse(500, gift.state ? '礼品卡已被领取' : '领取链接已经失效了')
  if (giver === member) refuse(500, '不能领取自己送出的礼品卡')
  gift.state = 2
  Object.assign(card, { offered: false, words, nickName: giver.nickName })
  bindGiftCard(member, card)
})
