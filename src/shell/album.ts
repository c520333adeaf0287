import { askPermission } from './device'

/** Lets the person take or choose up to `count` pictures; none when nothing came of it. To be called by a tap. */
export function choosePictures(count: number, source: 'camera' | 'album' | 'any' = 'any'): Promise<File[]> {
  return new Promise(resolve => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*', multiple: count > 1 })
    if (source === 'camera') input.setAttribute('capture', 'environment')
    input.addEventListener('change', () => resolve([...input.files ?? []].slice(0, count)))
    input.addEventListener('cancel', () => resolve([]))
    input.click()
  })
}

/** Lets the person take or choose one picture; undefined when none came of it. */
export async function choosePicture(source: 'camera' | 'album'): Promise<File | undefined> {
  return (await choosePictures(1, source))[0]
}

/** Puts a picture into the phone's album; rejects when the person doesn't allow it. */
export async function savePicture(picture: Blob, name: string): Promise<void> {
  if (!await askPermission('album')) throw new Error('The album is closed to this app')
  const address = URL.createObjectURL(picture)
  Object.assign(document.createElement('a'), { href: address, download: name }).click()
  setTimeout(() => URL.revokeObjectURL(address), 60000)
}
