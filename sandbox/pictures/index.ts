import { Hono } from 'hono'
import { banner, heading } from './banners'
import { goods } from './goods'
import { omen } from './omens'
import { avatar, card, level, sign, store, thing } from './scenes'
import { ticket } from './tickets'

/**
 * Every picture of the sandbox, drawn when it is asked for. A name says what to draw:
 * - goods, 400 by 400: "drink-…", "food-…", "set-…", "gift-…" (see goods.ts)
 * - topics (see banners.ts): "banner-autumn", "hero-fresh", "strip-mall", "poster-newcomer"
 * - "store-3", "avatar-7", "level-2", "card-birthday-strawberry", "icon-coupon" (any icon of the app), "ticket-LQ01" (a coupon to be claimed), "heading-goods", "omen-4" (a card for the birthday)
 * - things without a ground: "entry-delivery", "entry-pickup", "entry-mall", "welcome", "birthday-bottle", "birthday-cake", "voucher", "coins", "pay-wechat", "pay-alipay"
 * - "doorstep": where a delivery was left
 */
export function drawPicture(name: string): string | undefined {
  const [kind = '', ...words] = name.split('-')
  const rest = words.join('-')
  switch (kind) {
    case 'store': return store(rest)
    case 'avatar': return avatar(rest)
    case 'level': return level(rest)
    case 'card': return card(words)
    case 'icon': return sign(rest)
    case 'heading': return heading(rest)
    case 'omen': return omen(rest)
    case 'ticket': return ticket(rest)
  }
  return goods(name) ?? banner(kind, rest) ?? thing(name)
}

/** GET /pictures/<name>.svg */
export const pictures = new Hono().get('/:name', context => {
  const drawn = drawPicture(context.req.param('name').replace(/\.svg$/, ''))
  return drawn
    ? context.body(drawn, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' })
    : context.text('no such picture', 404)
})
