import type { Drink } from './drinks'
import type { Taste } from './garnish'
import { at, box, fade, lighter, line, mix, oval, path, picture, shadow } from './drawing'
import { drink } from './drinks'
import { food, foods } from './food'
import { tastes } from './garnish'
import { gift, gifts, sparkles } from './gifts'

/**
 * The name of a picture describes the goods: "drink-mango-coconut-smoothie", "food-toast-strawberry",
 * "set-coffee-hot-croissant", "gift-mug-matcha". Unknown words are ignored.
 */
const vessels: Record<string, Drink['vessel']> = { milk: 'bottle', yoghurt: 'yoghurt', smoothie: 'smoothie', latte: 'mug', hot: 'paper' }

const tasteOf = (words: string[], otherwise = tastes.plain!): Taste => tastes[words.find(word => tastes[word]) ?? ''] ?? otherwise
const unsigned = { ...tastes.caramel!, sign: () => '' }

function drinkOf(words: string[]): string {
  const [taste = tastes.plain!, second] = words.flatMap(word => tastes[word] ?? [])
  return drink({ vessel: words.map(word => vessels[word]).find(Boolean) ?? 'cup', taste, second, toppings: words })
}
/** Undefined if no word is known, rather than an empty plate. */
function foodOf(words: string[]): string | undefined {
  const kind = words.find(word => foods[word]) ?? (words.some(word => tastes[word]) ? 'plate' : undefined)
  return kind && food(kind, tasteOf(words, unsigned))
}

/** A drink and food on one tray. */
function setOf(words: string[]): string {
  const cut = words.findIndex(word => foods[word])
  return [
    shadow(200, 352, 190, 20),
    box(12, 336, 376, 18, 9, fade('down', '#e9bf80', '#b98746')) + line('M30 342H360', '#f6dca8', 3),
    at(-44, 36, drinkOf(words.slice(0, cut)), 0.86),
    at(142, 112, foodOf(words.slice(cut)) ?? '', 0.64),
  ].join('')
}

const kinds: Record<string, (words: string[]) => string | undefined> = {
  drink: drinkOf,
  food(words) {
    const body = foodOf(words)
    return body && at(0, -24, body)
  },
  set: setOf,
  gift: words => sparkles + gift(words.find(word => gifts[word]) ?? 'hamper', tasteOf(words)),
}

/** The goods without background, about 400 by 400, for use in a larger picture. */
export function goodsAlone(name: string): string | undefined {
  const [kind = '', ...words] = name.split('-')
  return Object.hasOwn(kinds, kind) ? kinds[kind]!(words) : undefined
}

/** The goods with a background: morning sky for white ones, else a light shade of their own colour. */
export function goods(name: string): string | undefined {
  const body = goodsAlone(name)
  const taste = tasteOf(name.split('-'))
  const light = mix(taste.colour, taste.deep, 0.12)
  const white = taste === tastes.plain || taste === tastes.coconut
  const ground = white ? fade('down', '#a9d3ec', '#d3eaf6') : fade('down', mix('#fffaf0', light, 0.45), lighter(light, 0.25))
  return body && picture(400, 400, path('M0 0H400V400H0z', ground), oval(200, 386, 320, 90, '#ffffff55'), at(-20, -20, body, 1.1))
}
