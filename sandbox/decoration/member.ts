/*
 * Builds the decorated pages and the level data of the membership as plain constants. The helpers
 * of `modules` turn short arguments into module records, and a page is a list of these, shown in
 * list order. The tables of services and benefits are kept as tuples and expanded by `map`, so a
 * new row needs no other code. Everything is computed once when the module loads, including the
 * coupon pools that each level takes from `pools`, so pools added later don't appear in `levels`.
 */
import type { DecorationModule, DecorationPage } from '../../src/api/records/decoration'
import { pools } from '../member/benefits'
import { link, module, picture, strip } from './modules'

// Decorated parts of the member's pages.

const RECHARGE = '/packageMy/pages/my-rechargePage/my-rechargePage'
const TASKS = '/packageDist/pages/taskCenter/taskCenter'
/**
 * This address already has a query, so a further parameter must be joined with `&` and not with
 * `?`.
 */
const MALL = '/packageMall/pages/diyPage/diyPage?pageType=2'
const INVITE = '/packageMy/pages/my-invite/my-invite'

/**
 * `link` takes the name of a picture and not its path: 'banner-recharge' becomes
 * /pictures/banner-recharge.svg. The broadcast's entries are bare objects instead, so the icon has
 * to go through `picture` here.
 */
export const payCode: DecorationPage = {
  diypagePageDetailDTOList: [
    module('top', 'swiper', {
      data: [link('banner-recharge', RECHARGE), link('banner-member', '/packageMy/pages/my-level/my-level')],
      maxHeight: 170,
      style: { borderRadius: 12 },
    }),
    // the second of exactly two entries is the text that runs across the page
    module('news', 'vipCode_broadcast', { data: [{ picUrl: picture('icon-bell') }, { contentText: '会员日余额支付，积分加倍到账' }] }),
  ],
}

/**
 * The order of the modules is the order of the list. `strip` brings its own margins, rounded
 * corners and height, so no dividers are put between them here, unlike in the task centre.
 */
export const paymentResult: DecorationPage = { diypagePageDetailDTOList: [
  strip('recharge', 'strip-recharge', RECHARGE),
  module('tasks', 'task', { data: [{ name: '下单有礼' }] }),
  strip('mall', 'strip-mall', MALL),
] }

/**
 * The gaps are modules of their own, and each has its own key (`gap`, `gap1`, `gap2`), so that no
 * two modules of the page share one. The two `task` modules have the same code and differ in the
 * key and in the name of their only entry.
 */
export const taskCentre: DecorationPage = {
  pageInfo: { name: '任务中心' },
  diypagePageDetailDTOList: [
    module('top', 'swiper', {
      data: [link('banner-pointcard', '/packageActivity/pages/pointCard/pointCard?popupPointCard=51'), link('banner-invite', INVITE)],
      maxHeight: 170,
      style: { comPadding: 10, borderRadius: 12 },
    }),
    module('gap', 'divider', { style: { height: 10 } }),
    module('tasks', 'task', { data: [{ name: '每日任务' }] }),
    module('line', 'divider', { style: { height: 16, lineStyle: 'border:1px dashed #e0d6c8;width:90%' } }),
    module('challenges', 'task', { data: [{ name: '更多任务' }] }),
    module('gap1', 'divider', { style: { height: 10 } }),
    strip('activities', 'strip-member', '/packageMy/pages/my-task/my-task'),
    module('gap2', 'divider', { style: { height: 10 } }),
    strip('lottery', 'strip-lottery', '/packageActivity/pages/lottery/lottery/lottery?activityId=8'),
  ],
}

