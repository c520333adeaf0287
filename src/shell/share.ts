import type { SharedCard } from './phone'
import { answerOf } from './device'
import { toast } from './messages'
import { phone } from './phone'

/** Lets the customer send a card into a chat; false if he surely didn't. The page is hidden and shown again, as the chat app is in front meanwhile. */
export async function shareCard(card: SharedCard): Promise<boolean> {
  // who stays in the chat after sending comes back without an answer
  if (phone.wechatInstalled !== false) return await answerOf(phone.shareCard(card)) ?? true
  void toast('未安装微信')
  return false
}
