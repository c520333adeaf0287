import { expect, it } from 'vitest'
import { replaceMissingPictures } from './pictures'

it('takes its address from a picture that can\'t be had, wherever it stands', () => {
  replaceMissingPictures()
  document.body.innerHTML = '<p><img src="/nowhere.png"></p>'
  document.querySelector('img')!.dispatchEvent(new Event('error'))
  expect(document.querySelector('img:not([src])')).toBeTruthy()
})
