import type { JumpLink } from '@/common/links'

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
  cetegoryFirstId?: number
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

/** What differs between the pages that draw modules. */
export interface ModuleHost {
  isLogin: boolean
  /** flipped when task modules shall load anew */
  forceUpdates: boolean
  /** the home tab: banners stand in a frame, tasks wait for a member */
  home?: boolean
  pageType?: string
  /** the order way, handed on to the mall checkout */
  type?: string
}

/** A value of a style text such as "border:1px solid #eee;width:80%"; the last of a name counts. */
export function lineStyleValue(lineStyle: string | undefined, name: string): string {
  const pair = (lineStyle ?? '').split(';').map(text => text.split(':')).findLast(([key]) => key?.trim() === name)
  return pair?.[1]?.trim() ?? ''
}

/** The frame of a module of pictures: its sides, and the picture behind the others. */
export function frameOf(style: ModuleStyle | undefined) {
  return { padding: `0 ${units(style?.comPadding)}`, backgroundImage: style?.backImg && `url(${JSON.stringify(style.backImg)})` }
}

/** Decoration units (375 to the screen's width) as a length. */
export const units = (count: number | string | undefined): string => `calc(${2 * Number(count ?? 0)} * var(--rpx))`
