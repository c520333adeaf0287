/** Removes the address of every picture that fails to load, so that a drawn one shows instead. */
export function replaceMissingPictures(): void {
  document.addEventListener('error', ({ target }) => {
    if (target instanceof HTMLImageElement) target.removeAttribute('src')
  }, true)
}
