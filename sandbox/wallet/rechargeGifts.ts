/*
 * Holds the recharge activities with their amounts and gifts, and finds them by id or by store.
 * They are handed out as live objects, so counting down `left` or `stock` elsewhere changes what
 * later requests see. Gifts sit in keyed groups below a rank, and their ids come from a counter
 * that follows the order in which they are written.
 */
import type { CouponKind } from './coupons'
import { state } from '../state'

/** An activity with gifts for recharges: a rank for each amount, with gifts in groups. */
export interface Activity {
  id: number
  name: string
  text: string
  /** only for this store */
  storeShortCode?: string
  /** only for a member's first recharge */
  first?: boolean
  /**
   * Keep them by rising amount: the search for the next available rank takes the first one that
   * matches.
   */
  ranks: Rank[]
}

export interface Rank {
  id: number
  /** fen */
  amount: number
  /** number of recharges left */
  left: number
  /** preselected by the app; `position` 1: on the left */
  recommended?: { position: number }
  cornerText?: string
  subhead?: string
  picture?: string
  /**
   * A group can't be empty and its gifts must share one rule, since the check for too many choices
   * reads only the first gift. Keys that are whole numbers come first, in rising order, however
   * they are written.
   */
  groups: Record<string, Welfare[]>
}

export interface Welfare {
  id: number
  name: string
  picture: string
  group: string
  /** of its group the customer chooses 1 one, 2 one or more; 3 he gets all */
  rule: 1 | 2 | 3
  award: Award
  /** pieces in stock; below `safe` it can't be chosen */
  stock: number
  safe: number
}

/**
 * Each form is known by its own field, so a new form needs a field that the others lack, and a
 * branch in both awardOf and grant.
 */
export type Award = { coupon: CouponKind, count: number } | { lotteryId: number } | { fen: number }

const DRINK = { scope: { store: '全部门店', goods: '现制饮品' } }
/**
 * Amounts are in fen, but the name shows yuan: minus(300, 1500) is a coupon of 3 yuan for
 * purchases from 15 yuan.
 */
const minus = (fen: number, from: number): Award => ({ coupon: { name: `鲜奶茶立减${fen / 100}元券`, couponType: 1, faceValue: fen, from, ...DRINK }, count: 1 })
const free = (name: string): Award => ({ coupon: { name: `${name}兑换券`, couponType: 6, faceValue: 0, from: 0, ...DRINK }, count: 1 })

function activities(): Activity[] {
  // The first gift gets 3201. Inserting a gift shifts the ids of those after it, and the tests
  // name 3201 to 3203.
  let id = 3200
  const welfare = (rule: Welfare['rule'], group: string, name: string, picture: string, award: Award, stock = 500): Welfare =>
    ({ id: ++id, name, picture: `/pictures/${picture}.svg`, group, rule, award, stock, safe: 10 })

  return [
    {
      id: 32,
      name: '充值有礼活动说明',
      text: '<p>1、活动期间充值指定金额，即可获得对应福利。</p><p>2、福利在充值成功后发放到账户，<b>优惠券有效期30天</b>。</p><p>3、使用充值券时，不再参与本活动。</p><p>4、每份福利数量有限，先到先得。</p>',
      ranks: [
        { id: 321, amount: 5000, left: 900, subhead: '送立减券', groups: { 1: [welfare(3, '福利', '鲜奶茶立减3元券', 'voucher', minus(300, 1500))] } },
        {
          id: 322,
          amount: 10000,
          left: 900,
          recommended: { position: 1 },
          cornerText: '超值推荐',
          subhead: '礼品三选一',
          picture: '/pictures/strip-recharge.svg',
          groups: {
            a: [
              welfare(1, '福利', '今日鲜牛奶兑换券', 'drink-plain-milk', free('今日鲜牛奶')),
              welfare(1, '福利', '幸运转盘抽奖机会1次', 'gift-hamper-taro', { lotteryId: 8 }),
              welfare(1, '福利', '额外到账余额5元', 'coins', { fen: 500 }),
            ],
          },
        },
        {
          id: 323,
          amount: 20000,
          left: 900,
          cornerText: '升金卡',
          subhead: '多重好礼',
          groups: {
            10: [
              welfare(1, '早餐福利', '现烤可颂兑换券', 'food-croissant-almond', free('现烤可颂')),
              welfare(1, '早餐福利', '鸡蛋三明治兑换券', 'food-sandwich-egg', free('鸡蛋三明治')),
            ],
            2: [
              welfare(2, '饮品福利', '芒果酸奶昔兑换券', 'drink-mango-yoghurt', free('芒果酸奶昔')),
              welfare(2, '饮品福利', '芋泥波波鲜奶兑换券', 'drink-taro-milk', free('芋泥波波鲜奶')),
              welfare(2, '饮品福利', '限量草莓奶昔兑换券', 'drink-strawberry-smoothie', free('限量草莓奶昔'), 3),
            ],
            b: [welfare(3, '惊喜福利', '幸运转盘抽奖机会1次', 'gift-hamper-taro', { lotteryId: 8 })],
          },
        },
        {
          id: 324,
          amount: 30000,
          left: 900,
          subhead: '限量礼盒',
          groups: {
            1: [
              welfare(1, '限量福利', '鲜奶礼盒兑换券', 'gift-hamper-strawberry', free('鲜奶礼盒'), 0),
              welfare(1, '限量福利', '玩偶兑换券', 'gift-plush-strawberry', free('玩偶'), 2),
            ],
          },
        },
      ],
    },
    {
      id: 1,
      name: '门店储值活动',
      text: '<p>储值即送鲜奶一瓶。</p>',
      ranks: [{ id: 101, amount: 10000, left: 900, groups: { 1: [welfare(3, '福利', '今日鲜牛奶兑换券', 'drink-plain-milk', free('今日鲜牛奶'))] } }],
    },
    {
      id: 40,
      name: '首充有礼',
      text: '<p>仅限首次充值的会员参加。</p>',
      first: true,
      ranks: [{ id: 401, amount: 5000, left: 900, cornerText: '首充', groups: { 1: [welfare(3, '福利', '额外到账余额5元', 'coins', { fen: 500 })] } }],
    },
    {
      id: 51,
      name: '黄龙时代店庆',
      text: '<p>仅限本店附近的会员参加。</p>',
      storeShortCode: '3111',
      ranks: [{ id: 511, amount: 20000, left: 900, cornerText: '店庆', groups: { 1: [welfare(3, '店庆福利', '满30减10元券', 'voucher', minus(1000, 3000))] } }],
    },
  ]
}

const kept = state(() => ({ activities: activities() }))

/**
 * Compared as text, so '32' from a request finds the activity 32.
 */
export const findActivity = (id: unknown): Activity | undefined => kept.activities.find(one => String(one.id) === String(id))
/**
 * Without the first condition an undefined code would match an activity that isn't tied to a
 * store.
 */
export const activityOf = (storeShortCode?: string): Activity | undefined =>
  kept.activities.find(one => one.storeShortCode && one.storeShortCode === storeShortCode)
/**
 * For rank 323 the groups come as 2, 10, b, so gifts 3207 to 3209 stand before 3205.
 */
export const welfareOf = (rank: Rank): Welfare[] => Object.values(rank.groups).flat()
/**
 * With `safe` 10, a gift with 10 pieces can still be chosen, one with 9 can't.
 */
export const isShort = ({ stock, safe }: Welfare): boolean => stock < safe
