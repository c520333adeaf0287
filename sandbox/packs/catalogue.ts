import type { MarketTicketActivity, PickUpGoods } from '../../src/api/records/pack'
import type { CouponKind, Member, Order } from '../records'
import { clock, DAY } from '../clock'
import { allOrders, isClosed } from '../orders/order'
import { state } from '../state'

/** Coupons of one kind in a pack, valid for `days`. */
interface Content extends CouponKind { count: number, days: number, gift?: boolean }

/** A prepaid pack of coupons; money in fen. */
export interface Pack {
  id: number
  name: string
  pictures: string[]
  price: number
  listPrice: number
  stock: number
  /** sold from this day after the start of the sandbox */
  from: number
  /** sold until this day after the start of the sandbox */
  until: number
  paused?: boolean
  coupons: Content[]
  /** goods that can be collected, one kind for each customer; only for packs with a pick-up plan */
  goods?: PickUpGoods[]
}

const tea: Content = { name: '鲜奶茶兑换券', couponType: 6, faceValue: 0, from: 0, count: 8, days: 90, picture: '/pictures/drink-tea-milk.svg' }
const breakfast: Content = { name: '早餐8.5折券', couponType: 2, faceValue: 85, from: 0, count: 2, days: 30, hours: '06:30-10:00' }
const present: Content = { name: '新品立减5元券', couponType: 1, faceValue: 500, from: 2000, count: 1, days: 30, gift: true }
const milk: Content = { name: '今日鲜牛奶兑换券', couponType: 6, faceValue: 0, from: 0, count: 15, days: 60, picture: '/pictures/drink-plain-milk.svg' }

const onSale = { listPrice: 18800, stock: 500, from: -7, until: 60, coupons: [tea, breakfast, present] }

const packs: Pack[] = [
  { ...onSale, id: 11, name: '鲜奶茶畅饮券包', pictures: ['gift-tin-tea', 'drink-tea-milk'], price: 12800 },
  { ...onSale, id: 12, name: '鲜牛奶自提套餐', pictures: ['gift-carton', 'drink-plain-milk'], price: 9900, listPrice: 13500, coupons: [milk], goods: [
    { goodsCode: 'P101', goodsName: '今日鲜牛奶', stock: 40 },
    { goodsCode: 'P102', goodsName: '草莓鲜牛奶', stock: 0 },
  ] },
  { ...onSale, id: 13, name: '春日草莓券包', pictures: ['drink-strawberry-yoghurt'], price: 8800, from: 3 },
  { ...onSale, id: 4, name: '鲜奶茶 10 杯券包', pictures: ['gift-tin-tea'], price: 12800, until: -1, coupons: [] },
  { ...onSale, id: 15, name: '早餐月卡券包', pictures: ['set-coffee-hot-croissant'], price: 6600, listPrice: 9900, stock: 0 },
  { ...onSale, id: 16, name: '咖啡续杯券包', pictures: ['drink-latte-caramel'], price: 5900, listPrice: 8000, paused: true },
  { ...onSale, id: 17, name: '周末全家福早餐与下午茶鲜牛奶酸奶昔现烤可颂超值畅享组合券包', pictures: ['gift-hamper-osmanthus'], price: 128888, listPrice: 168888, coupons: [
    { ...tea, name: '全部门店现制饮品与现烤烘焙任选一份兑换券', count: 100 },
    { ...present, name: '立减券', faceValue: 1250, gift: false },
    breakfast,
  ] },
]

/** The packs on the pages of campaigns. */
export const pages = new Map([[901, packs.map(({ id }) => id)], [902, []]])

const kept = state(() => ({ start: clock.now() }))

export const findPack = (id: unknown): Pack | undefined => packs.find(pack => pack.id === Number(id))
export const packOf = (order: Order): Pack | undefined => Number(order.orderType) === 4 ? findPack(order.detailGroupDTOList[0]?.activityId) : undefined

/** The orders of a pack that weren't closed or refunded. */
const soldOf = (pack: Pack): Order[] => allOrders().filter(order => packOf(order) === pack && !isClosed(order) && order.refundStatus !== 1)

/** 0 on sale, 1 ended, 2 sold out, 3 bought already, 4 not started, 5 paused */
export function salesStatus(pack: Pack, member?: Member): number {
  const day = (clock.now() - kept.start) / DAY
  if (pack.paused) return 5
  if (day < pack.from) return 4
  if (day >= pack.until) return 1
  const sold = soldOf(pack)
  if (member && sold.some(({ memberId, orderStatus }) => memberId === member.id && orderStatus > 0)) return 3
  return sold.length >= pack.stock ? 2 : 0
}

export function recordOf(pack: Pack, member?: Member): MarketTicketActivity {
  return {
    activityId: pack.id,
    activityName: pack.name,
    cover: `/pictures/${pack.pictures[0]}.svg`,
    imageUrlList: pack.pictures.map(name => `/pictures/${name}.svg`),
    marketPrice: pack.price,
    linePrice: pack.listPrice,
    ticketSellType: pack.goods ? 2 : 1,
    salesStatus: salesStatus(pack, member),
    couponsList: pack.coupons.map(({ name, couponType, faceValue, count, days, gift }) => ({
      couponsName: name,
      couponType,
      // yuan, or the factor paid
      faceValue: faceValue / 100,
      number: count,
      validDate: `购买后${days}天内有效`,
      type: gift ? 2 : 1,
    })),
    buyNotice: '<p>1. 每位会员限购一份，付款后券即刻到账，可在“卡包”中查看。<\\/p><p>2. 券未使用时可申请全额退款；使用任意一张后不可退款。<\\/p>',
    protocol: {
      protocolName: 'Brenvo购券协议',
      protocolContent:
        '<p>一、本券包为预付费商品，购买前请仔细阅读。<\\/p><p>二、券包内各券在有效期内使用，逾期失效。<\\/p><p>三、券包未使用的，可通过订单页申请退款，款项原路退回。<\\/p>',
    },
  }
}
