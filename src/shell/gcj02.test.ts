import { expect, it } from 'vitest'
import { toGcj02 } from './gcj02'

it.each([
  ['杭州', [30.25961, 120.13026], [30.257318, 120.135018]],
  ['上海', [31.23037, 121.4737], [31.228428, 121.478223]],
  ['北京', [39.909, 116.397], [39.910403, 116.403244]],
  ['乌鲁木齐', [43.8, 87.6], [43.801212, 87.602839]],
  ['香港', [22.3, 114.17], [22.297254, 114.174964]],
  ['Berlin', [52.5, 13.4], [52.5, 13.4]],
] as const)('finds %s on a map of China', (_, [latitude, longitude], [north, east]) => {
  const place = toGcj02({ latitude, longitude })
  expect(place.latitude).toBeCloseTo(north, 5)
  expect(place.longitude).toBeCloseTo(east, 5)
})
