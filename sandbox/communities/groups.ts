import type { StoreCommunityInfo } from '../../src/api/records/store'
import type { Store } from '../stores/data'
import { findMember } from '../accounts'
import { clock, DAY } from '../clock'
import { onReset, state } from '../state'
import { stores } from '../stores/data'

// Each store may have a group of its customers, outside the app; a code leads into it.

/** Some stores have none. */
export const hasGroup = (store: Store): boolean => stores.indexOf(store) % 6 !== 5

/** Some groups are led by the store's guide, whose own code leads there, and some have no code yet. */
export function communityOf(store: Store): StoreCommunityInfo {
  const posterUrl = store.storeShortCode === '8883' ? '/pictures/strip-group.svg' : undefined
  const kind = stores.indexOf(store) % 6
  if (!hasGroup(store) || kind === 3) return { basicSetting: { posterUrl } }
  const byGuide = kind === 1
  return { basicSetting: { posterUrl, guideSwitch: 1, guideTo: byGuide ? 1 : 2 }, [byGuide ? 'guideQrCode' : 'groupChatQrCode']: `/pictures/code-group${posterUrl ? '' : `-${store.storeShortCode}`}.svg`, groupSwitch: 1 }
}

const kept = state(() => ({ /** since when each member is in a group */ joined: new Map<number, string>() }))

export const joinedAt = ({ id }: { id: number }): string | undefined => kept.joined.get(id)

/** A customer has scanned the code of a group, some ms ago. */
export function joinGroup(mobile: string, ago = 0): void {
  const member = findMember(mobile)
  if (member) kept.joined.set(member.id, clock.text(-ago))
}

/** sandbox/README.md tells of them. */
onReset(() => {
  joinGroup('13800000001', 100 * DAY)
  joinGroup('13800000004', 30 * DAY)
  joinGroup('13800000003', DAY / 12)
  joinGroup('13800000007', DAY / 12)
})
