/** What the person chooses by; older browsers don't tell when he has left it without a picture. */
let field: HTMLInputElement | undefined

/** Lets the person choose up to `count` pictures in a browser. */
export function pickPictures(count: number, source: 'camera' | 'album' | 'any'): Promise<File[]> {
  field?.remove()
  const input = field = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*', multiple: count > 1, hidden: true })
  if (source === 'camera') input.setAttribute('capture', 'environment')
  return new Promise(resolve => {
    const end = (files: File[]) => { input.remove(); resolve(files) }
    input.addEventListener('change', () => end([...input.files ?? []].slice(0, count)))
    input.addEventListener('cancel', () => end([]))
    // what nobody holds is thrown away while he still looks for a picture
    document.body.append(input)
    input.click()
  })
}

/** Hands the person a file. */
export function saveFile(file: Blob, name: string): void {
  const address = URL.createObjectURL(file)
  Object.assign(document.createElement('a'), { href: address, download: name }).click()
  setTimeout(() => URL.revokeObjectURL(address), 60000)
}
