/*
 * Builds the decorated pages of the app as lists of modules and serves them by page type or page
 * id. A request picks an entry from byType or byId, and draw turns it into a page: fixed pages are
 * returned as they are, while pages with prices or coupons are functions that are run for the
 * member of the request. Goods tiles, coupon pictures and activity links come from their own
 * folders, so that a page only sets their order and look.
 */
import type * as api from '../../src/api'
import type * as mallApi from '../../src/api/mall'
import type { DecorationPage } from '../../src/api/records/decoration'
import type { Member } from '../accounts'
import { couponPicture } from '../activities/coupons'
import { activityLinks } from '../activities/memberActivities'
import { open, refuse } from '../backEnd'
import { tilesOf } from '../mall/lists'
import { activities } from '../subscriptions/goods'
import { campaigns } from './campaigns'
import { levels, myTab, payCode, paymentResult, taskCentre } from './member'
import { link, module, picture, strip } from './modules'

/**
 * The caller names each gap, because a page has several and each module gets a key of its own.
 */
const gap = (key: string) => module(key, 'divider', { style: { height: 10 } })
/**
 * The name serves twice: heading('coupons') has the key heading-coupons and shows the picture of
 * the same name, so a new heading needs a picture too.
 */
const heading = (name: string) =>
  module(`heading-${name}`, 'image', { showType: 0, data: [{ picUrl: picture(`heading-${name}`) }], maxHeight: 38, style: { comPadding: 10 } })

/**
 * Contains a fixed store, so links from the home tab and the breakfast page open the menu of this
 * store, whichever one the member has chosen.
 */
const MENU = '/packageOrder/pages/goodsList/goodsList?shopSn=310038883'

/** The home tab, which depends on the member. */
const home = (member?: Member): DecorationPage => ({
  diypagePageDetailDTOList: [
    module('top', 'banner_index', {
      showType: 1,
      data: [link('hero-fresh', MENU), link('hero-autumn', MENU), link('hero-breakfast', '/packageMall/pages/diyPage/diyPage?pageCid=301')],
    }),
    module('functions', 'indexImageNav', {
      data: [
        { name: '会员商城', picUrl: picture('icon-mall'), jumpPageType: 1, jumpUrl: '/packageMall/pages/diyPage/diyPage?pageType=2' },
        { name: '会员充值', picUrl: picture('icon-wallet'), jumpPageType: 1, jumpUrl: '/packageMy/pages/my-rechargePage/my-rechargePage', markName: '有礼' },
        { name: '邀请有礼', picUrl: picture('icon-gift'), jumpPageType: 1, jumpUrl: '/packageMy/pages/my-invite/my-invite' },
        { name: '全部门店', picUrl: picture('icon-store'), jumpPageType: 1, jumpUrl: '/packageIndex/pages/storeSelect/storeSelect' },
      ],
    }),
    module('tasks', 'task', { data: [{ name: '每日任务' }] }),
    gap('gap-tasks'),
    module('campaigns', 'imageNav', { showType: 1, data: campaigns }),
    gap('gap-season'),
    module('season', 'swiper', {
      data: [link('banner-autumn', MENU), link('banner-bakery', MENU), link('banner-member', '/packageMall/pages/diyPage/diyPage?pageCid=301')],
      maxHeight: 170,
      style: { borderRadius: 12 },
    }),
    heading('coupons'),
    module('claim', 'receive', { showType: 1, data: ['LQ01', 'LQ02'].map(code => couponPicture(code, member)), style: { comPadding: 10, imagePadding: 10 } }),
    heading('goods'),
    module('mall', 'goods', { showType: 0, data: tilesOf([7008, 7010, 7013, 7005], member) }),
    gap('gap-giftcard'),
    // not shown here, but by the activity centre
    module('activities', 'activity_index', { data: activityLinks }),
    strip('giftcard', 'strip-giftcard', '/packageMall/pages/diyPage/diyPage?pageType=2'),
  ],
})

/**
 * These links get no path; goodsId and goodsType tell which product a strip belongs to.
 */
const menuBanner: DecorationPage = { diypagePageDetailDTOList: [
  module('goods', 'banner_goods', { showType: 0, data: [
    { ...link('strip-autumn'), goodsId: 202, goodsType: 1 },
    { ...link('strip-yoghurt'), goodsId: 301, goodsType: 1 },
    { ...link('strip-bakery'), goodsId: 405, goodsType: 1 },
  ] }),
] }

/**
 * Gives the path of a product in the mall: goods(7008) ends in g=7008. The ids must exist among
 * the mall's goods.
 */
const goods = (id: number) => `/packageMall/pages/goodsDetail/goodsDetail?g=${id}`

/**
 * Serves two pages: type 2 directly, and id 328 with another name. A change of the modules shows
 * on both.
 */
