import { encode } from 'uqr'
import { at, path, picture } from './drawing'

/** A QR code with the white margin that scanners need, 400 by 400; the name of the picture is the link in the code. */
export function code(about: string): string {
  const { data, size: modules } = encode(`https://app.brenvolarkmoor.example/${about}`, { border: 4 })
  const dark = data.flatMap((row, y) => row.map((on, x) => on ? `M${x} ${y}h1v1h-1z` : '')).join('')
  const drawn = path(`M0 0H${modules}V${modules}H0z`, '#ffffff') + path(dark, '#2c2420', 'shape-rendering="crispEdges"')
  return picture(400, 400, at(0, 0, drawn, 400 / modules))
}
