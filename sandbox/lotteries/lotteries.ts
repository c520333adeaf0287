import type { LotteryActivity } from '../../src/api/records/lottery'
import type { CouponKind } from '../records'
import { clock, DAY } from '../clock'
import { state } from '../state'

/** A cell of the board. It is a prize if it has a coupon, points, `collected` or `posted`. */
export interface Cell {
  prizeId: number
  name: string
  picture: string
  /** pieces left */
  stock: number
  coupon?: Pick<CouponKind, 'couponType' | 'faceValue'>
  points?: number
  /** the store where the prize is collected */
  collected?: string
  posted?: true
}

export interface Lottery extends LotteryActivity {
  id: number
  name: string
  cells: Cell[]
  drawn: number
}

const PICK_UP = '请在中奖后30天内，凭会员码到任意门店领取。每人限领一份，领取时请出示本页面。'

/** a coupon that pays the whole price of a goods */
const FREE = { couponType: 6, faceValue: 0 }

const cells = (): Cell[] => [
  { prizeId: 801, name: '鲜奶茶立减券', picture: 'coupon', stock: 300, coupon: { couponType: 1, faceValue: 500 } },
  { prizeId: 802, name: '10积分', picture: 'coins', stock: 500, points: 10 },
  { prizeId: 803, name: '今日鲜牛奶兑换券', picture: 'milk', stock: 100, coupon: FREE },
  { prizeId: 804, name: '小牛公仔', picture: 'plush', stock: 20, collected: PICK_UP },
  { prizeId: 805, name: '晴雨两用伞', picture: 'umbrella', stock: 10, posted: true },
  { prizeId: 806, name: '谢谢参与', picture: 'none', stock: Infinity },
  { prizeId: 807, name: '鲜奶大礼盒', picture: 'hamper', stock: 1, posted: true },
  { prizeId: 808, name: '早餐兑换券', picture: 'breakfast', stock: 50, coupon: FREE },
]

/** The order in which the cells win, so that a few draws show all kinds of prizes. */
const turns = [4, 1, 5, 2, 3, 0, 6, 7]

const lottery = (id: number, name: string, activityStatus: number, days: number, more: Partial<Lottery> = {}): Lottery =>
  ({ id, name, activityCode: `CJ${id}`, activityStatus, endTime: clock.text(days * DAY), cells: cells(), drawn: 0, ...more })

const kept = state(() => ({
  lotteries: [
    lottery(8, '会员日幸运转盘', 2, 20, {
      accessRules: 2,
      shareFlag: 1,
      shareTitle: '来试试手气，把鲜牛奶带回家',
      sharepicUrl: '/pictures/banner-lottery.svg',
      integralRuleSwitch: 1,
      integralRuleContent: { integralNumForOneTimes: 10 },
    }),
    lottery(9, '新店开业抽奖', 2, 20, { blacklistType: 1 }),
    lottery(10, '冬日抽奖', 1, 40),
    lottery(11, '早餐抽奖', 3, 20),
    lottery(12, '秋日抽奖', 4, -11),
  ],
}))

export const lotteryById = (id: unknown): Lottery | undefined => kept.lotteries.find(one => String(one.id) === String(id))
export const lotteryByCode = (code: unknown): Lottery | undefined => kept.lotteries.find(({ activityCode }) => activityCode === code)

/** The next cell with a prize in stock. */
export function drawCell(lottery: Lottery): Cell {
  for (;;) {
    const cell = lottery.cells[turns[lottery.drawn++ % turns.length]!]!
    if (cell.stock > 0) {
      cell.stock--
      return cell
    }
  }
}
