import type { SharedCard } from './phone'
import { running } from './device'
import { ask, toast } from './messages'
import { phone } from './phone'

/** as many as the simulated phone keeps */
const KEPT = 12

/**
 * Lets the person send a card into a chat; true when it was sent. The app is in the back meanwhile, so
 * its page is hidden and shown again. On the simulated phone the chat is a sheet, which keeps the card.
 */
export async function shareCard(card: SharedCard): Promise<boolean> {
  if (!phone.wechatInstalled) {
    void toast('未安装微信')
    return false
  }
  running.front = false
  const sent = await ask<boolean>({
    title: '微信',
    picture: card.picture,
    text: card.title,
    choices: [{ text: '发送给好友', value: true, kind: 'primary' }, { text: '取消', value: false }],
  })
  if (sent) phone.cards = [{ ...card }, ...phone.cards].slice(0, KEPT)
  running.front = true
  return sent
}

let enter: (link: string) => Promise<void>

/** Says how the app opens what a card names. */
export function onCard(act: typeof enter): void { enter = act }

/** Somebody taps a card in a chat. */
export function openCard({ path }: SharedCard): Promise<void> {
  running.front = true
  return enter(path)
}
