/** A picture that can't be had loses its address, and the drawn one shows in its place. */
export function replaceMissingPictures(): void {
  document.addEventListener('error', ({ target }) => {
    if (target instanceof HTMLImageElement) target.removeAttribute('src')
  }, true)
}
