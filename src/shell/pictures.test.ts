import { expect, it, vi } from 'vitest'
import { replaceMissingPictures } from './pictures'

it('takes its address from a picture that can\'t be had, wherever it stands, until it can', () => {
  vi.useFakeTimers()
  const asked: HTMLImageElement[] = []
  vi.stubGlobal('Image', class {
    constructor() { return asked[asked.length] = document.createElement('img') }
  })
  replaceMissingPictures()
  document.body.innerHTML = '<p><img src="/milk.png"></p>'
  const image = document.querySelector('img')!
  image.dispatchEvent(new Event('error'))
  expect(image.hasAttribute('src')).toBe(false)
  vi.advanceTimersByTime(60000)
  asked[0]!.dispatchEvent(new Event('error'))
  vi.advanceTimersByTime(60000)
  asked[1]!.dispatchEvent(new Event('load'))
  expect(image.src).toContain('/milk.png')
  vi.useRealTimers()
  vi.unstubAllGlobals()
})
