/** The top of a page; by default the shell's bar with title, back and home button. */
export type Bar = 'title' | 'none' | 'noHome'

/**
 * `R` is the type that routes are checked against. The rows are first checked with `string`,
 * because `Route` is itself derived from them and can't appear in its own definition. After that
 * the default `Route` applies, so `handedOver` can only name a page of the table. The fields that
 * aren't optional have a value for every page: where a row is silent, `pageTable` fills in a
 * default, so readers of the map needn't check for undefined there.
 */
export interface PageRow<R = Route> {
  /**
   * Path of the page without a leading slash. It is the same string as the key in `pageTable`, so
   * a row taken from the map still knows its own route.
   */
  route: R
  /**
   * Can be empty or a single space, and is kept that way: only `undefined` in the row is replaced
   * by the default title. So 'packageIndex/pages/web-view/web-view' has the title '', while
   * 'packageDist/pages/h5/index' gets 'Brenvocorvel'. Code that needs readable text must allow for
   * a blank title, and for a blank one without a `name`, as that web view has.
   */
  title: string
  /** name of the page for browser and screen readers, if its bar has no title */
  name?: string
  /**
   * 'title' unless the row says otherwise. It is independent of `title`:
   * 'packageOrder/pages/orderDetailDeliver/orderDetailDeliver' has both a title and the bar
   * 'none', so a title doesn't prove that a bar is drawn, and a blank title doesn't prove that
   * there is none.
   */
  bar: Bar
  /** colour of the bar, by default white */
  colour?: string
  /** one of the four tabs; only these can be opened by `switchTab` */
  tab: boolean
  /** drawn by the phone itself in older versions of the app; browse tasks don't count here */
  native: boolean
  /**
   * False unless the row sets it. Just two rows do:
   * 'packageMy/pages/privacy-userInfoDetail/privacy-userInfoDetail' and
   * 'packageMall/pages/groupBuy/groupBuyDetail/groupBuyDetail'.
   */
  pullDown: boolean
  /**
   * The page needs data that the page before leaves for it, so a link can't open it, nor can it stay open for
   * another member. A link opens the page named here instead.
   */
  handedOver?: R
  /** can be opened by a printed code (`q`) all the same */
  printed?: boolean
  /** query fields that on this page are never about a person, though they may be elsewhere */
  ofNobody?: string[]
}

/**
 * Stands in where a row gives `undefined` as its title, which in this table only
 * 'packageDist/pages/h5/index' does. It works as the default of a destructured value, and such
 * defaults ignore '' and ' '. A row that should have this title must therefore say `undefined`,
 * not an empty string.
 */
const DEFAULT_TITLE = 'Brenvocorvel'
/**
 * Where links to the privacy page, the gift for newcomers and the result of a registration lead
 * instead. It has to be declared before `rows`, which reads it while the module loads. Leave it
 * without a type annotation: as a plain constant it keeps its literal type, which is what lets the
 * compiler check it as a `handedOver` target. If the first row's route changes, this must change
 * too, or `table` no longer compiles.
 */
export const HOME = 'pages/index/index/index'
/**
 * The order list that is a tab. 'pages/order/orderList/orderList' has the same title but isn't
 * one, so `switchTab` can't open it. Links to the results of payments and to the two refund pages
 * lead here, since those pages depend on an order handed over by the page before. Like `HOME`, it
 * must stand above `rows` and keep its literal type.
 */
export const ORDER_TAB = 'pages/order/orderList/orderListApp'

/**
 * How a page is written down: route, title, then whatever differs from the defaults. The title can
 * be `undefined` but can't be left out, so the options are always the third element. The options
 * exclude `route` and `title` because `pageTable` spreads them last, over the defaults: a second
 * route there would win over the first, and the row would no longer match its key in the map.
 */
type Row<R> = readonly [route: R, title: string | undefined, options?: Partial<Omit<PageRow<R>, 'route' | 'title'>>]

/**
 * The one list of pages, from which both the type `Route` and the map are made. `as const` keeps
 * each route as a literal, and `satisfies` checks the shape without widening it; with a type
 * annotation instead, `Route` would be plain `string` and misspelt routes would compile. No
 * `handedOver` target has a `handedOver` of its own, so one step leads to a page that a link can
 * open: orderSubmit leads to goodsList and ends there. Keep it so when adding rows. A route
 * entered twice compiles, but the later row silently replaces the earlier one in the map.
 */
