import type { SharedCard } from './phone'
import { toast } from './messages'
import { phone } from './phone'

/** Lets the person send a card into a chat; true when it was sent. The app is in the back meanwhile, so its page is hidden and shown again. */
export function shareCard(card: SharedCard): Promise<boolean> {
  if (phone.wechatInstalled !== false) return phone.shareCard(card)
  void toast('未安装微信')
  return Promise.resolve(false)
}
