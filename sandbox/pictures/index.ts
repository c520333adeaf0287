import { Hono } from 'hono'
import { avatar } from './avatars'
import { banner, heading } from './banners'
import { card } from './cards'
import { code } from './codes'
import { goods } from './goods'
import { medal } from './medals'
import { omen } from './omens'
import { sign } from './signs'
import { store } from './stores'
import { thing } from './things'
import { slip, ticket } from './tickets'

/**
 * Every picture of the sandbox, drawn when it is asked for. Its name says what to draw, and begins with the kind:
 * - goods, 400 by 400: "drink-…", "food-…", "set-…", "gift-…" (see goods.ts)
 * - topics (see banners.ts): "banner-autumn", "hero-fresh", "strip-mall", "poster-newcomer"
 * - things without a ground: "entry-delivery", "entry-pickup", "entry-mall", "welcome", "birthday-bottle", "birthday-cake", "voucher", "coins", "pay-wechat", "pay-alipay"
 * - "doorstep": where a delivery was left
 * - the kinds below
 */
const kinds: Record<string, (name: string) => string | undefined> = {
  /** "avatar-7", or without a number the lark */
  avatar,
  /** the face of a gift card: "card-birthday-strawberry" */
  card,
  /** for phones to scan: "code-group" */
  code,
  /** a title of the mall home: "heading-goods" */
  heading,
  /** any icon of the app: "icon-coupon" */
  icon: sign,
  /** a member's medal: "level-2" */
  level: medal,
  /** a card for the birthday: "omen-4" */
  omen,
  /** a coupon to be claimed, in a narrow form: "slip-LQ01" */
  slip,
  /** "store-3" */
  store,
  /** a coupon to be claimed: "ticket-LQ01" */
  ticket,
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
