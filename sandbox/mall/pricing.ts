/*
 * Turns the lines of a mall order request into priced lines and a total, with money in fen. Lines
 * are first checked against the catalogue, and unitOf picks the one rule that prices each of them.
 * Purchase limits, freight, coupons and the gift card follow in that order, because each amount is
 * worked out from the ones before it. A request that doesn't fit is refused, and no state is kept
 * between calls.
 */
import type { Member } from '../accounts'
import type { Basket } from '../wallet/checkout'
import type { Goods, Variant } from './catalogue'
import { refuse } from '../backEnd'
import { demand } from '../demand'
import { findStore } from '../stores/data'
import { couponFee, giftCardShare, refuseSeveral } from '../wallet/checkout'
import { findGoods, variantsOf } from './catalogue'
import { discountsOf, groupStatus, limitOf, percent, running, stockOf } from './goods'

/** fen; freight of smaller orders */
const FREIGHT = 600
/** fen; larger orders have no freight */
const FREE_FROM = 9900

/** A line with its price, which comes from the catalogue and never from the request. */
export interface PricedLine {
  sent: Record<string, any>
  goods: Goods
  variant: Variant
  quantity: number
  /** fen for each piece */
  unit: number
  /** points for each piece */
  points: number
  as: 'price' | 'discount' | 'member' | 'exchange' | 'group'
}

/** Checks that the line names the activity that gives its price. */
const checkType = ({ activityType }: Record<string, any>, wanted: unknown) => demand({ activityType: Number(activityType) }, { activityType: Number(wanted) })

/**
 * The first matching case wins: group purchase, member price, exchange for points, activity
 * discount, plain price. Reductions are therefore never stacked on one line, and changing the
 * order of the cases changes prices.
 */
function unitOf(goods: Goods, { price }: Variant, sent: Record<string, any>, body: any, member?: Member): Pick<PricedLine, 'unit' | 'points' | 'as'> {
  const { group, exchange, discount } = goods
  if (body.clubTogetherId) {
    // The ladder id carries the position after the group's id: group 7 with ladder 72 gives 72 -
    // 70 = 2, the third size. A position outside the list gives undefined and is refused below.
    const index = Number(body.ladderId) - (group?.id ?? 0) * 10
    const size = group?.id === Number(body.clubTogetherId) && groupStatus(group) === 2 ? group.sizes[index] : undefined
    if (!size) return refuse(500, '拼团活动信息变更，请刷新页面')
    // Without clubGroupId the captain's percentage applies, if the size has one.
    return { unit: percent(price, body.clubGroupId ? size.percent : size.captain ?? size.percent), points: 0, as: 'group' }
  }
  // A missing flag becomes NaN, which isn't 0, so the member price must be asked for explicitly.
  const share = member && Number(body.memberBuyFlag) === 0 ? goods.member?.[member.level] : undefined
  if (share) return { unit: percent(price, share), points: goods.memberPoints ?? 0, as: 'member' }
  if (exchange && Number(sent.activityId) === exchange.id) {
    checkType(sent, exchange.activityType)
    // A missing or 0 type needs level 1, which is any member; type 2 needs level 3.
    const needed = Number(exchange.activeUserType ?? 0) + 1
    if (!member || (needed > 1 && member.level < needed)) return refuse(500, '会员等级不足，无法兑换')
    return { unit: exchange.cash, points: exchange.points, as: 'exchange' }
  }
  const runs = discount && Number(sent.activityId) === discount.id && running(discountsOf(goods)).length
  // lines from a cart don't name the type
  if (runs) checkType(sent, (!sent.id && discount.type) || 2)
  // The list "3,4" entitles levels 3 and 4. Others, and customers without a membership, pay the
  // plain price here instead of being refused.
  const entitled = !discount?.vipRank || discount.vipRank.split(',').includes(String(member?.level))
  return runs && entitled ? { unit: percent(price, discount.percent), points: 0, as: 'discount' } : { unit: price, points: 0, as: 'price' }
}

/** Prices a mall order; used for the preview and for the order itself. */
export function priceOrder(member: Member | undefined, body: any) {
  const sent = (body.preGoodsBOList ?? []) as Record<string, any>[]
  demand(body, { shopCode: findStore(body.shopCode)?.storeShortCode })
  if (!sent.length) refuse(500, '预创建订单商品不能为空!')
  refuseSeveral(body)
  const lines = sent.map((line): PricedLine => {
    const goods = findGoods(line.goodsId)
    const variant = goods && variantsOf(goods).find(({ code }) => code === String(line.skuCode))
    const quantity = Number(line.quantity)
    if (!variant || goods.offShelf) return refuse(500, '商品已下架')
    if (!Number.isInteger(quantity) || quantity < 1) return refuse(500, '商品数量有误')
    if (quantity > stockOf(variant)) return refuse(500, '商品库存不足')
    const facts = { goodsType: goods.pack ? 2 : 1, saleType: goods.saleType ?? 1, skuId: variant.id }
    // before the first preview, the app knows fewer fields
    demand({ ...facts, ...line }, facts)
    return { sent: line, goods, variant, quantity, ...unitOf(goods, variant, line, body, member) }
  })
  for (const { goods } of lines) {
    // The limit counts the goods over all lines, whatever the variant: lines of 2 and 1 with 1
    // bought before make 4.
    const wanted = lines.filter(line => line.goods === goods).reduce((sum, { quantity }) => sum + quantity, 0)
    const { buyLimitFlag, buyLimitCount, userBuyCount } = limitOf(goods, member)
    if (buyLimitFlag && wanted + userBuyCount > buyLimitCount) refuse(500, '用户购买超过限购次数')
  }

  const sum = (of: (line: PricedLine) => number) => lines.reduce((all, line) => all + of(line) * line.quantity, 0)
  const goodsMoney = sum(({ unit }) => unit)
  // Saving against the catalogue price for one kind of line: 5000 sold at 4000, three times, gives
  // 3000.
  const less = (as: PricedLine['as']) => sum(line => line.as === as ? line.variant.price - line.unit : 0)
  // a subscription is delivered by a store, to an address of the stores' address book
  const byExpress = Number(body.orderType) === 3 && !body.addressId
  // The threshold looks at the goods before coupons: 9899 pays 600 freight, 9900 pays none, and a
  // coupon doesn't bring the freight back.
  const deliverMoney = byExpress && goodsMoney < FREE_FROM ? FREIGHT : 0
  const basket: Basket = {
    scenario: 3,
    deliveryType: Number(body.orderType) === 3 ? 1 : 2,
    goods: goodsMoney,
    pieces: lines.map(({ goods, unit }) => ({ name: goods.goodsName, price: unit })),
    freight: deliverMoney,
  }
  const saved = couponFee(member, body.couponBillNoList, basket)
  // Goods of 9000 with 500 saved and 600 freight leave 9100 due. If a gift card then takes 2000,
  // realTotalMoney is 7100.
  const due = goodsMoney - saved + deliverMoney
  const giftCardAmount = giftCardShare(member, body, due)
  return {
    lines,
    basket,
    points: sum(({ points }) => points),
    discountAmount: less('discount'),
    memberDiscountAmount: less('member'),
    couponFee: saved,
    deliverMoney,
    giftCardAmount,
    realTotalMoney: due - giftCardAmount,
  }
}