const mall = (member?: Member): DecorationPage => ({
  pageInfo: { name: '会员商城', shoppingCartFlag: 1, showContact: true, distributionFlag: true, cloudStoreFlag: true },
  diypagePageDetailDTOList: [
    module('search', 'goodsSearch', { searchType: 2 }),
    module('top', 'swiper', {
      data: [link('banner-mall', goods(7005)), link('banner-subscribe', goods(7018))],
      maxHeight: 170,
      style: { comPadding: 10, borderRadius: 12 },
    }),
    gap('gap-kinds'),
    module('kinds', 'imageNav', {
      showType: 1,
      data: [
        { ...link('gift-mug-strawberry', goods(7001)), name: '牛奶杯' },
        { ...link('gift-tote', goods(7002)), name: '帆布包' },
        { ...link('gift-hamper-cocoa', goods(7010)), name: '曲奇礼盒' },
        { ...link('gift-carton', goods(7008)), name: '整箱奶' },
        { ...link('gift-flask-matcha', goods(7007)), name: '积分换购' },
        { ...link('gift-tin-tea', goods(7004)), name: '券包' },
        { ...link('gift-tin-plain', goods(7013)), name: '限时折扣' },
        { ...link('gift-hamper-osmanthus', goods(7003)), name: '预售' },
      ],
    }),
    gap('gap-more'),
    strip('more', 'strip-group', goods(7008)),
    heading('coupons'),
    module('coupons', 'receive', {
      showType: 3,
      data: ['LQ01', 'LQ02', 'LQ03', 'LQ04'].map(code => couponPicture(code, member, 'slip')),
      style: { comPadding: 10, imagePadding: 8 },
    }),
    heading('points'),
    module('exchange', 'goods', { showType: 2, data: tilesOf([7005, 7006, 7007, 7011], member) }),
    heading('goods'),
    module('goods', 'goods', { showType: 0, data: tilesOf([7001, 7008, 7010, 7012, 7013, 7004, 7002, 7018], member) }),
    gap('gap-tasks'),
    module('tasks', 'task', { data: [{ name: '每日任务' }] }),
    heading('kinds'),
    module('category', 'categoryNav', {
      showType: 0,
      data: [
        { cetegoryFirstId: 1, cetegoryFirstName: '热卖好物' },
        ...[
          [11, '杯子水壶'],
          [12, '出门带上'],
          [13, '早餐囤货'],
          [14, '送礼盒'],
          [15, '清仓'],
        ].map(([cetegorySecondId, cetegorySecondName]) => ({ cetegorySecondId, cetegorySecondName })),
      ],
    }),
  ],
})

/**
 * The picture has a hot area that points to the module with the key `order`, the strip at the end
 * of this page, so the two keys must stay equal. The area begins 30 from the left and is 315 wide,
 * so it ends at 345; from the top it reaches from 240 to 340.
 */
const breakfast: DecorationPage = {
  name: '早餐计划',
  diypagePageDetailDTOList: [
    module('picture', 'image', {
      showType: 1,
      data: [
        { picUrl: picture('hero-breakfast'), hotJumpType: 2, hotList: [{ top: 240, left: 30, width: 315, height: 100, jumpPageType: 12, moduleKey: 'order' }] },
      ],
    }),
    module('line', 'divider', { style: { height: 20, lineStyle: 'border:1px dashed #e0d6c8;width:90%' } }),
    strip('order', 'strip-breakfast', MENU),
  ],
}

/**
 * Makes one goods module for each subscription activity, with the activity's id in the key to keep
 * the keys distinct. Inside the callback `goods` is the activity's list and hides the function of
 * that name, which the links above it use.
 */
const subscriptions = (member?: Member): DecorationPage => ({
  pageInfo: { name: '周期购', showContact: true },
  diypagePageDetailDTOList: [
    module('top', 'swiper', {
      data: [link('banner-subscribe', goods(7018)), link('banner-bakery', goods(7107))],
      maxHeight: 170,
      style: { comPadding: 10, borderRadius: 12 },
    }),
    gap('gap-goods'),
    ...activities.map(({ id, goods }) =>
      module(`goods-${id}`, 'goods', {
        showType: 0,
        data: tilesOf(
          goods.map(one => one.id),
          member,
        ),
      }),
    ),
  ],
})

/**
 * A page that is the same for everybody can be a plain object. It is made once and shared by all
 * answers, so it mustn't be changed while answering; what depends on the member must be a
 * function.
 */
type Drawn = DecorationPage | ((member?: Member) => DecorationPage)
/**
 * The keys are the values of pageType in the app's links: the home tab leads to the mall with
 * pageType=2, so renumbering an entry means changing those links too.
 */
const byType: Record<number, Drawn> = { 0: home, 1: menuBanner, 2: mall, 3: payCode, 4: paymentResult, 6: subscriptions, 10: taskCentre, 11: myTab }
/**
 * A separate numbering from byType, used by links with pageCid. 301 and 4596 share one page. For
 * 328 the name is added beside pageInfo, whose own name stays 会员商城.
 */
const byId: Record<number, Drawn> = { 301: breakfast, 4596: breakfast, 328: member => ({ ...mall(member), name: '积分兑换' }) }
/**
 * An unknown page stays undefined here, which lets the handlers refuse it with their own messages.
 */
const draw = (page: Drawn | undefined, member?: Member) => typeof page === 'function' ? page(member) : page

// The number may arrive as text: "2" and 2 both give the mall. A type without an entry, such as 5,
// and a missing one, which becomes NaN, find nothing and are refused.
open.get<typeof mallApi.getDecorationByType>(
  '/corvel/decoration/diypagePage/getDecorationByTypeNew',
  ({ member, body }) => draw(byType[Number(body.pageType)], member) ?? refuse(500, '页面不存在'),
)
// Open to visitors as well, so the page functions must work without a member.
open.get<typeof mallApi.getDecorationByPageCid>(
  '/corvel/decoration/diypagePage/getDecorationByPageCid',
  ({ member, body }) => draw(byId[Number(body.pageCid)], member) ?? refuse(500, '页面不存在或已下线'),
)
// the older path of the member levels
open.get<typeof api.getMyLevelEquity>('/corvel/decoration/diypagePage/getDecorationByType', ({ body }) =>
  Number(body.pageType) === 14 ? [{ data: levels }] : refuse(500, '页面不存在'))
