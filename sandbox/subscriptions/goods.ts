import type { ZqgConfig } from '../../src/api/records/subscription'
import type { Rule } from './days'
import { DAY } from '../clock'
import { ruleNames } from './days'

/** The fields of a mall goods; these goods are sold by the mall, too. */
interface Goods {
  id: number
  goodsName: string
  pictures: string[]
  price: number
  listPrice?: number
  discount?: { id: number, percent: number, label: string, from: number, to: number }
  stock: number
  specs: never[]
}

/** Goods with the same rules for subscriptions; `ways`: 0 collected in a store, 1 delivered. */
export interface Activity {
  id: number
  ways: number[]
  /** fewest bottles of a subscription */
  least: number
  /** possible lengths in days */
  lengths: number[]
  rules: Rule[]
  goods: Goods[]
}

const all = Object.keys(ruleNames) as Rule[]
const offer = (id: number, goodsName: string, picture: string, price: number, more: Pick<Goods, 'listPrice' | 'discount'> = {}): Goods =>
  ({ id, goodsName, pictures: [picture], price, stock: 20000, specs: [], ...more })

/** Described in sandbox/README.md. */
export const activities: Activity[] = [
  { id: 81, ways: [1, 0], least: 5, lengths: [7, 15, 30, 90], rules: all, goods: [
    offer(7018, '每日鲜牛奶 周期购', 'gift-crate-plain', 880),
    offer(7101, '草莓牛奶 250ml', 'drink-milk-strawberry', 950, { listPrice: 1200 }),
    offer(7102, '低脂燕麦奶 250ml', 'drink-milk-oat', 1080),
    offer(7103, '黑芝麻核桃奶 250ml', 'drink-milk-sesame', 1150, { discount: { id: 305, percent: 80, label: '订奶节', from: -DAY, to: 30 * DAY } }),
    offer(7104, '可可牛奶 250ml', 'drink-milk-cocoa', 950),
    offer(7105, '高钙鲜牛奶 180ml', 'drink-milk-plain', 370),
    offer(7106, '0乳糖A2β-酪蛋白牧场直供当日鲜牛奶家庭分享装（950ml玻璃瓶，空瓶请放在门口由配送员回收）', 'drink-milk-coconut', 2680, { listPrice: 3200 }),
  ] },
  { id: 82, ways: [0], least: 3, lengths: [7, 14, 28], rules: ['EVERY_DAY', 'WEEKDAY', 'WEEKEND'], goods: [
    offer(7107, '现做桂花酸奶 到店自提', 'drink-yoghurt-osmanthus', 1500),
    offer(7108, '现做蓝莓酸奶 到店自提', 'drink-yoghurt-blueberry', 1600),
  ] },
  { id: 83, ways: [1], least: 10, lengths: [30, 60, 90], rules: ['EVERY_DAY', 'ONE_DAY', 'TWO_DAY', 'WEEKDAY'], goods: [
    offer(7109, '早餐双瓶装 送货上门', 'gift-crate-strawberry', 1680),
    offer(7110, '有机娟姗牛初乳礼盒 送货上门', 'gift-hamper-plain', 16800, { listPrice: 19900 }),
    offer(7111, '儿童成长奶 送货上门', 'gift-carton-banana', 990),
  ] },
]

export const subscriptionGoods = activities.flatMap(({ goods }) => goods)

export const activityOf = (goodsId: unknown) => activities.find(({ goods }) => goods.some(({ id }) => id === Number(goodsId)))

export const configOf = ({ lengths, rules }: Activity): ZqgConfig => ({
  deliveryIntervals: lengths.map(days => ({ key: `${days}天`, value: days })),
  deliveryModelList: rules.map(dayRule => ({ dayRule, name: ruleNames[dayRule] })),
})
