import { encode } from 'uqr'
import { at, path, picture } from './drawing'

/** A code that phones can read, on the white that it needs around it. */
export function codeOf(about: string, size: number): string {
  const { data, size: modules } = encode(`https://app.brenvolarkmoor.example/${about}`, { border: 4 })
  const dark = data.flatMap((row, y) => row.map((on, x) => on ? `M${x} ${y}h1v1h-1z` : '')).join('')
  return at(0, 0, path(`M0 0H${modules}V${modules}H0z`, '#ffffff') + path(dark, '#2c2420', 'shape-rendering="crispEdges"'), size / modules)
}

/** 400 by 400: what it leads to is its name. */
export const code = (about: string): string => picture(400, 400, codeOf(about, 400))
