/*
 * Sells gift cards: it shows the shop and its products, takes orders, and hands out the cards when
 * an order is paid. An order is checked against the product first, and what it will bring is kept
 * under its number. The listener for `orderPaid` turns that entry into cards, and the one for
 * `orderClosed` uses it to return stock. Both run for orders of other kinds as well, which have no
 * entry and are passed over.
 */
import type * as activApi from '../../src/api/activ'
import type { Pack } from './products'
import { toYuan } from '../../src/common/money'
import { open, post, refuse } from '../backEnd'
import { demand } from '../demand'
import { on } from '../events'
import { placeToPay } from '../orders/create'
import { newOrder } from '../orders/order'
import { state } from '../state'
import { stores } from '../stores/data'
import { addGiftCard } from '../wallet/giftCards'
import { findProduct, goodsOf, productRecord, shopRecord, skuOf } from './products'

open.post<typeof activApi.getGiftCardHomePage>('/corvel/giftCard/giftCard/getGiftCardHomePage', shopRecord)

open.post<typeof activApi.getGiftCardDetail>('/corvel/giftCard/giftCard/get', ({ body }) => productRecord(findProduct(body.id) ?? refuse(500, '礼品卡已下架')))

/** The cards that an order brings once it is paid. */
interface Bought { name: string, picture: string, count: number, /** fen in each card */ value: number, pack?: Pack }

const kept = state(() => ({ bought: new Map<string, Bought>() }))

post<typeof activApi.createGiftCardOrder>('/corvel/order/createGiftCardOrder', ({ member, body }) => {
  const product = findProduct(body.giftCardId) ?? refuse(500, '礼品卡已下架')
  const count = Number(body.quantity)
  if (!Number.isInteger(count) || count < 1) refuse(500, '请选择购买数量')
  if (count > (product.limit ?? 999)) refuse(500, `单次最多只能购买${product.limit ?? 999}份`)
  const pack = product.packs?.find(one => !one.offSale && skuOf(one) === body.goodsSkuCode)
  // `parValue` is in yuan for all cards together: 100 for two cards finds the value 50 and gives
  // 5000 fen for each. Without a match the value is 0, which the next line refuses unless a pack
  // was chosen.
  const value = 100 * (product.values?.find(yuan => yuan * count === Number(body.parValue)) ?? 0)
  const price = pack?.price ?? (value || refuse(500, '礼品卡信息有变动，请重新选择'))
  if (pack && pack.stock < count) refuse(500, '礼品卡库存不足，请重新选择')
  if (Number(body.totalMoney) !== price * count) refuse(500, '订单金额有变动，请重新确认')
  const { type, cardSurfaceBOList, groupDTO } = productRecord(product)
  const { surfacePic: picture = '', sharePic } = cardSurfaceBOList!.find(({ surfacePic }) => surfacePic === body.surfacePic) ?? refuse(500, '请重新选择卡面')
  // `demand` treats undefined, 0 and empty text as equal, so an order without a pack may leave out
  // the two goods fields.
  demand(body, {
    giftCardType: type,
    giftCardGroupName: groupDTO!.name,
    goodsName: product.name,
    goodsSkuCode: pack && skuOf(pack),
    mallGoodsId: pack && goodsOf(pack),
    // yuan; all cards together
    parValue: toYuan(price * count),
    sharePic,
  })

  const order = newOrder(member, stores[0]!, {
    orderType: 6,
    payType: Number(body.payType),
    realTotalMoney: price * count,
    detailGroupDTOList: [{ goodsName: product.name, surfacePic: picture, price, afterPrice: pack?.before, quantity: count, giftCardType: pack ? 2 : 1 }],
  })
  // This must come before `placeToPay`: listeners run at once, so an `orderPaid` raised in there
  // would otherwise find no entry and add no cards.
  kept.bought.set(order.orderNo, { name: product.name, picture, count, value, pack })
  const params = placeToPay(member, order)
  // Stock is taken last, so a payment that is refused with an exception leaves it unchanged.
  if (pack) pack.stock -= count
  return params
})

on('orderPaid', ({ orderNo, memberId }) => {
  const { name, picture, count, value, pack } = kept.bought.get(orderNo) ?? { count: 0, name: '', picture: '', value: 0 }
  for (let n = 0; n < count; n++) addGiftCard({ name, picture, value, pack: pack?.coupons, orderNo, holderId: memberId, buyerId: memberId })
})

// Only an order that was never paid returns its stock; with a `payTime`, as after a refund, the
// stock stays reduced.
on('orderClosed', ({ orderNo, payTime }) => {
  const { pack, count = 0 } = kept.bought.get(orderNo) ?? {}
  if (pack && !payTime) pack.stock += count
})
