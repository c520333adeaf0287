import { expect, it, vi } from 'vitest'
import { browserPhone } from './browserPhone'

it.each([
  ['in China, whose maps are shifted', [30.25961, 120.13026], [30.257318, 120.135018]],
  ['elsewhere', [52.5, 13.4], [52.5, 13.4]],
])('finds the customer on the map %s', async (_, [latitude, longitude], [north, east]) => {
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition: (found: (position: object) => void) => found({ coords: { latitude, longitude } }) } })
  const place = await browserPhone.getPosition()
  vi.unstubAllGlobals()
  expect(place.latitude).toBeCloseTo(north!, 5)
  expect(place.longitude).toBeCloseTo(east!, 5)
})
