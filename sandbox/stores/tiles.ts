import { Hono } from 'hono'

/** Simple map tiles, so that the map needs no outside service. */
export const tiles = new Hono()

tiles.get('/:z/:x/:y', c => {
  const [x, y] = [Number(c.req.param('x')), Number.parseInt(c.req.param('y'))]
  // calculated from the position, so that a tile is always the same and its streets fit the neighbours
  const park = (x * 7 + y * 13) % 5 === 0
  const canal = y % 6 === 2
  return c.body(
    `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256"><path fill="#f4f1ea" d="M0 0h256v256H0z"/>${
      park
        ? '<rect x="24" y="24" width="92" height="92" rx="10" fill="#d9ead0"/>'
        : '<g fill="#ebe6dc"><rect x="20" y="20" width="44" height="36" rx="4"/><rect x="76" y="28" width="40" height="60" rx="4"/><rect x="22" y="70" width="40" height="44" rx="4"/></g>'
    }<g fill="#ebe6dc"><rect x="152" y="24" width="36" height="70" rx="4"/><rect x="200" y="24" width="34" height="34" rx="4"/><rect x="24" y="152" width="86" height="34" rx="4"/><rect x="156" y="156" width="74" height="64" rx="4"/></g>${
      canal ? '<path fill="none" stroke="#bcdcec" stroke-width="18" d="M-128 214q64 14 128 0t128 0t128 0t128 0"/>' : ''
    }<path stroke="#fff" stroke-width="14" d="M128 0v256M0 128h256"/><path stroke="#ffe2a0" stroke-width="${x % 4 ? 0 : 10}" d="M128 0v256"/></svg>`,
    200,
    { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' },
  )
})
