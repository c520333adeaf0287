import type { Position } from './phone'

/** m: the longer half axis of the earth's ellipsoid */
const AXIS = 6378245
/** its eccentricity, squared */
const ECCENTRICITY = 0.006693421622966

/** A sum of sine waves, each with its height and length. */
const waves = (at: number, ...all: [height: number, length: number][]) => all.reduce((sum, [height, length]) => sum + height * Math.sin(at * Math.PI / length), 0) * 2 / 3

/** Converts a satellite position (WGS-84) to the one that maps of China use; both are the same elsewhere. */
export function toGcj02({ latitude, longitude }: Position): Position {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271) return { latitude, longitude }
  const [x, y] = [longitude - 105, latitude - 35]
  const both = 0.1 * x * y + waves(x, [20, 1 / 6], [20, 1 / 2])
  const north = -100 + 2 * x + 3 * y + 0.2 * y * y + 0.2 * Math.sqrt(Math.abs(x)) + both + waves(y, [20, 1], [40, 3], [160, 12], [320, 30])
  const east = 300 + x + 2 * y + 0.1 * x * x + 0.1 * Math.sqrt(Math.abs(x)) + both + waves(x, [20, 1], [40, 3], [150, 12], [300, 30])
  const radians = latitude * Math.PI / 180
  const flatness = 1 - ECCENTRICITY * Math.sin(radians) ** 2
  return {
    latitude: latitude + north * 180 * flatness ** 1.5 / (AXIS * (1 - ECCENTRICITY) * Math.PI),
    longitude: longitude + east * 180 * Math.sqrt(flatness) / (AXIS * Math.cos(radians) * Math.PI),
  }
}
