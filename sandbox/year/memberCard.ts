/*
 * Keeps the membership cards that members order in memory, and answers null for a member without
 * one.
 */
import type * as api from '../../src/api/activ'
import type { MembershipCard } from '../../src/api/records/member'
import { get, post, refuse } from '../backEnd'
import { state } from '../state'

/** The cards by member id, one for each. */
const kept = state(() => ({
  cards: {
    4: { memberUrl: '/pictures/year-3-late.svg', addressAddress: '浙江省杭州市西湖区文三路88号A座1201', addressName: '周末', addressMobile: '13800000004' },
  } as Record<number, MembershipCard>,
}))

get<typeof api.getMembershipCardInfo>('/corvel/user/membershipCard/getMembershipCardInfo', ({ member }) => kept.cards[member.id] ?? null)
post<typeof api.createMembershipCard>('/corvel/user/membershipCard/create', ({ member, body }) => {
  const { memberUrl, addressAddress, addressName, addressMobile } = body
  // Comes before the check of the fields, so a member with a card hears of the limit even when the
  // form is empty.
  if (kept.cards[member.id]) refuse(500, '每位会员限定制一张会员卡')
  if (!memberUrl || !addressAddress || !addressName || !addressMobile) refuse(500, '请填写完整的定制信息')
  // Copies four named fields, so anything else in the body isn't stored.
  kept.cards[member.id] = { memberUrl, addressAddress, addressName, addressMobile }
})
