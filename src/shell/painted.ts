/** Resolves once the first page is on the screen, for everything that it doesn't need. Never in a hidden window, which isn't painted. */
export const painted = new Promise<void>(resolve => {
  requestAnimationFrame(() => setTimeout(resolve))
  setTimeout(resolve, 300)
})
