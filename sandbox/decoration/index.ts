import type { DecorationModule, DecorationPage, LinkItem } from '../../src/api/records/decoration'
import { open, refuse } from '../backEnd'

const picture = (name: string) => `/pictures/${name}.svg`
const MENU = '/packageOrder/pages/goodsList/goodsList?shopSn=310038883'

const link = (picUrl: string, jumpUrl = '', more: Partial<LinkItem> = {}): LinkItem => ({ picUrl: picture(picUrl), jumpPageType: 1, jumpUrl, ...more })
const module = (moduleKey: string, moduleCode: string, more: Partial<DecorationModule> = {}): DecorationModule => ({ moduleKey, moduleCode, ...more })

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
  module('pair', 'image', { showType: 1, data: [link('strip-giftcard', '/packageMall/pages/diyPage/diyPage?pageType=2')], style: { comPadding: 10, borderRadius: 12 } }),
] }

const menuBanner: DecorationPage = { diypagePageDetailDTOList: [
  module('goods', 'banner_goods', { showType: 0, data: [
    { ...link('strip-autumn'), goodsId: 202, goodsType: 1 } as LinkItem,
    { ...link('strip-yoghurt'), goodsId: 301, goodsType: 1 } as LinkItem,
    { ...link('strip-bakery'), goodsId: 405, goodsType: 1 } as LinkItem,
  ] }),
] }

const mall: DecorationPage = { pageInfo: { name: '会员商城', shoppingCartFlag: 1, showContact: true }, diypagePageDetailDTOList: [
  module('search', 'goodsSearch', { searchType: 1 }),
  module('top', 'swiper', { data: [link('banner-mall'), link('banner-subscribe')], maxHeight: 170, style: { comPadding: 10, borderRadius: 12 } }),
  module('kinds', 'imageNav', { showType: 1, data: [
    { ...link('gift-mug-strawberry'), name: '杯子' },
    { ...link('gift-tote'), name: '帆布包' },
    { ...link('gift-hamper-matcha'), name: '礼盒' },
    { ...link('gift-carton'), name: '整箱奶' },
  ] }),
  module('more', 'image', { showType: 1, data: [link('strip-mall')], style: { comPadding: 10, borderRadius: 12 } }),
  module('goods', 'goods', { showType: 1, data: [] }),
  module('category', 'categoryNav', { showType: 1, data: [{ name: '杯子', cetegoryFirstId: 1 }] }),
  module('coupons', 'receive', { showType: 1, data: [] }),
  module('tasks', 'task', { data: [] }),
] }

const breakfast: DecorationPage = { name: '早餐计划', diypagePageDetailDTOList: [
  module('picture', 'image', { showType: 1, data: [{ picUrl: picture('hero-breakfast'), hotJumpType: 2, hotList: [{ top: 240, left: 30, width: 315, height: 100, jumpPageType: 12, moduleKey: 'order' }] }] }),
  module('line', 'divider', { style: { height: 20, lineStyle: 'border:1px dashed #e0d6c8;width:90%' } }),
  module('order', 'image', { showType: 1, data: [link('strip-breakfast', MENU)], style: { comPadding: 10, borderRadius: 12 } }),
] }

const byType: Record<number, DecorationPage> = { 0: home, 1: menuBanner, 2: mall, 6: { ...mall, pageInfo: { name: '周期购' } } }

open.get('/corvel/decoration/diypagePage/getDecorationByTypeNew', ({ body }) => byType[Number(body.pageType)] ?? refuse(500, '页面不存在'))
open.get('/corvel/decoration/diypagePage/getDecorationByPageCid', ({ body }) => Number(body.pageCid) === 301 ? breakfast : refuse(500, '页面不存在或已下线'))
