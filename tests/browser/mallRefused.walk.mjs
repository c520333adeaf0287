/*
 * Refuses inside the JSON, while the HTTP status stays 200.
 */
import { it } from 'vitest'
import { road } from './mallRoad.mjs'

it('buys in the mall though each request is refused once', () => road(route => route.fulfill({ json: { code: 500, message: '系统繁忙，请稍后重试' } })), 300000)
