/** The first page stands on the screen: what it doesn't need starts now. A page out of sight is never painted. */
export const painted = new Promise<void>(resolve => {
  requestAnimationFrame(() => setTimeout(resolve))
  setTimeout(resolve, 300)
})
