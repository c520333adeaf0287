import type { Page } from '@/shell/page'
import * as shell from '@/shell'

interface Place { x: number, y: number, width: number, height: number, radius?: number }

interface Words {
  text: string
  /** the left end of the first line's baseline, or its middle or right end */
  x: number
  y: number
  size: number
  /** name of a colour of the app */
  colour?: `--${string}`
  weight?: number
  align?: 'left' | 'center' | 'right'
  /** what is longer ends in "…" */
  width?: number
  lines?: number
  lineHeight?: number
  /** in the face of amounts and counts */
  figure?: boolean
}

interface Picture extends Place {
  /** nothing: it is left out */
  picture: string | undefined
  /** stands in where the picture can't be had */
  otherwise?: string
}

/** Pictures fill their place and are cut rather than squeezed. */
type Part = Picture | Place & { fill: `--${string}` } | Words | { /** radians by which all that follows is turned about the top left corner */ turn: number }

/** A picture made of parts, from back to front, in units of its own. */
export interface Poster { width: number, height: number, parts: Part[] }

/** px across, whatever the units: sharp on every phone */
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
  // figures and foreign words stay whole, unless a line is too short for them
  for (const word of (text.match(/[\w.]+|[^\w.]/gu) ?? []).flatMap(word => tooLong(word) ? [...word] : word)) {
    if (rows.length < lines && rows.at(-1) && tooLong(rows.at(-1) + word)) rows.push('')
    rows[rows.length - 1] += word
  }
  for (const [index, row] of rows.entries()) pen.fillText(tooLong(row) ? cut(row) : row, x, y + index * lineHeight)
}

/** The path of a box with round corners, as far as it has room for them. */
function roundBox(pen: CanvasRenderingContext2D, { x, y, width, height, radius = 0 }: Place): void {
  const round = Math.min(radius, width / 2, height / 2)
  const corners = [[x, y], [x + width, y], [x + width, y + height], [x, y + height]] as const
  pen.moveTo(x + round, y)
  for (const index of [1, 2, 3, 0]) pen.arcTo(...corners[index]!, ...corners[(index + 1) % 4]!, round)
  pen.closePath()
}

/** Draws a poster on a canvas, which takes its size. Nothing is drawn before all of it is there. */
export async function drawPoster(canvas: HTMLCanvasElement, { width, height, parts }: Poster): Promise<void> {
  const ready = await Promise.all(parts.map(async part => {
    // a face that can't be had has a stand-in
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

/** Makes a picture of a poster, under a cover: its address, good while the page is open, or "" when it can't be drawn, which is told. */
export async function posterCanvas(page: Page, poster: Poster, { title = '加载中...', failure = '图片保存失败' } = {}): Promise<string> {
  const lift = shell.block(title)
  try {
    // a phone with little memory may manage it the second time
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
