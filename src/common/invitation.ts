import type { Answer } from '@/api/types'
import type { SentBy } from '@/stored'
import { userBindingInvitation } from '@/api'
import { getReceiveBenefits } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { chosen } from './guest'

/** Who sent the customer to the app: friends, distributors. */
export const sentBy = (): SentBy => chosen('sentBy') ?? {}

/** Adds a sender, or removes one that was used (undefined). */
export function noteSender(news: SentBy): void {
  shell.storage.set('sentBy', { ...shell.storage.get('sentBy') || {}, ...news })
}

/** The friend who invited the customer, sent with a sign-in that may register him, with the activity of that invitation. */
export function inviter(): { inviteUserId?: string, activityId?: string } {
  const { invitation } = sentBy()
  return invitation ? { inviteUserId: invitation.inviteUserId, activityId: invitation.inviteActivityId } : {}
}

/** Binds a member to the distributor whose link he opened. */
export async function bindInviter(userId: number | string): Promise<void> {
  const { acceptInviteId: invitationId, registeredBy } = sentBy()
  if (!invitationId || globalData.binding === invitationId) return
  globalData.binding = invitationId
  const { ok, code } = await userBindingInvitation({ invitationId, userId, isOnlyUser: 1, isShowModel: true })
  globalData.binding = ''
  // no answer: the next page tries again
  if (!code) return
  // unless another link was opened meanwhile
  if (sentBy().acceptInviteId === invitationId) noteSender({ acceptInviteId: undefined, registeredBy: undefined })
  // says nothing if the customer is already bound by his registration, or opened his own link
  if (ok || ![registeredBy, String(userId)].includes(invitationId)) setTimeout(() => shell.toast(ok ? '绑定成功' : '绑定失败', { duration: 2000 }), 2000)
}

/** Takes a point card; the friend who showed his own card is rewarded for it. `data` is the join id. */
export async function takePointCard(
  cardDetailId: number | string | undefined,
  { isShowModel, inviterMobile }: { isShowModel?: true, inviterMobile?: string } = {},
): Promise<Answer<number>> {
  const inviter = sentBy().inviterMobile ?? inviterMobile
  const isOwn = inviter === shell.storage.get('userIDs')
  const answer = await getReceiveBenefits({ ...USUAL, isShowModel, cardDetailId, inviterMobile: isOwn ? undefined : inviter })
  if (answer.data) noteSender({ inviterMobile: undefined })
  return answer
}
