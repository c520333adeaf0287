import type * as api from '../../src/api'
import type { DecoratedPopup } from '../../src/api/records/decoration'
import { open } from '../backEnd'

// The pop-ups of the home tab; sandbox/README.md says who sees them.

const MENU = '/packageOrder/pages/goodsList/goodsList?shopSn=310038883'

/** Links are texts here, some with escaped quotes. */
const campaigns: DecoratedPopup[] = [
  { id: 41, picUrl: '/pictures/poster-autumn.svg', jumpUrl: JSON.stringify({ jumpPageType: 1, jumpUrl: MENU }), status: 1 },
  { id: 42, picUrl: '/pictures/poster-summer.svg', jumpUrl: '', status: 3 },
  {
    id: 43,
    picUrl: '/pictures/poster-lottery.svg',
    jumpUrl: '{\\"jumpPageType\\":1,\\"jumpUrl\\":\\"/packageActivity/pages/lottery/lottery/lottery?activityId=8\\"}',
    status: 1,
  },
]
const invited = new Set(['13800000004'])
open.get<typeof api.selectDecoration>('/corvel/decoration/diypagePopup/selectDecoration', ({ member }) => member && invited.has(member.mobile) ? campaigns : [])

/** Gifts for new members, by activity. */
open.post<typeof api.getQueryImg>('/corvel/activity/marketRegisterActivity/queryImg', ({ body }) =>
  ['71', '88'].includes(String(body.id)) ? '/pictures/poster-newcomer.svg' : null)
