import type * as api from '../../src/api'
import { Buffer } from 'node:buffer'
import { readFile } from 'node:fs/promises'
import { crc32, deflateSync } from 'node:zlib'
import { app, open, refuse } from '../backEnd'
import { state } from '../state'

/**
 * The checks before a text message is sent: a picture with four digits, or the captcha service,
 * whose widget `captcha.client.js` draws. Each answer is valid for one message.
 */
const kept = state(() => ({ pictures: new Map<string, string>(), puzzles: new Map<string, number>(), tickets: new Set<string>(), count: 0 }))

const next = (from: number, to: number) => from + ++kept.count * 7919 % (to - from)

// --- the picture ---

/** The digits as five rows of three pixels, each row an octal number. */
const DIGITS = ['75557', '26227', '71747', '71717', '55711', '74717', '74757', '71222', '75757', '75717']
const [WIDTH, HEIGHT, SIZE] = [200, 72, 9]

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), data])
  const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)]
  length.writeUInt32BE(data.length)
  sum.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, sum])
}

/** Draws the digits as a PNG with three colours: background, scratches and digits, slightly moved and turned. */
function draw(digits: string): string {
  const pixels = Buffer.alloc((WIDTH + 1) * HEIGHT)
  const paint = (x: number, y: number, colour: number) => { pixels[Math.round(y) * (WIDTH + 1) + 1 + Math.round(x)] = colour }
  for (const [position, digit] of [...digits].entries()) {
    const top = 8 + (Number(digit) * 5 + position * 7) % 16
    for (let y = 0; y < 5 * SIZE; y++) {
      for (let x = 0; x < 3 * SIZE; x++) {
        const row = Number(DIGITS[Number(digit)]![Math.floor(y / SIZE)])
        if (row & 4 >> Math.floor(x / SIZE)) paint(18 + position * 45 + x + (22 - y) * (position % 2 ? 0.2 : -0.15), top + y, 2)
      }
    }
  }
  for (let x = 0; x < WIDTH; x++) {
    for (let line = 0; line < 3; line++) {
      for (const thick of [0, 1]) paint(x, 18 + line * 17 + 12 * Math.sin(x / 24 + line * 2 + Number(digits[line])) + thick, 1)
    }
  }
  const header = Buffer.alloc(13)
  header.writeUInt32BE(WIDTH, 0)
  header.writeUInt32BE(HEIGHT, 4)
  header.set([8, 3], 8)
  const colours = Buffer.from('fff6d9e0b54a6e635c', 'hex')
  const signature = Buffer.from('89504e470d0a1a0a', 'hex')
  return Buffer.concat([signature, chunk('IHDR', header), chunk('PLTE', colours), chunk('IDAT', deflateSync(pixels)), chunk('IEND', Buffer.alloc(0))]).toString(
    'base64',
  )
}

open.post<typeof api.getImageCaptcha>('/corvel/public/sms/getImageCaptcha', () => {
  const digits = String(next(1000, 10000))
  const requestId = `picture-${kept.count}`
  kept.pictures.set(requestId, digits)
  return { captcha: draw(digits), requestId }
})

/** The digits of a picture, for tests. */
export const digitsOf = (requestId: string): string | undefined => kept.pictures.get(requestId)

export function checkPicture(requestId: unknown, text: unknown): void {
  const digits = kept.pictures.get(String(requestId))
  kept.pictures.delete(String(requestId))
  if (!digits || digits !== String(text).trim()) refuse(500, '图形验证码错误，请重新输入')
}

// --- the outside service ---

app.get('/captcha/widget.js', async c => c.body(await readFile('sandbox/accounts/captcha.client.js'), 200, { 'content-type': 'text/javascript' }))

function passed() {
  const ticket = `ticket-${++kept.count}-${Math.random().toString(36).slice(2)}`
  kept.tickets.add(ticket)
  return { ticket, randstr: ticket.slice(-4) }
}

/** The seamless check looks at the browser only. If it refuses, the puzzle has to be solved. */
open.post('/captcha/check', passed)
/** The place of the missing piece, in percent of the width. */
open.post('/captcha/puzzle', () => {
  const place = next(35, 90)
  const id = `puzzle-${kept.count}`
  kept.puzzles.set(id, place)
  return { id, place }
})
open.post('/captcha/solve', ({ body }) => {
  const place = kept.puzzles.get(body.id)
  kept.puzzles.delete(body.id)
  return place !== undefined && Math.abs(place - Number(body.place)) <= 2 ? passed() : refuse(500, '没有对准，请再试一次')
})

/** The place of the missing piece in the last puzzle, for tests. */
export const lastPlace = (): number | undefined => [...kept.puzzles.values()].at(-1)

export function checkTicket(ticket: unknown): void {
  if (!kept.tickets.delete(String(ticket))) refuse(500, '请先完成安全验证')
}
