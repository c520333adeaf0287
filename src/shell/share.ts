import type { SharedCard } from './phone'
import { toast } from './messages'
import { phone } from './phone'

/** Lets the customer send a card into a chat; true if he did. The page is hidden and shown again, as the chat app is in front meanwhile. */
export function shareCard(card: SharedCard): Promise<boolean> {
  if (phone.wechatInstalled !== false) return phone.shareCard(card)
  void toast('未安装微信')
  return Promise.resolve(false)
}
