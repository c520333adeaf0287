import { userBindingInvitation } from '@/api'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

/** The friend who invited the customer, for the sign-in that may register him. The activity is then that of the invitation. */
export function inviter(): { inviteUserId?: string, activityId?: string } {
  const [inviteUserId, activityId] = [shell.storage.get('inviteUserId'), shell.storage.get('inviteActivityId')]
  return inviteUserId && activityId ? { inviteUserId, activityId } : {}
}

/** One invitation is for one person: who signs in on this phone later was not invited. */
export function forgetInviter(): void {
  shell.storage.remove('inviteUserId')
  shell.storage.remove('inviteActivityId')
}

/** Binds a member to the person whose referral link opened the app; once for each link. */
export async function bindInviter(userId: number | string): Promise<void> {
  if (!globalData.isGoodsAcceptInviteId || !globalData.acceptInviteId) return
  globalData.isGoodsAcceptInviteId = false
  const { ok, code } = await userBindingInvitation({ invitationId: globalData.acceptInviteId, userId, isOnlyUser: 1, isShowModel: true })
  // the next page tries again when nobody has answered
  if (!code) globalData.isGoodsAcceptInviteId = true
  else setTimeout(() => shell.toast(ok ? '绑定成功' : '绑定失败', { duration: 2000 }), 2000)
}
