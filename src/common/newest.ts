/**
 * Keeps only the newest of several calls: an answer comes back as undefined if a later call was made
 * meanwhile. `drop` discards all answers that are still on their way.
 *
 *   private reading = newest()
 *   const answer = await this.reading(getOrderDetail({ orderNo }))
 *   if (!answer) return
 */
export function newest() {
  let last = 0
  const only = async <T>(call: Promise<T>): Promise<T | undefined> => {
    const mine = ++last
    const answer = await call
    return mine === last ? answer : undefined
  }
  return Object.assign(only, { drop: () => { last++ } })
}
