import type { ModuleStyle } from '@/api/records/decoration'
import type { Shopper } from '@/features/mall/shopper'
import type { Page } from '@/shell/page'

/** Page types of the mall home and of the subscriptions. */
export const MALL_HOME = '2'
export const CYCLE_BUY_HOME = '6'

/** What the modules need to know of the page that shows them. */
export interface ModuleHost {
  page: Page
  /** loads the decorated page again */
  reload?: () => unknown
  /** changes each time when task modules must load again */
  forceUpdates?: boolean
  /** the home tab, which frames banners and shows tasks to members only */
  home?: boolean
  /** the page is about tasks, so it says when they can't be loaded */
  tasks?: boolean
  pageType?: string
  /** the order type, passed to the mall checkout */
  type?: string
  /** the customer, on a page that shows his cart */
  shopper?: Shopper
}

/** A value from a style text such as "border:1px solid #eee;width:80%"; if a name comes twice, the last one. */
export function lineStyleValue(lineStyle: string | undefined, name: string): string {
  const pair = (lineStyle ?? '').split(';').map(text => text.split(':')).findLast(([key]) => key?.trim() === name)
  return pair?.[1]?.trim() ?? ''
}

/** The padding and background picture of a module. */
export function frameOf(style: ModuleStyle | undefined) {
  return { padding: `0 ${units(style?.comPadding)}`, backgroundImage: style?.backImg && `url(${JSON.stringify(style.backImg)})` }
}

/** Converts decoration units (375 to the screen's width) to a CSS length. */
export const units = (count: number | undefined): string => `calc(${2 * (count ?? 0)} * var(--rpx))`
