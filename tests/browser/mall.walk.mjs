/*
 * Runs the shared purchase undisturbed, including its accessibility checks.
 */
import { it } from 'vitest'
import { road } from './mallRoad.mjs'

it('orders a bag from the mall, pays it, follows it and gives one of two back', () => road(), 300000)
