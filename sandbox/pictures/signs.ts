import type { IconName } from '../../src/styles/icons'
import { icons } from '../../src/styles/icons'
import { at, darker, fade, hueOf, lighter, oval, picture } from './drawing'

/** One of the app's icons on a round background, for rows of links. */
export function sign(name: string): string | undefined {
  if (!(name in icons)) return undefined
  const hue = hueOf(String(Object.keys(icons).indexOf(name)))
  return picture(
    120,
    120,
    oval(60, 60, 60, 60, fade('down', lighter(hue, 0.74), lighter(hue, 0.5))),
    at(24, 24, `<path d="${icons[name as IconName]}" fill="#ffffff" stroke="${darker(hue, 0.45)}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"/>`, 3),
  )
}
