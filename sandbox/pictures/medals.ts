/*
 * Draws a medal for a level number, or gives undefined if the number lacks a level name or a
 * metal. The number sets the metal and the count of stars, and the other colours mostly derive
 * from the metal.
 */
import { MemberLevel } from '../../src/features/member/member'
import { at, BOLD, darker, fade, lark, lighter, MIDDLE, oval, path, picture, spark, words } from './drawing'

const metals = ['#f3a9b4', '#aebccb', '#f2b93a', '#5a4638']
const star = 'M0-8 2.4-2.6 8-2.1 3.8 1.6 5.1 7.3 0 4.2-5.1 7.3-3.8 1.6-8-2.1-2.4-2.6z'

/** The medal of a member level, with its name and a star for each level. */
export function medal(name: string): string | undefined {
  // An empty name becomes 0 and other text NaN; neither finds a metal, so both end in undefined.
  const step = Number(name)
  const level = MemberLevel[step]
  const metal = metals[step - 1]
  if (!level || !metal) return undefined
  const dark = step === 4
  const [cloth, ink] = dark ? ['#ffe2a0', '#3d3430'] : [lighter(metal, 0.78), darker(metal, 0.78)]
  // The stars fan out evenly around the top: three stand at -27, 0 and 27 degrees. Moving them by
  // 53 puts them between the inner disc of 42 and the rim of 65.
  const stars = Array.from(
    { length: step },
    (_, i) => `<g transform="rotate(${(i - (step - 1) / 2) * 27}) translate(0 -53)">${path(star, dark ? '#ffd24a' : '#ffffff')}</g>`,
  ).join('')
  return picture(
    200,
    200,
    path('M58 4H94L112 66H78zM142 4H106L88 66H122z', fade('down', lighter(metal, 0.25), metal)),
    at(100, 100, [
      Array.from({ length: 16 }, (_, i) => path('M-15-56 0-74 15-56z', dark ? '#d9a84a' : darker(metal, 0.12), `transform="rotate(${i * 22.5})"`)).join(''),
      oval(0, 0, 65, 65, fade('out', lighter(metal, dark ? 0.2 : 0.4), metal)),
      oval(0, 0, 42, 42, fade('down', lighter(metal, 0.5), lighter(metal, 0.8))),
      stars,
      at(-2, 2, lark('#ffffff'), 0.72),
    ].join('')),
    path('M8 150H40V184H8L20 167zM192 150H160V184H192L180 167z', darker(cloth, 0.3)),
    path('M26 142Q100 154 174 142V176Q100 188 26 176z', cloth),
    words(100, 173, level.full.length > 5 ? 20 : 23, ink, level.full, `${BOLD} ${MIDDLE}`),
    dark ? spark(46, 42, '#ffd24a') + spark(160, 60, '#ffd24a', 0.7) : '',
  )
}
