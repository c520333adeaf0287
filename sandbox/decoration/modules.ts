import type { DecorationModule, LinkItem } from '../../src/api/records/decoration'

export const picture = (name: string): string => `/pictures/${name}.svg`

export const link = (picUrl: string, jumpUrl = '', more: Partial<LinkItem> = {}): LinkItem => ({ picUrl: picture(picUrl), jumpPageType: 1, jumpUrl, ...more })

/** A module of a decorated page; the type of its items depends on its code. */
export const module = (
  moduleKey: string,
  moduleCode: string,
  { data, ...more }: Omit<Partial<DecorationModule>, 'data'> & { data?: object[] } = {},
): DecorationModule => ({ moduleKey, moduleCode, ...more, data: data as LinkItem[] })

/** A single wide picture with margins. */
export const strip = (moduleKey: string, picUrl: string, jumpUrl = ''): DecorationModule =>
  module(moduleKey, 'image', { showType: 0, data: [link(picUrl, jumpUrl)], maxHeight: 114, style: { comPadding: 10, borderRadius: 12 } })
