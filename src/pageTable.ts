/** How the top of a page is drawn; without a word the shell's bar with title, back and home button. */
export type Bar = 'title' | 'none' | 'noHome'

export interface PageRow {
  route: Route
  title: string
  bar: Bar
  /** of the bar, where it isn't white */
  colour?: string
  /** one of the four pages of the tab bar: the only targets of a tab switch */
  tab: boolean
  /** drawn by the phone itself on older app versions; browse tasks do not count on it */
  native: boolean
  pullDown: boolean
  /** shows or needs what the page before has left for it: whoever signs in as another member finds nothing there */
  handedOver: boolean
  /** keys of its query that say nothing of anybody here, though they may elsewhere */
  ofNobody?: string[]
}

const DEFAULT_TITLE = 'Brenvocorvel'
export const HOME = 'pages/index/index/index'
export const ORDER_TAB = 'pages/order/orderList/orderListApp'

type Row = readonly [route: string, title: string | undefined, options?: Partial<Omit<PageRow, 'route' | 'title'>>]

const rows = [
  // Tab pages and their neighbours
  ['pages/index/index/index', 'BrenvoLarkmoor', { bar: 'none', tab: true }],
  ['pages/order/orderList/orderList', '订单列表'],
  ['pages/order/orderList/orderListApp', '订单列表', { tab: true, native: true }],
  ['pages/my/my-index/my-index', ' ', { bar: 'none', tab: true }],
  ['pages/my/privatePage/privatePage', '', { bar: 'none' }],
  ['pages/my/vipCode/vipCode', '', { bar: 'none' }],
  ['pages/mall/mallList/mallList', '会员商城', { tab: true }],

  // Gift cards, coupon packs, subscriptions, campaigns
  ['packageActivity/pages/couponRefund/couponRefund', '套券退款', { handedOver: true }],
  ['packageActivity/pages/couponGroup/coupon/coupon', '套券', { ofNobody: ['code'] }],
  ['packageActivity/pages/couponGroup/detail/detail', '套券详情', { ofNobody: ['id'] }],
  ['packageActivity/pages/couponGroup/couponDetail/couponDetail', '', { bar: 'none' }],
  ['packageActivity/pages/couponGroup/conDetail/conDetail', '确认自提信息'],
  ['packageActivity/pages/couponGroup/couponProtocal/couponProtocal', '预付费券包协议', { ofNobody: ['id'] }],
  ['packageActivity/pages/couponGroup/couponResult/couponResult', '支付结果'],
  ['packageActivity/pages/lottery/lottery/lottery', '我要抽奖'],
  ['packageActivity/pages/pointCard/pointCard', '集点卡', { bar: 'none' }],
  ['packageActivity/pages/bill/billIndex/billIndex', 'Brenvo2022年度账单'],
  ['packageActivity/pages/bill/billSwiper/billSwiper', 'Brenvo2022年度账单', { handedOver: true }],
  ['packageActivity/pages/bill/billEnergy/billEnergy', 'Brenvo2022年度账单'],
  ['packageActivity/pages/bill/addressSelect/addressSelect', '选择收货地址', { handedOver: true }],
  ['packageActivity/pages/giftCard/cardIndex/cardIndex', '礼品卡'],
  ['packageActivity/pages/giftCard/cardDetail/cardDetail', '', { ofNobody: ['id'] }],
  ['packageActivity/pages/giftCard/paySucc/paySucc', ''],
  ['packageActivity/pages/giftCard/giveCard/giveCard', '', { bar: 'none' }],
  ['packageActivity/pages/giftCard/shareCard/shareCard', '', { bar: 'none' }],
  ['packageActivity/pages/termBegins/termBeginsIndex/termBeginsIndex', 'Brenvo2023秋季开学季'],
  ['packageActivity/pages/termBegins/termFill/termFill', 'Brenvo2023秋季开学季'],
  ['packageActivity/pages/termBegins/termMsg/termMsg', 'Brenvo2023秋季开学季'],
  ['packageActivity/pages/termBegins/termWelfare/termWelfare', 'Brenvo2023秋季开学季'],
  ['packageActivity/pages/newComer/newComerReceive/newComerReceive', 'BrenvoLarkmoor', { ofNobody: ['code'] }],
  ['packageActivity/pages/cycleBuy/cyclePlan', '配送计划'],
  ['packageActivity/pages/cycleBuy/verification', '核销码', { handedOver: true }],
  ['packageActivity/pages/cycleBuy/cycleBuy', '周期购'],
  ['packageActivity/pages/newComer/poster/poster', ' '],
  ['packageActivity/pages/newComer/newComerSearch/newComerSearch', '搜索福利群'],
  ['packageActivity/pages/vipCard/vipCardIndex/vipCardIndex', '会员卡定制'],
  ['packageActivity/pages/vipCard/uploadCard/uploadCard', '上传卡面'],
  ['packageActivity/pages/vipCard/cropPic/cropPic', '编辑图片'],
  ['packageActivity/pages/vipCard/selectAddr/selectAddr', '填写收货地址'],
  ['packageActivity/pages/vipCard/succDone/succDone', '卡片制作中'],
  ['packageActivity/pages/certificate/certificateIndex/certificateIndex', '公益证书活动'],
  ['packageActivity/pages/certificate/certificateDetail/certificateDetail', '', { colour: '#F7D768' }],
  ['packageActivity/pages/vote/vote/vote', 'Brenvo早餐厨神挑战赛'],
  ['packageActivity/pages/vote/result/result', 'Brenvo早餐厨神挑战赛'],
  ['packageActivity/pages/termBegins/termLast/index', '', { colour: '#2dad67' }],
  ['packageActivity/pages/questionnairePage/index', '0元大派送'],

  // Menu, checkout, store orders, group buying
  ['packageOrder/pages/collage/collageOrder/collageOrder', '订单详情'],
  ['packageOrder/pages/collage/inCollage/inCollage', '拼团'],
  ['packageOrder/pages/collage/collageSubmitOrder/collageSubmitOrder', '提交订单', { handedOver: true }],
  ['packageOrder/pages/orderDetail/orderDetail', '', { bar: 'none' }],
  ['packageOrder/pages/orderDetailDeliver/orderDetailDeliver', '订单详情', { bar: 'none' }],
  ['packageOrder/pages/orderDetailDeliver/orderDetailDeliverApp', '订单详情', { bar: 'none', native: true }],
  ['packageOrder/pages/goodsList/goodsList', '', { bar: 'none' }],
  ['packageOrder/pages/goodsListSearch/goodsListSearch', '搜索商品'],
  ['packageOrder/pages/goodsListScan/goodsListScan', '扫码加购'],
  ['packageOrder/pages/orderSubmit/orderSubmit', '确认订单', { handedOver: true }],
  ['packageOrder/pages/orderEvaluate/orderEvaluate', '订单评价', { bar: 'none' }],
  ['packageOrder/pages/orderResult/orderResult', '支付结果', { handedOver: true }],
  ['packageOrder/pages/groupGoodsDetail/groupGoodsDetail', '套餐商品详情', { bar: 'none' }],
  ['packageOrder/pages/nutritionCal/nutritionCal', '营养计算器'],

  // Member centre, wallet, coupons, addresses, settings
  ['packageMy/pages/my-wallte/my-wallte', '我的钱包'],
  ['packageMy/pages/my-set/my-set', '会员资料'],
  ['packageMy/pages/my-recharge/my-recharge', '充值'],
  ['packageMy/pages/my-invite/my-invite', '邀请有礼'],
  ['packageMy/pages/my-rechargeCode/my-rechargeCode', '充值码'],
  ['packageMy/pages/addressList/addressList', '收货地址'],
  ['packageMy/pages/mallAddressList/mallAddressList', '收货地址'],
  ['packageMy/pages/addressAdd/addressAdd', '添加收货地址'],
  ['packageMy/pages/eCommerceAddressAdd/eCommerceAddressAdd', '添加收货地址'],
  ['packageMy/pages/vipCode/vipCode', '会员码'],
  ['packageMy/pages/my-collect/my-collect', '我的收藏门店'],
  ['packageMy/pages/my-coupon/my-coupon', '我的优惠券'],
  ['packageMy/pages/my-rechargeRecord/my-rechargeRecord', '余额明细'],
  ['packageMy/pages/my-rechargePage/my-rechargePage', '充值'],
  ['packageMy/pages/my-chooseCoupon/my-chooseCoupon', '', { handedOver: true }],
  ['packageMy/pages/my-notuse-coupon/my-notuse-coupon', '已使用/已过期优惠券'],
  ['packageMy/pages/my-about/my-about', '关于', { bar: 'none' }],
  ['packageMy/pages/myUnsubscribe/myUnsubscribe', '账号注销'],
  ['packageMy/pages/my-gift/my-gift', ' ', { bar: 'none' }],
  ['packageMy/pages/my-redemption/my-redemption', '兑换中心'],
  ['packageMy/pages/my-rechargeFinish/my-rechargeFinish', ' ', { bar: 'none', handedOver: true }],
  ['packageMy/pages/my-level/my-level', '', { bar: 'none' }],
  ['packageMy/pages/my-level/my-level-explain', '会员等级说明&积分说明'],
  ['packageMy/pages/my-task/my-task', '活动中心'],
  ['packageMy/pages/my-task/my-task-detail', '活动详情'],
  ['packageMy/pages/privacy-list/privacy-list', '个人信息与权限表单'],
  ['packageMy/pages/privacy-setting/privacy-setting', '隐私设置'],
  ['packageMy/pages/privacy-userInfo/privacy-userInfo', '隐私设置'],
  ['packageMy/pages/privacy-userInfoDetail/privacy-userInfoDetail', '', { pullDown: true }],
  ['packageMy/pages/vitalityPoint/vitalityPoint', '活力点'],
  ['packageMy/pages/privacy-view/privacy-view', '隐私政策历史查阅'],
  ['packageMy/pages/my-lottery/my-lottery', '', { bar: 'none' }],
  ['packageMy/pages/my-lottery-address/my-lottery-address', '收货地址', { handedOver: true }],

  // Sign-in, stores, addresses, member records
  ['packageIndex/pages/addressChange/addressChange', '选择收货地址'],
  ['packageIndex/pages/addressSelect/addressSelect', '选择地址'],
  ['packageIndex/pages/storeSelect/storeSelect', '选择门店'],
  ['packageIndex/pages/storeSelect/storeSelectApp', '选择门店', { native: true }],
  ['packageIndex/pages/storeSearch/storeSearch', '查找门店'],
  ['packageIndex/pages/storeSearch/storeSearchApp', '查找门店', { native: true }],
  ['packageIndex/pages/storeChange/storeChange', '切换配送门店', { handedOver: true }],
  ['packageIndex/pages/agreement/agreement', '协议'],
  ['packageIndex/pages/kvoInternalWebWiew/kvoInternalWebWiew', ''],
  ['packageIndex/pages/web-view/web-view', ''],
  ['packageIndex/pages/integralList/integralList', '积分'],
  ['packageIndex/pages/loginWebWiew/loginWebWiew', ''],
  ['packageIndex/pages/registerGiftPopup/registerGiftPopup', ''],
  ['packageIndex/pages/tripartiteWebView/tripartiteWebView', ''],
  ['packageIndex/pages/login/login', '登录'],
  ['packageIndex/pages/wxLogin/wxLogin', ''],
  ['packageIndex/pages/loginPhone/loginPhone', ''],
  ['packageIndex/pages/addressSearch/addressSearch', '查找地址'],
  ['packageIndex/pages/register-result/register-result', '注册成功'],
  ['packageIndex/pages/communityCeremony/communityCeremony', '领券中心', { ofNobody: ['code'] }],
  ['packageIndex/pages/communityCeremony/ceremonyResult', '领券中心'],
  ['packageIndex/pages/collectPraise/collectPraise', '集赞领券', { ofNobody: ['code'] }],
  ['packageIndex/pages/consumeDetail/consumeDetail', '', { handedOver: true }],
  ['packageIndex/pages/myIndexSetting/myIndexSetting', '设置'],
  ['packageIndex/pages/wxloginCode/wxloginCode', ''],
  ['packageIndex/pages/myLevelGrowth/myLevelGrowth', '365天余额消费'],
  ['packageIndex/pages/equityCard/equityCard', '绑定联谊卡/礼品卡'],
  ['packageIndex/pages/equityCardInfo/equityCardInfo', '联谊卡详情'],
  ['packageIndex/pages/newNoticeSetting/newNoticeSetting', '设置'],

  // Points mall and decorated pages
  ['packageMall/pages/diyPage/diyPage', '', { bar: 'noHome' }],
  ['packageMall/pages/goodsDetail/goodsDetail', '', { bar: 'none', ofNobody: ['id'] }],
  ['packageMall/pages/diySearchGoods/diySearchGoods', '商品搜索'],
  ['packageMall/pages/diyShoppingCart/diyShoppingCart', '购物车'],
  ['packageMall/pages/evaluationList/evaluationList', '商品评价'],
  ['packageMall/pages/selectAddress/selectAddress', '选择门店'],
  ['packageMall/pages/chooseDeliveryAddress/chooseDeliveryAddress', '选择收货地址', { handedOver: true }],
  ['packageMall/pages/selectAddress/selectAddressApp', '选择门店', { native: true }],
  ['packageMall/pages/submitOrder/submitOrder', '确认订单', { handedOver: true }],
  ['packageMall/pages/orderDetail/orderDetail', '订单详情'],
  ['packageMall/pages/refund/refund', '商品退款', { handedOver: true }],
  ['packageMall/pages/weChatOficialAccount/weChatOficialAccount', ''],
  ['packageMall/pages/categoryNav/categoryNav', ''],
  ['packageMall/pages/groupDetails/groupDetails', '拼团详情'],
  ['packageMall/pages/groupBuy/groupBuyDetail/groupBuyDetail', '拼团页面', { pullDown: true }],

  // Tasks and referrals
  ['packageDist/pages/withdraw/withdraw', '提现'],
  ['packageDist/pages/h5/index', undefined],
  ['packageDist/pages/invite/index', '邀请客户'],
  ['packageDist/pages/share/index', '分享'],
  ['packageDist/pages/taskCenter/taskCenter', '任务中心'],
  ['packageDist/pages/taskLogging/taskLogging', '任务记录'],
  ['packageDist/pages/taskDetail/taskDetail', '任务详情', { bar: 'none' }],
  ['packageDist/pages/eventDetail/eventDetail', '', { bar: 'none' }],
] as const satisfies Row[]

export type Route = typeof rows[number][0]

/** Every page that the app can open, by its route. */
export const pageTable: ReadonlyMap<string, PageRow> = new Map((rows as readonly Row[]).map(([route, title = DEFAULT_TITLE, options]) =>
  [route, { route: route as Route, title, bar: 'title', tab: false, native: false, pullDown: false, handedOver: false, ...options }]))