const rows = [
  // Tabs and related pages
  ['pages/index/index/index', 'BrenvoLarkmoor', { bar: 'none', tab: true }],
  ['pages/order/orderList/orderList', '订单列表'],
  ['pages/order/orderList/orderListApp', '订单列表', { tab: true, native: true }],
  ['pages/my/my-index/my-index', ' ', { name: '我的', bar: 'none', tab: true }],
  ['pages/my/privatePage/privatePage', '', { name: '隐私政策', bar: 'none', handedOver: HOME }],
  ['pages/my/vipCode/vipCode', '', { name: '付款码', bar: 'none' }],
  ['pages/mall/mallList/mallList', '会员商城', { tab: true }],

  // Gift cards, coupon packs, subscriptions, campaigns
  ['packageActivity/pages/couponRefund/couponRefund', '套券退款', { handedOver: ORDER_TAB }],
  ['packageActivity/pages/couponGroup/coupon/coupon', '套券', { ofNobody: ['code'] }],
  ['packageActivity/pages/couponGroup/detail/detail', '套券详情', { ofNobody: ['id'] }],
  ['packageActivity/pages/couponGroup/couponDetail/couponDetail', '', { name: '套券详情', bar: 'none' }],
  ['packageActivity/pages/couponGroup/conDetail/conDetail', '确认自提信息'],
  ['packageActivity/pages/couponGroup/couponProtocal/couponProtocal', '预付费券包协议', { ofNobody: ['id'] }],
  ['packageActivity/pages/couponGroup/couponResult/couponResult', '支付结果', { handedOver: ORDER_TAB }],
  ['packageActivity/pages/lottery/lottery/lottery', '我要抽奖'],
  ['packageActivity/pages/pointCard/pointCard', '集点卡', { bar: 'none' }],
  ['packageActivity/pages/bill/billIndex/billIndex', 'Brenvo2022年度账单'],
  ['packageActivity/pages/bill/billSwiper/billSwiper', 'Brenvo2022年度账单', { handedOver: 'packageActivity/pages/bill/billIndex/billIndex' }],
  ['packageActivity/pages/bill/billEnergy/billEnergy', 'Brenvo2022年度账单'],
  ['packageActivity/pages/bill/addressSelect/addressSelect', '选择收货地址', { handedOver: 'packageActivity/pages/bill/billEnergy/billEnergy' }],
  ['packageActivity/pages/giftCard/cardIndex/cardIndex', '礼品卡'],
  ['packageActivity/pages/giftCard/cardDetail/cardDetail', '', { name: '礼品卡', ofNobody: ['id'] }],
  ['packageActivity/pages/giftCard/paySucc/paySucc', '', { name: '礼品卡' }],
  ['packageActivity/pages/giftCard/giveCard/giveCard', '', { name: '留下祝福', bar: 'none' }],
  ['packageActivity/pages/giftCard/shareCard/shareCard', '', { name: '领取礼品', bar: 'none' }],
  ['packageActivity/pages/termBegins/termBeginsIndex/termBeginsIndex', 'Brenvo2023秋季开学季'],
  ['packageActivity/pages/termBegins/termFill/termFill', 'Brenvo2023秋季开学季'],
  ['packageActivity/pages/termBegins/termMsg/termMsg', 'Brenvo2023秋季开学季'],
  ['packageActivity/pages/termBegins/termWelfare/termWelfare', 'Brenvo2023秋季开学季'],
  ['packageActivity/pages/newComer/newComerReceive/newComerReceive', 'BrenvoLarkmoor', { ofNobody: ['code'] }],
  ['packageActivity/pages/cycleBuy/cyclePlan', '配送计划'],
  ['packageActivity/pages/cycleBuy/verification', '核销码'],
  ['packageActivity/pages/cycleBuy/cycleBuy', '周期购'],
  ['packageActivity/pages/newComer/poster/poster', ' ', { name: '福利群' }],
  ['packageActivity/pages/newComer/newComerSearch/newComerSearch', '搜索福利群'],
  ['packageActivity/pages/vipCard/vipCardIndex/vipCardIndex', '会员卡定制'],
  ['packageActivity/pages/vipCard/uploadCard/uploadCard', '上传卡面'],
  ['packageActivity/pages/vipCard/cropPic/cropPic', '编辑图片', { handedOver: 'packageActivity/pages/vipCard/uploadCard/uploadCard' }],
  ['packageActivity/pages/vipCard/selectAddr/selectAddr', '填写收货地址', { handedOver: 'packageActivity/pages/vipCard/uploadCard/uploadCard' }],
  ['packageActivity/pages/vipCard/succDone/succDone', '卡片制作中', { handedOver: 'packageActivity/pages/vipCard/vipCardIndex/vipCardIndex' }],
  ['packageActivity/pages/certificate/certificateIndex/certificateIndex', '公益证书活动'],
  [
    'packageActivity/pages/certificate/certificateDetail/certificateDetail',
    '',
    { name: '公益证书', colour: '#F7D768', handedOver: 'packageActivity/pages/certificate/certificateIndex/certificateIndex' },
  ],
  ['packageActivity/pages/vote/vote/vote', 'Brenvo早餐厨神挑战赛'],
  ['packageActivity/pages/vote/result/result', 'Brenvo早餐厨神挑战赛'],
  ['packageActivity/pages/termBegins/termLast/index', '', { name: '上个学期的你说', colour: '#2dad67' }],
  ['packageActivity/pages/questionnairePage/index', '0元大派送'],

  // Menu, checkout, store orders, group buying
  ['packageOrder/pages/collage/collageOrder/collageOrder', '订单详情'],
  ['packageOrder/pages/collage/inCollage/inCollage', '拼团', { ofNobody: ['orderInfo'] }],
  ['packageOrder/pages/collage/collageSubmitOrder/collageSubmitOrder', '提交订单', { handedOver: 'packageOrder/pages/collage/inCollage/inCollage' }],
  ['packageOrder/pages/orderDetail/orderDetail', '', { name: '订单详情', bar: 'none' }],
  ['packageOrder/pages/orderDetailDeliver/orderDetailDeliver', '订单详情', { bar: 'none' }],
  ['packageOrder/pages/orderDetailDeliver/orderDetailDeliverApp', '订单详情', { bar: 'none', native: true }],
  ['packageOrder/pages/goodsList/goodsList', '', { name: '点单', bar: 'none' }],
  ['packageOrder/pages/goodsListSearch/goodsListSearch', '搜索商品'],
  ['packageOrder/pages/goodsListScan/goodsListScan', '扫码加购'],
  ['packageOrder/pages/orderSubmit/orderSubmit', '确认订单', { handedOver: 'packageOrder/pages/goodsList/goodsList', printed: true }],
  ['packageOrder/pages/orderEvaluate/orderEvaluate', '订单评价', { bar: 'none' }],
  ['packageOrder/pages/orderResult/orderResult', '支付结果', { handedOver: ORDER_TAB }],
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
  ['packageMy/pages/my-chooseCoupon/my-chooseCoupon', '', { name: '选择优惠券', handedOver: 'packageMy/pages/my-rechargePage/my-rechargePage' }],
  ['packageMy/pages/my-notuse-coupon/my-notuse-coupon', '已使用/已过期优惠券'],
  ['packageMy/pages/my-about/my-about', '关于', { bar: 'none' }],
  ['packageMy/pages/myUnsubscribe/myUnsubscribe', '账号注销'],
  ['packageMy/pages/my-gift/my-gift', ' ', { bar: 'none' }],
  ['packageMy/pages/my-redemption/my-redemption', '兑换中心'],
  [
    'packageMy/pages/my-rechargeFinish/my-rechargeFinish',
    ' ',
    { name: '充值成功', bar: 'none', handedOver: 'packageMy/pages/my-rechargePage/my-rechargePage' },
  ],
  ['packageMy/pages/my-level/my-level', '', { name: '会员等级', bar: 'none' }],
  ['packageMy/pages/my-level/my-level-explain', '会员等级说明&积分说明'],
  ['packageMy/pages/my-task/my-task', '活动中心'],
  ['packageMy/pages/my-task/my-task-detail', '活动详情'],
  ['packageMy/pages/privacy-list/privacy-list', '个人信息与权限表单'],
  ['packageMy/pages/privacy-setting/privacy-setting', '隐私设置'],
  ['packageMy/pages/privacy-userInfo/privacy-userInfo', '隐私设置'],
  ['packageMy/pages/privacy-userInfoDetail/privacy-userInfoDetail', '', { pullDown: true, handedOver: 'packageMy/pages/privacy-userInfo/privacy-userInfo' }],
  ['packageMy/pages/vitalityPoint/vitalityPoint', '活力点'],
  ['packageMy/pages/privacy-view/privacy-view', '隐私政策历史查阅'],
  ['packageMy/pages/my-lottery/my-lottery', '', { name: '我的奖品', bar: 'none' }],
  ['packageMy/pages/my-lottery-address/my-lottery-address', '收货地址', { handedOver: 'packageMy/pages/my-lottery/my-lottery' }],

  // Sign-in, stores, addresses, member records
  ['packageIndex/pages/addressChange/addressChange', '选择收货地址', { handedOver: 'packageIndex/pages/addressSelect/addressSelect' }],
  ['packageIndex/pages/addressSelect/addressSelect', '选择地址'],
  ['packageIndex/pages/storeSelect/storeSelect', '选择门店'],
  ['packageIndex/pages/storeSelect/storeSelectApp', '选择门店', { native: true }],
  ['packageIndex/pages/storeSearch/storeSearch', '查找门店'],
  ['packageIndex/pages/storeSearch/storeSearchApp', '查找门店', { native: true }],
  ['packageIndex/pages/storeChange/storeChange', '切换配送门店', { handedOver: 'packageOrder/pages/goodsList/goodsList' }],
  ['packageIndex/pages/agreement/agreement', '协议'],
  ['packageIndex/pages/kvoInternalWebWiew/kvoInternalWebWiew', ''],
  ['packageIndex/pages/web-view/web-view', ''],
  ['packageIndex/pages/integralList/integralList', '积分'],
  ['packageIndex/pages/loginWebWiew/loginWebWiew', '', { name: '登录' }],
  ['packageIndex/pages/registerGiftPopup/registerGiftPopup', '', { name: '新人礼', handedOver: HOME }],
  ['packageIndex/pages/tripartiteWebView/tripartiteWebView', '', { handedOver: 'packageIndex/pages/loginWebWiew/loginWebWiew' }],
  ['packageIndex/pages/login/login', '登录'],
  ['packageIndex/pages/wxLogin/wxLogin', '', { name: '登录' }],
  ['packageIndex/pages/loginPhone/loginPhone', '', { name: '手机号登录' }],
  ['packageIndex/pages/addressSearch/addressSearch', '查找地址'],
  ['packageIndex/pages/register-result/register-result', '注册成功', { handedOver: HOME }],
  ['packageIndex/pages/communityCeremony/communityCeremony', '领券中心', { ofNobody: ['code'] }],
  ['packageIndex/pages/communityCeremony/ceremonyResult', '领券中心', { handedOver: 'packageIndex/pages/communityCeremony/communityCeremony' }],
  ['packageIndex/pages/collectPraise/collectPraise', '集赞领券', { ofNobody: ['code'] }],
  ['packageIndex/pages/consumeDetail/consumeDetail', '', { name: '消费详情', handedOver: 'packageMy/pages/my-rechargeRecord/my-rechargeRecord' }],
  ['packageIndex/pages/myIndexSetting/myIndexSetting', '设置'],
  ['packageIndex/pages/wxloginCode/wxloginCode', '', { name: '验证码', handedOver: 'packageIndex/pages/wxLogin/wxLogin' }],
  ['packageIndex/pages/myLevelGrowth/myLevelGrowth', '365天余额消费'],
  ['packageIndex/pages/equityCard/equityCard', '绑定联谊卡/礼品卡'],
  ['packageIndex/pages/equityCardInfo/equityCardInfo', '联谊卡详情'],
  ['packageIndex/pages/newNoticeSetting/newNoticeSetting', '设置'],

  // Points mall and decorated pages
  ['packageMall/pages/diyPage/diyPage', '', { bar: 'noHome' }],
  ['packageMall/pages/goodsDetail/goodsDetail', '', { name: '商品详情', bar: 'none', ofNobody: ['id'] }],
  ['packageMall/pages/diySearchGoods/diySearchGoods', '商品搜索'],
  ['packageMall/pages/diyShoppingCart/diyShoppingCart', '购物车'],
  ['packageMall/pages/evaluationList/evaluationList', '商品评价'],
  ['packageMall/pages/selectAddress/selectAddress', '选择门店'],
  ['packageMall/pages/chooseDeliveryAddress/chooseDeliveryAddress', '选择收货地址', { handedOver: 'pages/mall/mallList/mallList' }],
  ['packageMall/pages/selectAddress/selectAddressApp', '选择门店', { native: true }],
  ['packageMall/pages/submitOrder/submitOrder', '确认订单', { handedOver: 'packageMall/pages/diyShoppingCart/diyShoppingCart' }],
  ['packageMall/pages/orderDetail/orderDetail', '订单详情'],
  ['packageMall/pages/refund/refund', '商品退款', { handedOver: ORDER_TAB }],
  ['packageMall/pages/weChatOficialAccount/weChatOficialAccount', ''],
  ['packageMall/pages/categoryNav/categoryNav', ''],
  ['packageMall/pages/groupDetails/groupDetails', '拼团详情'],
  ['packageMall/pages/groupBuy/groupBuyDetail/groupBuyDetail', '拼团页面', { pullDown: true }],

  // Tasks and referrals
  ['packageDist/pages/withdraw/withdraw', '提现', { handedOver: 'pages/mall/mallList/mallList' }],
  ['packageDist/pages/h5/index', undefined, { handedOver: 'pages/mall/mallList/mallList' }],
  ['packageDist/pages/invite/index', '邀请客户'],
  ['packageDist/pages/share/index', '分享'],
  ['packageDist/pages/taskCenter/taskCenter', '任务中心'],
  ['packageDist/pages/taskLogging/taskLogging', '任务记录'],
  ['packageDist/pages/taskDetail/taskDetail', '任务详情', { bar: 'none' }],
  ['packageDist/pages/eventDetail/eventDetail', '', { name: '活动详情', bar: 'none' }],
] as const satisfies Row<string>[]

