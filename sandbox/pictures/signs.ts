import type { IconName } from '../../src/styles/icons'
import { icons } from '../../src/styles/icons'
import { at, badge, BOLD, darker, fade, hueOf, lighter, oval, picture, words } from './drawing'

/** One of the app's icons on a round background, for rows of links. */
export function sign(name: string): string | undefined {
  const alias: Record<string, IconName> = { recharge: 'wallet', invite: 'gift' }
  const icon = alias[name] ?? (name in icons ? name as IconName : undefined)
  if (!icon) return undefined
  const hue = hueOf(String(Object.keys(icons).indexOf(icon)))
  return picture(
    120,
    120,
    oval(60, 60, 60, 60, fade('down', lighter(hue, 0.74), lighter(hue, 0.5))),
    at(24, 24, `<path d="${icons[icon]}" fill="#ffffff" stroke="${darker(hue, 0.45)}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"/>`, 3),
  )
}

/** The chain's logo with its name, 234 by 44. */
export const logo = (): string => picture(234, 44, at(22, 22, badge(), 0.42), words(50, 30, 23, '#2c2420', 'BrenvoLarkmoor', `${BOLD} textLength="180"`))
