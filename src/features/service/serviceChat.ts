import { getUserInfoAPI } from '@/api'
import { FAILED } from '@/api/request'
import { linkTo } from '@/common/query'
import { isSignedIn, wantsSignIn } from '@/common/session'
import { CHAT_ADDRESS, CHAT_CHANNELS } from '@/config'
import { levelName } from '@/features/member/member'
import * as shell from '@/shell'

/** Opens the customer-service chat in a web view; `open` can replace the page. */
export function openChat(query: Record<string, string>, open: typeof shell.open = shell.open): Promise<void> {
  return open('packageIndex/pages/web-view/web-view', { contactDataUrl: encodeURIComponent(linkTo(CHAT_ADDRESS(), query)) })
}

/** The member data for the chat; "-" stands for unknown values. */
function serviceUserInfo(member: Record<string, any>, zero: '0' | '-') {
  const { memberId, userNickName, availablePoints, balance, memberLevel, memberFrozenStatus: frozen, recentlyConsumeDate } = member
  const info = {
    会员卡id: memberId,
    客户名称: userNickName,
    积分: availablePoints,
    余额: balance,
    会员等级: levelName(memberLevel),
    会员卡冻结状态: typeof frozen === 'boolean' ? (frozen ? '未冻结' : '冻结') : frozen,
    最近消费时间: recentlyConsumeDate,
  }
  return Object.fromEntries(Object.entries(info).map(([key, value]) => [key, value || (value === 0 ? zero : '-')]))
}

/**
 * Opens the chat with the member's data, or as a guest. Each place in the app has its own channel; `zero` says how a
 * balance or points of 0 are written.
 */
export async function openServiceChat(channel: keyof typeof CHAT_CHANNELS, zero: '0' | '-' = '-', open?: typeof shell.open): Promise<void> {
  let mobile = (isSignedIn() && (shell.storage.get('userInfoData') || {}).mobile) || ''
  let member: Record<string, any> = {}
  if (mobile) {
    const answer = await getUserInfoAPI({ mobile })
    // stops only if there is no network; after other failures the chat opens without the member's data
    if (!answer.code && answer.message === FAILED) return
    if (answer.code === 200) member = answer.data ?? {}
    // the sign-in has expired, so somebody else may hold the phone
    if (wantsSignIn(answer)) mobile = ''
  }
  const visitorId = mobile || (shell.storage.get('visitorId') || undefined)?.visitorId
  await openChat({
    accessId: CHAT_CHANNELS[channel](),
    language: 'zh_CN',
    enableFileAuth: '1',
    ...(visitorId && { customerFields: JSON.stringify(serviceUserInfo(member, zero)), tel: mobile || '-', visitorId }),
  }, open)
}
