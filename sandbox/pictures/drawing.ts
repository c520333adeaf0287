/** Functions and colours to draw all pictures. */

/** A gradient: top to bottom, left to right, or from the centre. Colours are "#rrggbb" or "#rrggbbaa". */
export const fade = (way: 'down' | 'right' | 'out', ...colours: string[]): string => `url(#${way}-${colours.join('-').replaceAll('#', '')})`

const ways = {
  down: ['<linearGradient x2="0" y2="1"', 'linearGradient'],
  right: ['<linearGradient', 'linearGradient'],
  out: ['<radialGradient cx=".4" cy=".35" r=".75"', 'radialGradient'],
} as const

/** A complete SVG. Adds the definitions of all gradients that it uses. */
export function picture(width: number, height: number, ...parts: string[]): string {
  const body = parts.join('')
  const paints = new Set(Array.from(body.matchAll(/url\(#((?:down|right|out)-[0-9a-f-]+)/g), ([, id]) => id!))
  const defs = [...paints].map(id => {
    const [way, ...colours] = id.split('-')
    const [start, tag] = ways[way as keyof typeof ways]
    const stops = colours.map((colour, index) => `<stop offset="${+(index / (colours.length - 1)).toFixed(2)}" stop-color="#${colour}"/>`)
    return `${start} id="${id}">${stops.join('')}</${tag}>`
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${defs.join('')}${body}</svg>`
}

export const path = (d: string, fill: string, more = ''): string => `<path d="${d}" fill="${fill}" ${more}/>`
export const line = (d: string, colour: string, width: number, more = ''): string =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`
export const oval = (x: number, y: number, rx: number, ry: number, fill: string, more = ''): string =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" ${more}/>`
export const box = (x: number, y: number, width: number, height: number, round: number, fill: string, more = ''): string =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${fill}" ${more}/>`
export const at = (x: number, y: number, body: string, size = 1, turn = 0): string =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">${body}</g>`
export const shadow = (x: number, y: number, rx: number, ry = rx / 7): string => oval(x, y, rx, ry, fade('out', '#3c281840', '#3c281800'))

/** A star with four points, for a reflection of light. */
export const spark = (x: number, y: number, fill = '#ffffff', size = 1): string =>
  at(x, y, path('M0-9 2.5-2.5 9 0 2.5 2.5 0 9-2.5 2.5-9 0-2.5-2.5z', fill), size)
/** Text on a line that begins at x, or is centred there with MIDDLE. */
export const words = (x: number, y: number, size: number, colour: string, text: string, more = ''): string =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${colour}" font-family="PingFang SC, Noto Sans SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif" ${more}>${text}</text>`
export const BOLD = 'font-weight="800"'
export const MIDDLE = 'text-anchor="middle"'

/** Clips a drawing to an outline. */
export function within(outline: string, ...parts: string[]): string {
  const id = `cut${hash(outline)}`
  return `<clipPath id="${id}"><path d="${outline}"/></clipPath><g clip-path="url(#${id})">${parts.join('')}</g>`
}

export function mix(from: string, to: string, share: number): string {
  const part = (colour: string, index: number) => Number.parseInt(colour.slice(1 + 2 * index, 3 + 2 * index), 16)
  return `#${[0, 1, 2].map(i => Math.round(part(from, i) + (part(to, i) - part(from, i)) * share).toString(16).padStart(2, '0')).join('')}`
}
export const lighter = (colour: string, share: number): string => mix(colour, '#ffffff', share)
export const darker = (colour: string, share: number): string => mix(colour, '#3a1d0c', share)

export function hash(text: string): number {
  let value = 7
  for (const letter of text) value = (value * 31 + letter.charCodeAt(0)) % 1000003
  return value
}

const hues = ['#ffd24a', '#7fb83f', '#f58a80', '#5fa8c8', '#a67fbe', '#f2932c', '#4fa08a', '#d9506e']
/** A fixed colour for each name. */
export const hueOf = (name: string): string => hues[(/^\d+$/.test(name) ? Number(name) : hash(name)) % hues.length]!

/** Things scattered in an area, always in the same places. */
export function strewn(
  count: number,
  [left, top, width, height]: [number, number, number, number],
  draw: (x: number, y: number, index: number) => string,
): string {
  return Array.from({ length: count }, (_, i) =>
    draw(Math.round(left + width * ((0.5 + i * 0.754878) % 1)), Math.round(top + height * ((0.5 + i * 0.56984) % 1)), i)).join('')
}

/** The chain's logo: a lark in the shape of a drop of milk, 100 wide around its centre. */
export const lark = (body = '#ffffff', ink = '#2c2420'): string => [
  path('M-44-26C-24-26-12-30 6-30A29 29 0 1 1-23-1C-23-12-33-20-44-26z', body),
  path('M2-29C0-38-6-42-12-43 0-46 12-42 14-29z', body),
  path('M33-8 47-2 33 5z', '#f08a24'),
  oval(20, -8, 3.6, 3.6, ink),
  path('M-36-20C-18-14-6-8 2 6 4 12-6 15-12 9-20 2-26-10-36-20z', '#e9dfd0'),
].join('')
export const badge = (ground = '#ffd24a', body = '#ffffff'): string => oval(0, 0, 50, 50, ground) + at(-2, 4, lark(body), 0.74)
