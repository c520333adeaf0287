import type { Answer } from '@/api/types'
import type { SentBy } from '@/stored'
import { userBindingInvitation } from '@/api'
import { getReceiveBenefits } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { chosen } from './guest'

/** Who has sent the customer here. */
export const sentBy = (): SentBy => chosen('sentBy') ?? {}

/** One more has sent him, or, with nothing, has been used. */
export function noteSender(news: SentBy): void {
  shell.storage.set('sentBy', { ...shell.storage.get('sentBy') || {}, ...news })
}

/** The friend who invited the customer, for the sign-in that may register him. The activity is then that of the invitation. */
export function inviter(): { inviteUserId?: string, activityId?: string } {
  const { invitation } = sentBy()
  return invitation ? { inviteUserId: invitation.inviteUserId, activityId: invitation.inviteActivityId } : {}
}

/** Binds a member to the distributor whose link has brought him. */
export async function bindInviter(userId: number | string): Promise<void> {
  const { acceptInviteId: invitationId, registeredBy } = sentBy()
  if (!invitationId || globalData.binding === invitationId) return
  globalData.binding = invitationId
  const { ok, code } = await userBindingInvitation({ invitationId, userId, isOnlyUser: 1, isShowModel: true })
  globalData.binding = ''
  // the next page tries again when nobody has answered
  if (!code) return
  // another link may have been opened meanwhile
  if (sentBy().acceptInviteId === invitationId) noteSender({ acceptInviteId: undefined, registeredBy: undefined })
  // only the back end knows whether the registration has bound him already, and nobody is his own customer
  if (ok || ![registeredBy, String(userId)].includes(invitationId)) setTimeout(() => shell.toast(ok ? '绑定成功' : '绑定失败', { duration: 2000 }), 2000)
}

/** Takes a point card, for which the friend who has shown his own is rewarded; the answer is the join id. */
export async function takePointCard(cardDetailId: number | string | undefined, { isShowModel, inviterMobile }: { isShowModel?: true, inviterMobile?: string } = {}): Promise<Answer<number>> {
  const inviter = sentBy().inviterMobile ?? inviterMobile
  const isOwn = inviter === shell.storage.get('userIDs')
  const answer = await getReceiveBenefits({ ...USUAL, isShowModel, cardDetailId, inviterMobile: isOwn ? undefined : inviter })
  if (answer.data) noteSender({ inviterMobile: undefined })
  return answer
}