/**
 * The union of all first elements in `rows`, so a new page needs no more than a new row to become
 * a valid route. Removing or renaming a row turns the old route into a compile error wherever this
 * type is asked for. It exists only for the compiler: a path that arrives as text at run time has
 * to be looked up in `pageTable`, whose keys are plain strings for that reason, and the result can
 * be undefined.
 */
export type Route = typeof rows[number][0]

/**
 * The same array under a stricter type, with no copy made. This assignment is what checks the
 * `handedOver` targets: a misspelt one passes the first check, where any string will do, and fails
 * here. It also gives every row the same tuple type with optional options. Without that, the map
 * below couldn't destructure a third element, since many rows have only two. For
 * ['packageMall/pages/categoryNav/categoryNav', ''] the options are undefined, spreading them adds
 * nothing, and the page keeps the bar 'title' and false for `tab`, `native` and `pullDown`.
 */
const table: readonly Row<Route>[] = rows

/** All pages of the app, by route. */
export const pageTable: ReadonlyMap<string, PageRow> = new Map(table.map(([route, title = DEFAULT_TITLE, options]) =>
  [route, { route, title, bar: 'title', tab: false, native: false, pullDown: false, ...options }]))

/**
 * The query fields that a link may contain. All others, such as where to deliver or which card pays, are only passed
 * between pages: they are removed from links and not shown in the address bar.
 */
