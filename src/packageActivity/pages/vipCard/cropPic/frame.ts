/** the CSS matrix (a, b, c, d, e, f) of a turned, enlarged and moved picture */
type Matrix = number[]

interface Size { width: number, height: number }

/**
 * Moves a picture back so that it covers its frame; undefined if it is too small. Without a matrix, both have the same top left
 * corner, and the picture turns about its own middle.
 */
export function covering([a, b, c, d, e, f]: Matrix, picture: Size, frame: Size): Matrix | undefined {
  const [halfWidth, halfHeight] = [picture.width / 2, picture.height / 2]
  const area = a! * d! - b! * c!
  // the frame's corners in the coordinates of the picture, from its middle
  const corners = [[0, 0], [frame.width, 0], [0, frame.height], [frame.width, frame.height]].map(([x, y]) => {
    const [across, down] = [x! - halfWidth - e!, y! - halfHeight - f!]
    return [(d! * across - c! * down) / area, (a! * down - b! * across) / area] as const
  })
  // ignores gaps too small to be seen
  const slack = 0.05 / Math.sqrt(Math.abs(area))
  const back = ([0, 1] as const).map(axis => {
    const half = axis ? halfHeight : halfWidth
    const [least, most] = [Math.min(...corners.map(one => one[axis])), Math.max(...corners.map(one => one[axis]))]
    if (most - least > 2 * (half + slack)) return undefined
    return most > half + slack ? half - most : least < -half - slack ? -half - least : 0
  })
  const [x, y] = back
  if (x === undefined || y === undefined) return undefined
  return [a!, b!, c!, d!, e! - a! * x - c! * y, f! - b! * x - d! * y]
}
