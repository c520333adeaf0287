/*
 * Lets requests reach the back end, then replaces the answer with an HTML page.
 */
import { it } from 'vitest'
import { road } from './mallRoad.mjs'

it('buys in the mall, once, though each request loses its first answer', () => road(async route => {
  await route.fetch()
  await route.fulfill({ contentType: 'text/html', body: '<h1>504 Gateway Time-out</h1>' })
}), 300000)
