/**
 * Lets only the newest of several calls count. An answer that a later call has overtaken comes back as
 * undefined; `drop` overtakes whatever is still on its way.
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
