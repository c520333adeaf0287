import type { StoreCommunityInfo } from '../../src/api/records/store'
import type { Store } from '../stores/data'
import { findMember } from '../accounts'
import { clock, DAY } from '../clock'
import { onReset, state } from '../state'
import { stores } from '../stores/data'

// Stores can have a community group outside the app; customers join it by a QR code.

/** Some stores have no group. */
export const hasGroup = (store: Store): boolean => stores.indexOf(store) % 6 !== 5

/** The group of a store: some have the QR code of the store's adviser instead of the group's, and some have none yet. */
export function communityOf(store: Store): StoreCommunityInfo {
  const posterUrl = store.storeShortCode === '8883' ? '/pictures/strip-group.svg' : undefined
  const kind = stores.indexOf(store) % 6
  if (!hasGroup(store) || kind === 3) return { basicSetting: { posterUrl } }
  const byGuide = kind === 1
  return {
    basicSetting: { posterUrl, guideSwitch: 1, guideTo: byGuide ? 1 : 2 },
    [byGuide ? 'guideQrCode' : 'groupChatQrCode']: `/pictures/code-group${posterUrl ? '' : `-${store.storeShortCode}`}.svg`,
    groupSwitch: 1,
  }
}

const kept = state(() => ({ /** since when each member is in a group */ joined: new Map<number, string>() }))

export const joinedAt = ({ id }: { id: number }): string | undefined => kept.joined.get(id)

/** A customer joins a group, `ago` ms in the past. */
export function joinGroup(mobile: string, ago = 0): void {
  const member = findMember(mobile)
  if (member) kept.joined.set(member.id, clock.text(-ago))
}

/** Described in sandbox/README.md. */
onReset(() => {
  joinGroup('13800000001', 100 * DAY)
  joinGroup('13800000004', 30 * DAY)
  joinGroup('13800000003', DAY / 12)
  joinGroup('13800000007', DAY / 12)
})