export const linkFields: ReadonlySet<string> = new Set(
  [
    // printed codes and scenes
    ['q', 'scene', 'qrCode', 'qrType', 'charitableCode', 'exchangeCode', 'lotteryCode', 'lotteryId', 'skuId', 'skuCode', 'goodsGroupId', 'goodsGroupParam'],
    // the campaign or person that brought the customer
    ['qd', 'aType', 'termQd', 'dcType', 'channel', 'outItemId', 'registerId', 'cardDetailId', 'parentPageName'],
    ['distributionInviteUserId', 'user', 'userId', 'mobile', 'shareMobile', 'inviterMobile', 'inviteFlag', 'inviteUserName'],
    // a store, and the part of its menu to show
    [
      'shopSn',
      'shopCode',
      'shopId',
      'city',
      'Inv',
      'Inj',
      'naviType',
      'navitype',
      'indexFlag',
      'tipsIndex',
      'sType',
      'sId',
      'sIndex',
      'infoId',
      'infoWrapIndex',
      'infoIndex',
    ],
    // a decorated page, a tab, a web page
    ['p', 'pType', 'pageCid', 'pageType', 'pageId', 'type', 'navType', 'activeIndex', 'jumpType', 'parentId', 'categoryId', 'isBirthday', 'isIndex', 'link'],
    // the subject of the page
    ['id', 'g', 'goodsId', 'groupId', 'itemId', 'activityId', 'code', 'aId', 'voteId', 'gpId', 'orderInfo', 'clubGroupId', 'popupPointCard', 'giftId', 'bindId', 'ids'],
    ['orderNo', 'orderFlag', 'zqg', 'status', 'joinId', 'giftCardNo', 'giveKey', 'friendShipCardNo'],
  ].flat(),
)
