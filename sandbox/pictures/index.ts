import { readdir, readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import { getMimeType } from 'hono/utils/mime'
import { avatar } from './avatars'
import { banner, heading } from './banners'
import { card } from './cards'
import { code } from './codes'
import { goods } from './goods'
import { prize } from './prizes'
import { sign } from './signs'
import { thing } from './things'
import { slip, ticket } from './tickets'

/** The app's own pictures, which a build takes along. */
const OWN = 'public/pictures'

/**
 * The pictures of the chain's back end, drawn on request. The name says what to draw, and begins with the kind:
 * - goods, 400 by 400: "drink-…", "food-…", "set-…", "gift-…" (see goods.ts)
 * - topics (see banners.ts): "banner-autumn", "hero-breakfast", "strip-mall", "poster-newcomer", "page-newcomer", "ground-lottery"
 * - "doorstep": the photo of a delivery
 * - the kinds below
 */
const kinds: Record<string, (name: string) => string | undefined> = {
  /** a member: "avatar-7" */
  avatar,
  /** the picture of a gift card: "card-birthday-strawberry" */
  card,
  /** a QR code: "code-group" */
  code,
  /** a heading of the mall home: "heading-goods" */
  heading,
  /** any icon of the app: "icon-coupon" */
  icon: sign,
  /** a cell of the lottery's board: "prize-milk" */
  prize,
  /** the narrow picture to claim a coupon: "slip-LQ01" */
  slip,
  /** the picture to claim a coupon: "ticket-LQ01" */
  ticket,
}

export function drawPicture(name: string): string | undefined {
  const [kind = '', ...words] = name.split('-')
  const rest = words.join('-')
  return Object.hasOwn(kinds, kind) ? kinds[kind]!(rest) : goods(name) ?? banner(kind, rest) ?? thing(name)
}

/** GET /pictures/<name>.svg: the file of the app, else a drawing. */
export const pictures = new Hono().get('/:file', async context => {
  const file = context.req.param('file')
  const own = (await readdir(OWN)).includes(file)
  const picture = own ? await readFile(`${OWN}/${file}`) : drawPicture(file.replace(/\.svg$/, ''))
  return picture
    ? context.body(picture, 200, { 'content-type': getMimeType(file) ?? 'image/svg+xml', 'cache-control': 'max-age=3600' })
    : context.text('no such picture', 404)
})
