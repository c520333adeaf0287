import { isWaiting } from './network'

const isLoading = (image: HTMLImageElement) => {
  if (image.complete) return false
  const { width, top, bottom } = image.getBoundingClientRect()
  return width > 0 && top < innerHeight && bottom > 0
}

/** Resolves once all answers have arrived and the pictures on the screen are loaded, or after 10 s. */
export async function screenLoaded(): Promise<void> {
  for (let tries = 0; tries < 50 && (isWaiting() || [...document.querySelectorAll('img')].some(isLoading)); tries++) {
    await new Promise(resolve => setTimeout(resolve, 200))
  }
}

/** Removes the address of every picture that fails to load, so that a drawn one shows instead. */
export function replaceMissingPictures(): void {
  document.addEventListener('error', ({ target }) => {
    if (target instanceof HTMLImageElement) target.removeAttribute('src')
  }, true)
}
