/** The first page stands on the screen: what it doesn't need starts now. A page out of sight is never painted. */
export const painted = new Promise<void>(resolve => {
  requestAnimationFrame(() => setTimeout(resolve))
  setTimeout(resolve, 300)
})

/** Fetches code that the first page doesn't need at once. Where it doesn't come it is asked for again, ever more seldom. */
export async function late<T>(load: () => Promise<T>): Promise<T> {
  for (let wait = 1000; ; wait *= 2) {
    try { return await load() } catch { await new Promise(resolve => setTimeout(resolve, wait)) }
  }
}
