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

/** Puts a picture into the phone's album, which has to be open to the app. */
export function savePicture(picture: Blob, name: string): void {
  const address = URL.createObjectURL(picture)
  const ending = picture.type.match(/\w+$/)?.[0].replace('xml', 'svg') ?? 'png'
  Object.assign(document.createElement('a'), { href: address, download: `${name}.${ending}` }).click()
  setTimeout(() => URL.revokeObjectURL(address), 60000)
}
