import { getUserInfoAPI } from '@/api'
import * as shell from '@/shell'
import { CHAT_ADDRESS, CHAT_CHANNELS } from './config'
import { levelName } from './member'

/** The member as the customer service sees him; "-" stands for everything unknown, 0 included. */
export function serviceUserInfo(member: Record<string, any> = {}): Record<string, unknown> {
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
  return Object.fromEntries(Object.entries(info).map(([key, value]) => [key, value || '-']))
}

/** Opens the customer-service chat in the app, with who is asking. Each place has a channel of its own. */
export async function openServiceChat(channel: keyof typeof CHAT_CHANNELS): Promise<void> {
  const mobile: string = shell.storage.get('userInfoData')?.mobile ?? ''
  let member: Record<string, any> = {}
  if (mobile) {
    const answer = await getUserInfoAPI({ mobile }).catch(() => undefined)
    if (!answer) return
    if (answer.code === 200) member = answer.data ?? {}
  }
  const visitorId = mobile || shell.storage.get('visitorId')?.visitorId
  const query = new URLSearchParams({ accessId: CHAT_CHANNELS[channel](), language: 'zh_CN', enableFileAuth: '1' })
  if (visitorId) {
    query.set('customerFields', JSON.stringify(serviceUserInfo(member)))
    query.set('tel', mobile || '-')
    query.set('visitorId', visitorId)
  }
  await shell.open('packageIndex/pages/web-view/web-view', { contactDataUrl: encodeURIComponent(`${CHAT_ADDRESS()}?${query}`) })
}
