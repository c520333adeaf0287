import type { Page } from '@/shell/page'
import * as shell from '@/shell'

interface Place { x: number, y: number, width: number, height: number, radius?: number }

interface Words {
  text: string
  /** start, middle or end of the first line, by `align` */
  x: number
  y: number
  size: number
  /** a colour of `tokens.css` */
  colour?: `--${string}`
  weight?: number
  align?: 'left' | 'center' | 'right'
  /** longer text is wrapped, and cut with "…" after `lines` */
  width?: number
  lines?: number
  lineHeight?: number
  /** in the font for amounts and counts */
  figure?: boolean
}

interface Picture extends Place {
  /** undefined: left out */
  picture: string | undefined
  /** used if the picture can't be loaded */
  otherwise?: string
}

/** The parts of a poster. Pictures fill their place and are cropped, not distorted. */
type Part = Picture | Place & { fill: `--${string}` } | Words | { /** radians by which all that follows is turned about the top left corner */ turn: number }

/** A picture made of parts, from back to front. All lengths are in its own units. */
export interface Poster { width: number, height: number, parts: Part[] }

/** px; width of the drawn picture, sharp on every phone */
const WIDTH = 1242

const load = async (address: string) => shell.readPicture(await shell.download(address))

async function imageOf({ picture, otherwise }: Picture): Promise<HTMLImageElement | undefined> {
  if (!picture) return otherwise ? load(otherwise) : undefined
  return otherwise ? load(picture).catch(() => load(otherwise)) : load(picture)
}

function drawImage(pen: CanvasRenderingContext2D, image: HTMLImageElement, { x, y, width, height }: Place) {
  const scale = Math.max(width / image.width, height / image.height)
  const [across, down] = [width / scale, height / scale]
  pen.drawImage(image, (image.width - across) / 2, (image.height - down) / 2, across, down, x, y, width, height)
}

const look = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(name)

const fontOf = ({ size, weight = 400, figure }: Words): string => `${weight} ${size}px ${look(figure ? '--font-number' : '--font') || 'sans-serif'}`

function drawWords(pen: CanvasRenderingContext2D, words: Words) {
  const { text, x, y, size, colour = '--ink', align = 'left', width = Infinity, lines = 1, lineHeight = size * 1.4 } = words
  Object.assign(pen, { font: fontOf(words), fillStyle: look(colour), textAlign: align })
  const tooLong = (line: string) => pen.measureText(line).width > width
  const cut = (line: string) => {
    const letters = [...line]
    while (letters.length && tooLong(`${letters.join('')}…`)) letters.pop()
    return `${letters.join('')}…`
  }
  const rows = ['']
  // numbers and foreign words aren't split, unless they are longer than a line
  for (const word of (text.match(/[\w.]+|[^\w.]/gu) ?? []).flatMap(word => tooLong(word) ? [...word] : word)) {
    if (rows.length < lines && rows.at(-1) && tooLong(rows.at(-1) + word)) rows.push('')
    rows[rows.length - 1] += word
  }
  for (const [index, row] of rows.entries()) pen.fillText(tooLong(row) ? cut(row) : row, x, y + index * lineHeight)
}

/** The path of a box with round corners; small boxes get smaller ones. */
function roundBox(pen: CanvasRenderingContext2D, { x, y, width, height, radius = 0 }: Place): void {
  const round = Math.min(radius, width / 2, height / 2)
  const corners = [[x, y], [x + width, y], [x + width, y + height], [x, y + height]] as const
  pen.moveTo(x + round, y)
  for (const index of [1, 2, 3, 0]) pen.arcTo(...corners[index]!, ...corners[(index + 1) % 4]!, round)
  pen.closePath()
}

/** Draws a poster on a canvas, once all pictures and fonts are loaded. */
export async function drawPoster(canvas: HTMLCanvasElement, { width, height, parts }: Poster): Promise<void> {
  const ready = await Promise.all(parts.map(async part => {
    // without its font, the text is drawn in another one
    if ('text' in part) await document.fonts?.load(fontOf(part), part.text).catch(() => {})
    return { part, image: 'picture' in part ? await imageOf(part) : undefined }
  }))
  Object.assign(canvas, { width: WIDTH, height: Math.round(WIDTH * height / width) })
  const pen = canvas.getContext('2d')!
  pen.scale(WIDTH / width, WIDTH / width)
  for (const { part, image } of ready) {
    if ('turn' in part) {
      pen.rotate(part.turn)
    } else if ('text' in part) {
      drawWords(pen, part)
    } else {
      pen.save()
      pen.beginPath()
      roundBox(pen, part)
      pen.clip()
      if (image) drawImage(pen, image, part)
      if ('fill' in part) {
        pen.fillStyle = look(part.fill)
        pen.fillRect(part.x, part.y, part.width, part.height)
      }
      pen.restore()
    }
  }
}

async function print(poster: Poster): Promise<Blob> {
  const canvas = document.createElement('canvas')
  await drawPoster(canvas, poster)
  return shell.printCanvas(canvas)
}

/** Draws a poster while the screen is covered. Returns its address, valid until the page closes, or "" after showing a failure. */
export async function posterCanvas(page: Page, poster: Poster, { title = '加载中...', failure = '图片保存失败' } = {}): Promise<string> {
  const lift = shell.block(title)
  try {
    // tries again, since a phone may be short of memory for a moment
    const picture = await print(poster).catch(() => new Promise(resolve => setTimeout(resolve, 1000)).then(() => print(poster)))
    const address = URL.createObjectURL(picture)
    page.atEnd(() => URL.revokeObjectURL(address))
    return address
  } catch {
    void page.toast(failure)
    return ''
  } finally {
    lift()
  }
}
