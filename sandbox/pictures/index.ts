import { Hono } from 'hono'
import { avatar } from './avatars'
import { banner, heading } from './banners'
import { bill, energy, print } from './bills'
import { capsule } from './capsules'
import { card } from './cards'
import { certificate } from './certificates'
import { code } from './codes'
import { envelope } from './envelopes'
import { goods } from './goods'
import { character } from './larks'
import { medal } from './medals'
import { omen } from './omens'
import { prize } from './prizes'
import { logo, sign } from './signs'
import { stamp } from './stamps'
import { store } from './stores'
import { thing } from './things'
import { slip, ticket } from './tickets'
import { year } from './years'

/**
 * All pictures of the sandbox, drawn on request. The name says what to draw, and begins with the kind:
 * - goods, 400 by 400: "drink-…", "food-…", "set-…", "gift-…" (see goods.ts)
 * - topics (see banners.ts): "banner-autumn", "hero-fresh", "strip-mall", "poster-newcomer", "share-invite",
 *   "square-invite", "head-invite", "page-newcomer", "ground-lottery"
 * - things without a background: "entry-delivery", "entry-pickup", "entry-mall", "welcome", "birthday-bottle", "birthday-cake",
 *   "voucher", "coins", "pay-wechat", "pay-alipay"
 * - "doorstep": the photo of a delivery
 * - the kinds below
 */
const kinds: Record<string, (name: string) => string | undefined> = {
  /** "avatar-7"; without a number the lark */
  avatar,
  /** a poster with a type of guest: "bill-a" to "bill-j" */
  bill,
  /** a time capsule: "capsule-closed" */
  capsule,
  /** the picture of a gift card: "card-birthday-strawberry" */
  card,
  /** the certificate for a donation: "certificate-breakfast" */
  certificate,
  /** one of the ten types of guests in the yearly bill: "character-a" */
  character,
  /** a QR code: "code-group" */
  code,
  /** the background of an energy bill: "energy-a" to "energy-f"; for its page "energy-a-sky" and "energy-a-land" */
  energy,
  /** a greeting: "envelope-closed" */
  envelope,
  /** a heading of the mall home: "heading-goods" */
  heading,
  /** any icon of the app: "icon-coupon" */
  icon: sign,
  /** a member's medal: "level-2" */
  level: medal,
  /** the chain's logo with its name */
  logo,
  /** a birthday card: "omen-4" */
  omen,
  /** text beside a number on a bill: "print-times" */
  print,
  /** a cell of the lottery's board: "prize-milk" */
  prize,
  /** the narrow picture to claim a coupon: "slip-LQ01" */
  slip,
  /** a step of a point card: "stamp-full" */
  stamp,
  /** a store: "store-3" */
  store,
  /** the picture to claim a coupon: "ticket-LQ01" */
  ticket,
  /** a page of the yearly bill: "year-1" */
  year,
}

export function drawPicture(name: string): string | undefined {
  const [kind = '', ...words] = name.split('-')
  const rest = words.join('-')
  return Object.hasOwn(kinds, kind) ? kinds[kind]!(rest) : goods(name) ?? banner(kind, rest) ?? thing(name)
}

/** GET /pictures/<name>.svg */
export const pictures = new Hono().get('/:name', context => {
  const drawn = drawPicture(context.req.param('name').replace(/\.svg$/, ''))
  return drawn
    ? context.body(drawn, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' })
    : context.text('no such picture', 404)
})
