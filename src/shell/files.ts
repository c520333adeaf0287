/** Ends the choice that is still open: older browsers don't tell when the person has left it. */
let leave = () => {}

/** Lets the person choose up to `count` pictures in a browser. */
export function pickPictures(count: number, source: 'camera' | 'album' | 'any'): Promise<File[]> {
  leave()
  return new Promise(resolve => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*', multiple: count > 1, hidden: true })
    if (source === 'camera') input.setAttribute('capture', 'environment')
    const end = (files: File[]) => { input.remove(); resolve(files) }
    leave = () => end([])
    input.addEventListener('change', () => end([...input.files ?? []].slice(0, count)))
    input.addEventListener('cancel', leave)
    // what nobody holds is thrown away while the person still looks for a picture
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
