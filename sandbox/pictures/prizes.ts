/*
 * Draws the cells of a lottery board. For a prize, the name picks a word, a colour and a drawing;
 * the drawing is looked up among the goods first and then among the things, shrunk, and set by
 * cell above the word. The empty cell shares that layout, while the moving light is only a frame.
 */
import { at, BOLD, box, darker, fade, lark, lighter, MIDDLE, oval, picture, spark, strewn, words } from './drawing'
import { goodsAlone } from './goods'
import { thingAlone } from './things'

const prizes: Record<string, [word: string, hue: string, thing: string]> = {
  milk: ['鲜牛奶', '#7cbfe6', 'drink-plain-milk'],
  coins: ['积分', '#b39ae0', 'coins'],
  plush: ['小牛公仔', '#8fcf9c', 'gift-plush-strawberry'],
  coupon: ['优惠券', '#f58a80', 'voucher'],
  mug: ['牛奶杯', '#f5c04a', 'gift-mug-matcha'],
  umbrella: ['晴雨伞', '#6fc4bb', 'gift-umbrella-osmanthus'],
  breakfast: ['早餐', '#f2a65a', 'food-sandwich-egg'],
  hamper: ['大礼盒', '#f29ab8', 'gift-hamper-strawberry'],
}

const cell = (hue: string, word: string, thing: string) => picture(
  200,
  200,
  box(0, 0, 200, 200, 24, fade('down', lighter(hue, 0.75), lighter(hue, 0.15))),
  oval(100, 86, 74, 74, '#ffffff60'),
  thing,
  words(100, 184, 28, darker(hue, 0.8), word, `${BOLD} ${MIDDLE}`),
)

/** A cell of the lottery's board, 200 by 200: a prize, "none", or "lit", the frame of the moving light. */
export function prize(name: string): string | undefined {
  if (name === 'none') return cell('#c9bfb4', '下次再来', at(96, 92, lark('#ffffff', '#8a7f76'), 1.1))
  if (name === 'lit') {
    // The white stroke of 14 lies under the red one of 9 on the same outline, which leaves a white
    // rim of 2.5 on both sides.
    return picture(
      200,
      200,
      box(7, 7, 186, 186, 20, 'none', 'stroke="#ffffff" stroke-width="14"') + box(7, 7, 186, 186, 20, 'none', 'stroke="#f0522a" stroke-width="9"'),
      [[7, 60], [7, 140], [193, 60], [193, 140], [60, 7], [140, 7], [60, 193], [140, 193]].map(([x, y]) => oval(x!, y!, 5, 5, '#ffe28a')).join(''),
      [[22, 22], [178, 22], [22, 178], [178, 178]].map(([x, y]) => spark(x!, y!, '#ffd24a', 1.9)).join(''),
    )
  }
  if (!Object.hasOwn(prizes, name)) return undefined
  const [word, hue, thing] = prizes[name]!
  // A drawing 400 wide becomes 156 at 0.39, so from x = 22 it ends at 178 and sits in the middle,
  // clear of the word below.
  return cell(hue, word, strewn(5, [20, 16, 160, 100], (x, y) => spark(x, y, '#ffffff', 0.8)) + at(22, 8, goodsAlone(thing) ?? thingAlone(thing)!, 0.39))
}
