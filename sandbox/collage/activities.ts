import type { CouponKind } from '../records'
import { clock, DAY } from '../clock'
import { state } from '../state'

/** A coupon goods of the stores that costs less in a group. */
export interface Activity {
  id: number
  name: string
  desc: string
  picture: string
  /** fen: in a group, and alone */
  price: number
  single: number
  /** people in a group */
  size: number
  newOnly?: boolean
  /** YYYY-MM-DD HH:mm:ss */
  endTime: string
  coupon: CouponKind
}

const exchange = (name: string): CouponKind => ({ name: `${name}兑换券`, couponType: 6, faceValue: 0, from: 0, explain: `到店兑换${name}一杯，每单限用一张。` })

/** sandbox/README.md tells of them. */
const kept = state(() => ({ activities: [
  { id: 61, name: '三人拼团·芒果酸奶昔', desc: '到店兑换芒果酸奶昔一杯', picture: 'drink-yoghurt-mango', price: 1500, single: 2100, size: 3, endTime: clock.text(30 * DAY), coupon: exchange('芒果酸奶昔') },
  { id: 62, name: '八人拼团·给全办公室每一个早起的人都带一杯的燕麦拿铁 & 50%少糖', desc: '到店兑换燕麦拿铁一杯', picture: 'drink-latte-oat', price: 1290, single: 2300, size: 8, endTime: clock.text(30 * DAY), coupon: exchange('燕麦拿铁') },
  { id: 63, name: '新人双人团·鲜牛奶', desc: '到店兑换鲜牛奶一杯', picture: 'drink-milk', price: 590, single: 880, size: 2, newOnly: true, endTime: clock.text(30 * DAY), coupon: exchange('鲜牛奶') },
  { id: 64, name: '三人拼团·芋泥波波鲜奶', desc: '到店兑换芋泥波波鲜奶一杯', picture: 'drink-taro-taroballs', price: 1300, single: 1900, size: 3, endTime: clock.text(-DAY), coupon: exchange('芋泥波波鲜奶') },
] satisfies Activity[] as Activity[] }))

export const activityOf = (id: unknown): Activity | undefined => kept.activities.find(one => String(one.id) === String(id))

/** The activity knows its goods by one number, an order line by another. */
export const detailIdOf = ({ id }: Activity): number => id * 100
export const goodsIdOf = ({ id }: Activity): number => id * 100 + 1

export const isOver = ({ endTime }: Activity): boolean => endTime <= clock.text()
