/** BD-09 to GCJ-02, as [longitude, latitude]. */
export function bd09togcj02(longitude: number, latitude: number): [number, number] {
  const k = Math.PI * 3000 / 180
  const x = longitude - 0.0065
  const y = latitude - 0.006
  const z = Math.sqrt(x * x + y * y) - 0.00002 * Math.sin(y * k)
  const theta = Math.atan2(y, x) - 0.000003 * Math.cos(x * k)
  return [z * Math.cos(theta), z * Math.sin(theta)]
}

/** Metres between two points. */
export function getDistance(latitude1 = 0, longitude1 = 0, latitude2 = 0, longitude2 = 0): number {
  const radians = (degrees: number) => degrees * Math.PI / 180
  const [a, b] = [radians(latitude1), radians(latitude2)]
  const across = Math.sin((a - b) / 2) ** 2 + Math.cos(a) * Math.cos(b) * Math.sin(radians(longitude1 - longitude2) / 2) ** 2
  return 12756274 * Math.asin(Math.sqrt(across))
}
