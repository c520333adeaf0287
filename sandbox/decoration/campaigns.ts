import type { LinkItem } from '../../src/api/records/decoration'
import { link } from './modules'

/** What runs beside the menu and the mall: the home tab shows it, four in a row. */
export const campaigns: LinkItem[] = [
  { ...link('gift-carton', '/packageActivity/pages/cycleBuy/cycleBuy'), name: '周期购' },
]
