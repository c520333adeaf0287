/*
 * Draws the steps of a point card in a field of 100 by 100. The three bodies are joined once at
 * load, and stamp only looks one up and wraps it.
 */
import { at, box, fade, lark, oval, path, picture } from './drawing'

/**
 * Twelve circles of radius 8 turn about the centre at a distance of 41, so the wavy edge reaches
 * 49 and just fits the field.
 */
const wavy = (fill: string) =>
  Array.from({ length: 12 }, (_, i) => `<circle cx="50" cy="9" r="8" fill="${fill}" transform="rotate(${i * 30} 50 50)"/>`).join('')
  + oval(50, 50, 42, 42, fill)

const stamps: Record<string, string> = {
  empty: `${oval(50, 50, 43, 43, '#fffdf9', 'stroke="#cbbfb2" stroke-width="6" stroke-dasharray="13 9.5"')}<g opacity=".4">${at(48, 54, lark('#cbbfb2'), 0.6)}</g>`,
  full: wavy('#f5b81f') + oval(50, 50, 36, 36, fade('down', '#ffe28a', '#ffd24a')) + at(48, 54, lark(), 0.64),
  last:
    wavy('#e8501f')
    + oval(50, 50, 36, 36, fade('down', '#ff9a6a', '#e8501f'))
    + box(28, 48, 44, 28, 4, '#ffffff')
    + box(24, 38, 52, 13, 4, '#fff1bd')
    + path('M45 38H55V76H45z', '#ffc93c')
    + path('M50 38C38 40 28 32 32 25 38 19 48 29 50 38 52 29 62 19 68 25 72 32 62 40 50 38z', '#ffc93c'),
}

/** A step of a point card, 100 by 100: "empty", "full", or "last" with the prize. */
export const stamp = (name: string): string | undefined => Object.hasOwn(stamps, name) ? picture(100, 100, stamps[name]!) : undefined
