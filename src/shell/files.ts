/** The file field in use, removed by the next one, since older browsers don't tell that the customer has cancelled. */
let field: HTMLInputElement | undefined

/** Lets the customer choose up to `count` pictures in a browser. */
export function pickPictures(count: number, source: 'camera' | 'album' | 'any'): Promise<File[]> {
  field?.remove()
  const input = field = Object.assign(document.createElement('input'), { type: 'file', multiple: count > 1, hidden: true })
  // naming JPEG makes iPhones convert their HEIC pictures, which web views before iOS 17 can't draw
  input.accept = source === 'camera' ? 'image/*' : 'image/*,image/jpeg'
  if (source === 'camera') input.setAttribute('capture', 'environment')
  return new Promise(resolve => {
    const end = (files: File[]) => { input.remove(); resolve(files) }
    input.addEventListener('change', () => end([...input.files ?? []].slice(0, count)))
    input.addEventListener('cancel', () => end([]))
    // in the document, or the browser may discard the field while the customer still chooses
    document.body.append(input)
    input.click()
  })
}

/** Downloads a file to the customer's device. */
export function saveFile(file: Blob, name: string): void {
  const address = URL.createObjectURL(file)
  Object.assign(document.createElement('a'), { href: address, download: name }).click()
  setTimeout(() => URL.revokeObjectURL(address), 60000)
}
