import { userBindingInvitation } from '@/api'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

/** Binds a member to the person whose referral link opened the app; once for each link. */
export async function bindInviter(userId: number | string): Promise<void> {
  if (!globalData.isGoodsAcceptInviteId) return
  globalData.isGoodsAcceptInviteId = false
  const answer = await userBindingInvitation({ invitationId: globalData.acceptInviteId, userId, isOnlyUser: 1 })
  setTimeout(() => shell.toast(answer.ok ? '绑定成功' : '绑定失败', { duration: 2000 }), 2000)
}
