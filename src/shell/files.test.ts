import { expect, it } from 'vitest'
import { pickPictures } from './files'

const fields = () => document.querySelectorAll<HTMLInputElement>('input[type="file"]')

it('holds a choice until the person has made it, and none that he has left without a word', async () => {
  void pickPictures(1, 'any')
  const choice = pickPictures(2, 'camera')
  const [field, ...others] = fields()
  expect([field!.multiple, field!.getAttribute('capture'), others]).toEqual([true, 'environment', []])
  const files = ['1.png', '2.png', '3.png'].map(name => new File(['x'], name))
  Object.defineProperty(field, 'files', { value: files })
  field!.dispatchEvent(new Event('change'))
  expect(await choice).toEqual(files.slice(0, 2))
  expect(fields()).toHaveLength(0)
})
