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

/** Asks for a lost picture again after `wait` ms, and later once more. */
function askAgain(image: HTMLImageElement, address: string, wait = 3000): void {
  // loaded aside, so that the drawn picture stays until then
  const copy = new Image()
  copy.onload = () => { if (!image.hasAttribute('src')) image.src = address }
  copy.onerror = () => { if (wait < 10000) askAgain(image, address, 4 * wait) }
  setTimeout(() => { copy.src = address }, wait)
}

/** Removes the address of every picture that fails to load, so that a drawn one shows instead, at least for a while. */
export function replaceMissingPictures(): void {
  document.addEventListener('error', ({ target }) => {
    if (!(target instanceof HTMLImageElement) || !target.hasAttribute('src')) return
    const { src } = target
    target.removeAttribute('src')
    askAgain(target, src)
  }, true)
}
