import type { DecorationPage } from '../../src/api/records/decoration'
import { open, refuse } from '../backEnd'
import { levels, myTab, payCode, paymentResult, taskCentre } from './member'
import { link, module, picture, strip } from './modules'

const MENU = '/packageOrder/pages/goodsList/goodsList?shopSn=310038883'

const home: DecorationPage = { diypagePageDetailDTOList: [
  module('top', 'banner_index', { showType: 1, data: [link('hero-fresh', MENU), link('hero-autumn', MENU), link('hero-breakfast', '/packageMall/pages/diyPage/diyPage?pageCid=301')] }),
  module('functions', 'indexImageNav', { data: [
    { name: '会员商城', picUrl: picture('icon-mall'), jumpPageType: 1, jumpUrl: '/packageMall/pages/diyPage/diyPage?pageType=2' },
    { name: '会员充值', picUrl: picture('icon-wallet'), jumpPageType: 1, jumpUrl: '/packageMy/pages/my-rechargePage/my-rechargePage', markName: '有礼' },
    { name: '邀请有礼', picUrl: picture('icon-gift'), jumpPageType: 1, jumpUrl: '/packageMy/pages/my-invite/my-invite' },
    { name: '全部门店', picUrl: picture('icon-store'), jumpPageType: 1, jumpUrl: '/packageIndex/pages/storeSelect/storeSelect' },
  ] }),
  module('season', 'swiper', { data: [link('banner-autumn', MENU), link('banner-bakery', MENU), link('banner-member', '/packageMall/pages/diyPage/diyPage?pageCid=301')], maxHeight: 170, style: { borderRadius: 12 } }),
  module('gap', 'divider', { style: { height: 8 } }),
  strip('giftcard', 'strip-giftcard', '/packageMall/pages/diyPage/diyPage?pageType=2'),
] }

const menuBanner: DecorationPage = { diypagePageDetailDTOList: [
  module('goods', 'banner_goods', { showType: 0, data: [
    { ...link('strip-autumn'), goodsId: 202, goodsType: 1 },
    { ...link('strip-yoghurt'), goodsId: 301, goodsType: 1 },
    { ...link('strip-bakery'), goodsId: 405, goodsType: 1 },
  ] }),
] }

const goods = (id: number) => `/packageMall/pages/goodsDetail/goodsDetail?g=${id}`

const mall: DecorationPage = { pageInfo: { name: '会员商城', shoppingCartFlag: 1, showContact: true }, diypagePageDetailDTOList: [
  module('search', 'goodsSearch', { searchType: 1 }),
  module('top', 'swiper', { data: [link('banner-mall', goods(7005)), link('banner-subscribe', goods(7018))], maxHeight: 170, style: { comPadding: 10, borderRadius: 12 } }),
  module('kinds', 'imageNav', { showType: 1, data: [
    { ...link('gift-mug-strawberry', goods(7001)), name: '牛奶杯' },
    { ...link('gift-tote', goods(7002)), name: '帆布包' },
    { ...link('gift-hamper-cocoa', goods(7010)), name: '曲奇礼盒' },
    { ...link('gift-carton', goods(7008)), name: '整箱奶' },
    { ...link('gift-flask-matcha', goods(7007)), name: '积分换购' },
    { ...link('gift-tin-tea', goods(7004)), name: '券包' },
    { ...link('gift-tin-plain', goods(7013)), name: '限时折扣' },
    { ...link('gift-hamper-osmanthus', goods(7003)), name: '预售' },
  ] }),
  strip('more', 'strip-mall', goods(7006)),
  module('goods', 'goods', { showType: 1, data: [] }),
  module('category', 'categoryNav', { showType: 1, data: [{ name: '杯子', cetegoryFirstId: 1 }] }),
  module('coupons', 'receive', { showType: 1, data: [] }),
  module('tasks', 'task', { data: [] }),
] }

const breakfast: DecorationPage = { name: '早餐计划', diypagePageDetailDTOList: [
  module('picture', 'image', { showType: 1, data: [{ picUrl: picture('hero-breakfast'), hotJumpType: 2, hotList: [{ top: 240, left: 30, width: 315, height: 100, jumpPageType: 12, moduleKey: 'order' }] }] }),
  module('line', 'divider', { style: { height: 20, lineStyle: 'border:1px dashed #e0d6c8;width:90%' } }),
  strip('order', 'strip-breakfast', MENU),
] }

const byType: Record<number, DecorationPage> = { 0: home, 1: menuBanner, 2: mall, 3: payCode, 4: paymentResult, 6: { ...mall, pageInfo: { name: '周期购' } }, 10: taskCentre, 11: myTab }
const byId: Record<number, DecorationPage> = { 301: breakfast, 328: { ...mall, name: '积分兑换' } }

open.get('/corvel/decoration/diypagePage/getDecorationByTypeNew', ({ body }) => byType[Number(body.pageType)] ?? refuse(500, '页面不存在'))
open.get('/corvel/decoration/diypagePage/getDecorationByPageCid', ({ body }) => byId[Number(body.pageCid)] ?? refuse(500, '页面不存在或已下线'))
// the older path of the member levels
open.get('/corvel/decoration/diypagePage/getDecorationByType', ({ body }) => Number(body.pageType) === 14 ? [{ data: levels }] : refuse(500, '页面不存在'))
