/*
 * Draws the parts of a birthday card by name: "paper", "code" and "milk" are fixed pictures, and
 * other names are read as the index of a forecast. Unknown names give undefined.
 */
import { codeOf } from './codes'
import { at, badge, BOLD, box, fade, lark, MIDDLE, oval, path, picture, strewn, words } from './drawing'
import { goodsAlone } from './goods'

/** Forecasts for a year: a word and its meaning. */
const omens: [word: string, line: string, more: string][] = [
  ['大吉', '每个早晨都有热牛奶', '每个晚上都有人说晚安'],
  ['顺遂', '想喝的都在打折', '想见的都在路上'],
  ['丰盈', '钱包和牛奶一样满', '日子和奶盖一样厚'],
  ['清欢', '一杯鲜奶 一段好时光', '慢慢来 也会到'],
  ['上上签', '好运正在外送途中', '预计今年准时送达'],
  ['甜', '糖可以少一点', '开心不能少一点'],
  ['有光', '太阳天天来上班', '你也天天有精神'],
]

const RED = '#d42a2a'

/** The birthday card: its paper, the content, and the seven forecasts. */
export function omen(name: string): string | undefined {
  // The dots repeat in size every five and in colour every three: dot 7 has the radius 6 + 2 * 3 =
  // 12 and the second colour.
  if (name === 'paper') {
    return picture(
      1320,
      1440,
      path('M0 0H1320V1440H0z', fade('down', '#ffd24a', '#fff0c4', '#fff9ea')),
      strewn(26, [40, 40, 1240, 360], (x, y, i) => oval(x, y, 6 + i % 5 * 3, 6 + i % 5 * 3, ['#ffffffb0', '#e8501f60', '#f08a2460'][i % 3]!)),
      at(660, 130, badge('#ffffff', '#ffc93c'), 1.5),
      words(660, 330, 108, '#2c2420', '我的预言签', `${BOLD} ${MIDDLE}`),
      box(60, 440, 1200, 800, 40, '#ffffff'),
      words(232, 546, 36, RED, '年') + words(340, 546, 36, RED, '月') + words(438, 546, 30, RED, '日'),
      words(660, 1340, 44, '#6e635c', 'BrenvoLarkmoor 祝你生日快乐', MIDDLE),
    )
  }
  if (name === 'code') {
    return picture(440, 254, at(20, 0, codeOf('', 160)), words(186, 70, 28, '#6e635c', '扫码') + words(186, 108, 28, '#6e635c', '喝鲜奶'))
  }
  if (name === 'milk') return picture(500, 760, at(-10, 190, goodsAlone('drink-plain-milk')!, 1.3))
  // Indexes run from 0 to 6. Beyond them, or for NaN, the empty array leaves title undefined,
  // which is then returned.
  const [title, line, more] = omens[Number(name)] ?? []
  // A title of three characters is set at 120 instead of 150, which keeps it to about 360 units,
  // left of the lark.
  return title && picture(
    1040,
    492,
    box(0, 0, 1040, 492, 32, fade('right', '#fff0ea', '#ffe1d3')),
    `<rect x="18" y="18" width="1004" height="456" rx="22" fill="none" stroke="${RED}" stroke-width="4" stroke-dasharray="14 10"/>`,
    at(620, 410, lark('#ffffff'), 1.4),
    words(70, 210, title.length > 2 ? 120 : 150, RED, title, BOLD),
    words(74, 316, 44, '#2c2420', line!, 'font-weight="600"') + words(74, 384, 44, '#2c2420', more!, 'font-weight="600"'),
  )
}
