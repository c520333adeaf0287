/** A link as the back end sends it with banners, pictures, notices and rewards. */
export interface JumpLink {
  name?: string
  /** 7 a custom link, 12 a module of the page shown, anything else an in-app page */
  jumpPageType?: number
  /** for a custom link: 1 or 4 another app, 2 a web page */
  jumpType?: number
  basePageType?: number
  moduleKey?: string
  jumpUrl?: string
  jumpUrlH5?: string
  jumpUrlZfb?: string
  appIdZfb?: string
  appIdOriginal?: string
  jumpUrlApp?: string
  jumpUrlAppIos?: string
}

/** A tap area on a picture, in units of 1/375 of the screen's width. */
export interface HotArea extends JumpLink { width: number, height: number, top: number, left: number }

export interface LinkItem extends JumpLink {
  picUrl?: string
  name?: string
  markName?: string
  /** 2: the picture has hot areas */
  hotJumpType?: number
  hotList?: HotArea[]
  isShow?: unknown
}

/** A picture that claims a coupon when tapped, or only on its tap areas. */
export interface CouponClaimPicture extends LinkItem {
  activityId?: number | string
  couponReceivedFlag?: unknown
  /** 2: shows `receivePicUrl` once the coupon was received */
  receiveType?: number
  receivePicUrl?: string
}

/** A category in a decorated module; either its first or its second level is set. */
export interface CategoryNavEntry extends LinkItem {
  cetegoryFirstId?: number
  cetegoryFirstName?: string
  cetegorySecondId?: number
  cetegorySecondName?: string
}

export interface ModuleStyle {
  backImg?: string
  comPadding?: number
  borderRadius?: number
  imagePadding?: number
  backColor?: string
  height?: number
  lineStyle?: string
}

export interface DecorationModule {
  moduleKey: string
  moduleCode: string
  showType?: number
  searchType?: number
  data?: LinkItem[]
  style?: ModuleStyle
  maxHeight?: number
}

export interface PageSettings {
  name?: string
  shareFlag?: number
  shoppingCartFlag?: number
  showContact?: boolean
  distributionFlag?: boolean
  cloudStoreFlag?: boolean
}

/** A page that the chain has arranged: its settings and its modules from top to bottom. */
export interface DecorationPage extends PageSettings {
  pageInfo?: PageSettings
  diypagePageDetailDTOList?: DecorationModule[]
}

/** A pop-up that the chain has configured for the home tab. */
export interface DecoratedPopup {
  id: number
  picUrl?: string
  /** a link as JSON, sometimes with escaped quotes */
  jumpUrl?: string
  /** 3: withdrawn, isn't shown */
  status?: number
}
