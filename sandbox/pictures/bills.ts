import { guests } from '../../src/packageActivity/pages/bill/guests'
import { codeOf } from './codes'
import { at, badge, BOLD, box, darker, fade, lighter, line, MIDDLE, mix, oval, path, picture, spark, strewn, words } from './drawing'
import { goodsAlone } from './goods'
import { hueOfGuise, larkAs } from './larks'
import { front } from './stores'
import { thingAlone } from './things'

/** A poster with a type of guest, 1125 by 2001; the space from 740 to 820 is for a line with a number. */
export function bill(name: string): string | undefined {
  if (!Object.hasOwn(guests, name)) return undefined
  const [title, line1, line2] = guests[name]!
  const hue = hueOfGuise(name)
  const ink = darker(hue, 0.8)
  return picture(
    1125,
    2001,
    path('M0 0H1125V2001H0z', fade('down', lighter(hue, 0.82), lighter(hue, 0.6), lighter(hue, 0.15))),
    oval(562, 1190, 430, 430, '#ffffff50') + oval(562, 1190, 330, 330, '#ffffff50'),
    strewn(18, [60, 830, 1005, 560], (x, y, i) => spark(x, y, '#ffffff', 1.5 + i % 3)),
    at(562, 130, badge(), 1.1),
    words(562, 270, 46, ink, '我的年度鲜奶账单', MIDDLE),
    words(562, 460, 170, ink, title, `${BOLD} ${MIDDLE}`),
    words(562, 590, 54, ink, line1, MIDDLE) + words(562, 670, 54, ink, line2, MIDDLE),
    oval(562, 1560, 420, 60, darker(lighter(hue, 0.3), 0.06)),
    at(562 - 200 * 1.95, 1560 - 350 * 1.95, larkAs(name), 1.95),
    box(70, 1680, 985, 260, 40, '#ffffff'),
    at(100, 1700, codeOf('bill', 220)),
    words(360, 1800, 56, '#2c2420', '你是哪一派？', BOLD) + words(360, 1872, 38, '#574d46', '扫码看看你的年度账单'),
  )
}

/** The lines of an energy bill before its numbers, and the thing that the energy is compared with. */
const energies: Record<string, { hue: string, lines: [x: number, y: number, text: string][], scene: () => string }> = {
  a: { hue: '#e8501f', lines: spent(690, 1120, '累计起来可支持我跑完'), scene: () => at(380, 1350, larkAs('g')) },
  b: { hue: '#3b82c6', lines: spent(690, 1120, '累计起来，可支持我游玩'), scene: () => at(370, 1350, thingAlone('entry-delivery')!, 0.95) },
  c: { hue: '#4fa08a', lines: spent(690, 1120, '累计起来，足够全力奔跑'), scene: () => at(380, 1350, larkAs('e')) },
  d: {
    hue: '#a67fbe',
    lines: spent(685, 1123, '累计起来足够照亮'),
    scene: () => oval(628, 1629, 330, 230, fade('out', '#ffe28a90', '#ffe28a00', '#ffe28a00')) + at(310, 1366, front('#f5b81f'), 1.05),
  },
  e: {
    hue: '#d9506e',
    lines: [...spent(665, 1204, '累计起来, 足够使'), [140, 976, '你知道吗？']],
    scene: () => [190, 390, 590].map((x, i) => at(x, 1390, goodsAlone(['drink-cocoa-hot', 'drink-plain-hot', 'drink-strawberry-hot'][i]!)!, 0.88)).join(''),
  },
  f: {
    hue: '#5fa8c8',
    lines: [
      [140, 690, '这一年，很多人在奶吧相遇'],
      [140, 800, '都带走了一点热乎乎的力气'],
      [140, 991, '平均每人在Brenvo补充的能量'],
      [140, 1101, '可以支持你全力奔跑'],
      [140, 1211, '新的一年，等你来补充能量'],
    ],
    scene: () => at(380, 1350, larkAs('j')),
  },
}

function spent(count: number, figure: number, text: string): [number, number, string][] {
  return [[140, count, '我在奶吧一共消费'], [140, figure - 110, '今年，我在Brenvo获得的能量'], [140, figure, text], [140, figure + 110, '谢谢每一口新鲜']]
}

const night = (hue: string, share: number) => mix(hue, '#1c1f45', share)

/** The sky of a bill, with the sun for the energy; the text starts on the left. */
const sky = (hue: string, sun: number, stars = ''): string =>
  [
    path('M0 0H1125V2275H0z', fade('down', mix(hue, '#14163a', 0.86), night(hue, 0.74), night(hue, 0.45))),
    stars,
    at(
      930,
      sun,
      oval(0, 0, 150, 150, '#fdd23e30') + oval(0, 0, 104, 104, fade('down', '#ffe98a', '#fdd23e')) + path('M14-70-40 14H-4L-14 70 40-14H4z', '#ffffff'),
    ),
  ].join('')

/** The drawing of the comparison, on a hill whose top is at 1690. */
const land = (hue: string, scene: () => string): string =>
  oval(562, 1980, 900, 290, night(hue, 0.36)) + path('M0 1980H1125V2920H0z', night(hue, 0.36)) + scene()

/** The background of an energy bill, 1125 by 2275; the white area at 462, 1765 is for a QR code of 196. "a-sky" and "a-land" are the two parts for a page. */
export function energy(name: string): string | undefined {
  const [which = '', part] = name.split('-')
  if (!Object.hasOwn(energies, which)) return undefined
  const { hue, lines, scene } = energies[which]!
  if (part === 'sky') return picture(1125, 2275, sky(hue, 210))
  if (part === 'land') return picture(1125, 1600, at(0, -1320, land(hue, scene)))
  return picture(
    1125,
    2275,
    sky(hue, 300, strewn(22, [890, 480, 200, 860], (x, y, i) => spark(x, y, i % 3 ? '#ffffff40' : '#fdd23e70', 0.8 + i % 4 * 0.5))),
    words(140, 250, 54, '#ffffff', '我在Brenvo的'),
    words(136, 390, 126, '#fdd23e', '能量账单', BOLD) + line('M140 450H320', '#fdd23e', 10),
    lines.map(([x, y, text]) => words(x, y, 42, '#ffffff', text)).join(''),
    land(hue, scene),
    box(432, 1735, 256, 256, 28, '#ffffff'),
    words(562, 2080, 44, '#ffffff', '扫码打印你的能量账单', MIDDLE),
    at(562, 2176, badge(), 0.9),
  )
}

/** Text before or after a number on a bill. Each fills its picture and has its baseline at `line`. */
const prints: Record<string, [text: string, width: number, height: number, line: number, colour: string]> = {
  tried: ['这一年里你喝过了', 303, 38, 33, '#2c2420'],
  tastes: ['种新鲜的味道', 242, 38, 33, '#2c2420'],
  times: ['次', 44, 42, 40, '#ffffff'],
  favourite: ['是我的首选', 204, 42, 35, '#ffffff'],
  marathons: ['场马拉松', 168, 42, 40, '#ffffff'],
  kilometres: ['千米', 84, 42, 40, '#ffffff'],
  further: ['千米了', 124, 42, 40, '#ffffff'],
  metres: ['平方的大地', 204, 42, 40, '#ffffff'],
  people: ['人感到温暖', 204, 42, 40, '#ffffff'],
  hours: ['小时', 84, 40, 38, '#ffffff'],
}

export function print(name: string): string | undefined {
  if (!Object.hasOwn(prints, name)) return undefined
  const [text, width, height, line, colour] = prints[name]!
  return picture(width, height, words(0, line, Math.min(height, width / text.length), colour, text))
}