/** `index` 7 marks the entry with a dot for a new privacy policy; url 1 calls the customer service. */
const services: [name: string, icon: string, url: string | number, more?: object][] = [
  ['任务中心', 'trophy', TASKS],
  ['邀请有礼', 'gift', INVITE, { data: { id: 1058 } }],
  ['礼品卡', 'card', '/packageActivity/pages/giftCard/cardIndex/cardIndex'],
  ['兑换中心', 'coupon', '/packageMy/pages/my-redemption/my-redemption'],
  ['我的奖品', 'star', '/packageMy/pages/my-lottery/my-lottery'],
  ['我的钱包', 'wallet', '/packageMy/pages/my-wallte/my-wallte'],
  ['绑定联谊卡', 'qr', '/packageIndex/pages/equityCard/equityCard'],
  ['收藏门店', 'heart', '/packageMy/pages/my-collect/my-collect'],
  ['收货地址', 'location', '/packageMy/pages/addressList/addressList'],
  ['会员资料', 'user', '/packageMy/pages/my-set/my-set'],
  ['联系客服', 'phone', 1],
  ['加盟合作', 'store', 'jiameng'],
  ['隐私设置', 'shield', '/packageMy/pages/privacy-setting/privacy-setting'],
  ['设置', 'settings', '/packageIndex/pages/myIndexSetting/myIndexSetting'],
  ['关于', 'info', '/packageMy/pages/my-about/my-about', { index: 7 }],
]

/**
 * `index` follows the position but leaves out 6 and 7: position 5 stays 5, position 6 becomes 8
 * and position 13 becomes 15. `more` is spread last, so the final entry gets its own 7 in place of
 * the computed 16. Were it spread earlier, that 7 would be overwritten. A row inserted further up
 * shifts the computed numbers after it, but not this 7.
 */
export const myTab: DecorationPage = {
  diypagePageDetailDTOList: [
    module('services', 'my_index', {
      data: services.map(([name, icon, url, more], index) => ({
        name,
        icon: picture(`icon-${icon}`),
        url,
        show: true,
        index: index < 6 ? index : index + 2,
        ...more,
      })),
    }),
  ],
}

/** Benefits without a description here get it from another endpoint. */
const benefits: [name: string, icon: string, minLevel: number, description: string][] = [
  ['消费积分', 'points', 1, '使用余额购买实物商品，实付金额每满10元可得1积分。'],
  ['会员价', 'money', 2, '部分商品享受会员专属价格。'],
  ['生日礼', 'cake', 2, '生日当周可领取一份生日礼。'],
  ['每月好券', 'coupon', 3, '每月1日可领取会员专属优惠券。'],
  ['新品试饮', 'cup', 3, ''],
  ['专属客服', 'service', 4, ''],
]

/**
 * The picture that closes the list of each level, below its coupon pools. `levels` reads it with
 * `!`, so a level added there without an entry here would put undefined into the list without a
 * type error.
 */
const promoted: Record<number, DecorationModule> = {
  1: strip('newcomer', 'strip-newcomer', RECHARGE),
  2: strip('recharge', 'strip-recharge', RECHARGE),
  3: strip('member', 'strip-member', MALL),
  4: strip('mall', 'strip-mall', MALL),
}

/** The coupons that members of a level can claim, in display order. */
const couponPools = (level: number) => Object.entries(pools).filter(([, pool]) => pool.level === level).map(([equityPoolId, { name, renewed, coupons }]) => ({
  ...module(`pool-${equityPoolId}`, 'userLevel'),
  equityCoupons: [{ equityPoolId, equityPoolName: name, frequency: renewed === 'week' ? '1' : '2' }],
  list: coupons.map(({ code }) => ({ couponCode: code })),
}))

/** One entry for each level: its benefits and the modules below them. */
export const levels = [1, 2, 3, 4].map(level => ({
  equityList: benefits.map(([name, icon, minLevel, description], index) => ({
    id: index + 1,
    name,
    icon: picture(`icon-${icon}`),
    minLevel,
    useLevel: [1, 2, 3, 4].filter(one => one >= minLevel),
    show: true,
    description: description && `<p>${description}</p>`,
  })),
  equityCouponsList: [...couponPools(level), promoted[level]!],
}))
