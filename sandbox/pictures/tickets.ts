import { at, box, darker, fade, FONT, lark, oval, path, picture } from './drawing'

/** Coupons to be claimed: what they are worth, for what, and their colour. */
const tickets: Record<string, [worth: string, unit: string, name: string, hue: string]> = {
  LQ01: ['5', '元', '鲜奶茶立减券', '#ff9a7a'],
  LQ02: ['8.5', '折', '早餐时段全场通用', '#ffc14a'],
  LQ03: ['10', '元', '满50元可用', '#f58ba0'],
  LQ04: ['尝鲜', '', '新品免费喝一杯', '#8fc9a4'],
}

/** 345 by 172: two stand side by side. */
export function ticket(name: string): string | undefined {
  const found = tickets[name]
  if (!found) return undefined
  const [worth, unit, title, hue] = found
  const ink = darker(hue, 0.72)
  const word = (x: number, y: number, size: number, text: string, more = '') => `<text x="${x}" y="${y}" font-size="${size}" fill="${ink}" ${FONT} ${more}>${text}</text>`
  return picture(
    345,
    172,
    path('M16 0H329A16 16 0 0 1 345 16V104A12 12 0 0 0 345 128V156A16 16 0 0 1 329 172H16A16 16 0 0 1 0 156V128A12 12 0 0 0 0 104V16A16 16 0 0 1 16 0z', fade('right', '#fff6e6', hue)),
    oval(300, 40, 66, 66, '#ffffff40') + at(292, 50, lark('#ffffff'), 0.8),
    word(24, 66, unit ? 60 : 46, `${worth}<tspan font-size="26" dx="4">${unit}</tspan>`, 'font-weight="800"'),
    word(24, 98, 22, title, 'opacity=".8"'),
    `<path d="M18 116H327" stroke="${ink}" stroke-opacity=".25" stroke-width="2" stroke-dasharray="6 6"/>`,
    box(24, 127, 112, 34, 17, ink),
    `<text x="80" y="151" font-size="20" font-weight="600" fill="#ffffff" text-anchor="middle" ${FONT}>立即领取</text>`,
  )
}
