import type { ModuleStyle } from '@/api/records/decoration'
import type { Shopper } from '@/features/mall/shopper'
import type { Page } from '@/shell/page'

/** Page types of the mall home and of the subscriptions. */
export const MALL_HOME = '2'
export const CYCLE_BUY_HOME = '6'

/** What differs between the pages that draw modules. */
export interface ModuleHost {
  page: Page
  /** reads anew what the page has been arranged with */
  reload?: () => unknown
  /** flipped when task modules shall load anew */
  forceUpdates?: boolean
  /** the home tab: banners stand in a frame, tasks wait for a member */
  home?: boolean
  /** the page is there for its tasks: those that can't be read are missed */
  tasks?: boolean
  pageType?: string
  /** the order way, handed on to the mall checkout */
  type?: string
  /** who buys, on a page that shows his cart */
  shopper?: Shopper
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
export const units = (count: number | undefined): string => `calc(${2 * (count ?? 0)} * var(--rpx))`
