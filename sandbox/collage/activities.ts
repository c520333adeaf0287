import type { CouponKind } from '../records'
import { clock, DAY } from '../clock'
import { picture } from '../decoration/modules'
import { state } from '../state'

/** A coupon goods of the stores that is cheaper in a group. */
export interface Activity {
  id: number
  name: string
  /** the drink that the coupon pays for */
  drink: string
  picture: string
  /** fen; price in a group */
  price: number
  /** fen; price without a group */
  single: number
  /** people in a group */
  size: number
  newOnly?: boolean
  /** YYYY-MM-DD HH:mm:ss */
  endTime: string
}

/** Described in sandbox/README.md. */
const kept = state((): { activities: Activity[] } => ({
  activities: [
    {
      id: 61,
      name: '三人拼团·芒果酸奶昔',
      drink: '芒果酸奶昔',
      picture: 'drink-yoghurt-mango',
      price: 1500,
      single: 2100,
      size: 3,
      endTime: clock.text(30 * DAY),
    },
    {
      id: 62,
      name: '八人拼团·给全办公室每一个早起的人都带一杯的燕麦拿铁 & 50%少糖',
      drink: '燕麦拿铁',
      picture: 'drink-latte-oat',
      price: 1290,
      single: 2300,
      size: 8,
      endTime: clock.text(30 * DAY),
    },
    {
      id: 63,
      name: '新人双人团·今日鲜牛奶',
      drink: '今日鲜牛奶',
      picture: 'drink-milk',
      price: 590,
      single: 880,
      size: 2,
      newOnly: true,
      endTime: clock.text(30 * DAY),
    },
    {
      id: 64,
      name: '三人拼团·芋泥波波鲜奶',
      drink: '芋泥波波鲜奶',
      picture: 'drink-taro-taroballs',
      price: 1300,
      single: 1900,
      size: 3,
      endTime: clock.text(-DAY),
    },
  ],
}))

export const activityOf = (id: unknown): Activity | undefined => kept.activities.find(one => String(one.id) === String(id))

/** The same goods has two numbers: one in the activity, one in orders. */
export const detailIdOf = ({ id }: Activity): number => id * 100
export const goodsIdOf = ({ id }: Activity): number => id * 100 + 1

export const descOf = ({ drink }: Activity): string => `到店兑换${drink}一杯`

export const couponOf = (activity: Activity): CouponKind =>
  ({ name: `${activity.drink}兑换券`, couponType: 6, faceValue: 0, from: 0, picture: picture(activity.picture), explain: `${descOf(activity)}，每单限用一张。` })

export const isOver = ({ endTime }: Activity): boolean => endTime <= clock.text()
