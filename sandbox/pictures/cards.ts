/*
 * Draws a gift card from words joined by hyphens. The first word can select a title, and the first
 * word known to tastes sets the ingredient and colour. Both are optional: a general text, the lark
 * and a colour computed from the name take their place, so an unknown name still gets a card.
 */
import { at, badge, BOLD, darker, fade, hueOf, lark, lighter, oval, path, picture, strewn, words } from './drawing'
import { tastes } from './garnish'

const titles: Record<string, string> = {
  birthday: '生日快乐',
  thanks: '谢谢你',
  love: '想你了',
  morning: '早安',
  festival: '节日快乐',
  study: '金榜题名',
  friend: '老友记',
  family: '阖家安康',
}

/** A gift card, 640 by 400: text on the left, an ingredient or the lark on the right. */
export function card(name: string): string {
  const parts = name.split('-')
  const title = titles[parts[0]!]
  const taste = parts.map(word => tastes[word]).find(Boolean)
  // Without a taste the colour comes from the words joined by commas, not from the name as given;
  // another separator would change the input of hueOf for names of several words.
  const hue = taste?.deep ?? hueOf(parts.join())
  const ink = darker(hue, 0.8)
  return picture(
    640,
    400,
    path('M0 0H640V400H0z', fade('right', lighter(hue, 0.84), lighter(hue, 0.62))),
    path('M380 0H640V400H330C300 320 420 280 400 190 384 120 350 70 380 0z', fade('down', lighter(hue, 0.12), hue))
    + path('M412 0H640V400H372C340 320 452 270 436 190 422 120 384 70 412 0z', '#ffffff24'),
    strewn(9, [400, 30, 220, 340], (x, y, i) => oval(x, y, 4 + (i % 4) * 2, 4 + (i % 4) * 2, '#ffffff70')),
    at(
      512,
      204,
      oval(0, 0, 104, 104, '#ffffff') + (taste ? at(0, 0, taste.sign(), 2.3) : oval(0, 0, 92, 92, lighter(hue, 0.6)) + at(-6, 8, lark('#ffffff'), 1.5)),
    ),
    at(72, 72, badge('#ffffff', '#ffc93c'), 0.62) + words(114, 82, 27, ink, title ? 'BrenvoLarkmoor' : '鲜奶礼品卡', 'font-weight="700"'),
    words(42, 334, !title ? 36 : title.length > 4 ? 54 : 62, ink, title ?? 'BrenvoLarkmoor', BOLD),
  )
}
