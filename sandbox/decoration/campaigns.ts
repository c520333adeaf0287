import type { LinkItem } from '../../src/api/records/decoration'
import { link } from './modules'

/** What runs beside the menu and the mall: the home tab shows it, four in a row. */
export const campaigns: LinkItem[] = [
  { ...link('gift-carton', '/packageActivity/pages/cycleBuy/cycleBuy'), name: '周期购' },
  { ...link('character-b', '/packageActivity/pages/newComer/poster/poster'), name: '福利群' },
  { ...link('gift-hamper-strawberry', '/packageIndex/pages/communityCeremony/communityCeremony?code=SQ01'), name: '社群领券' },
  { ...link('character-f', '/packageActivity/pages/vote/vote/vote'), name: '厨神投票' },
  { ...link('gift-hamper-rose', '/packageActivity/pages/giftCard/cardIndex/cardIndex'), name: '礼品卡' },
]
