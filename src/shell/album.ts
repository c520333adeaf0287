import type { Phone } from './phone'
import { phone } from './phone'

/** Lets the customer take or choose up to `count` pictures; none if he cancels. Must be called by a tap. */
export function choosePictures(count: number, source: Parameters<Phone['choosePictures']>[1] = 'any'): Promise<File[]> {
  return phone.choosePictures(count, source)
}

/** Lets the customer take or choose one picture; undefined if he cancels. */
export async function choosePicture(source: 'camera' | 'album'): Promise<File | undefined> {
  return (await choosePictures(1, source))[0]
}

/** Saves a picture to the phone's album; needs the permission for it. */
export function savePicture(picture: Blob, name: string): Promise<void> {
  const ending = picture.type.match(/\w+$/)?.[0].replace('xml', 'svg') ?? 'png'
  return phone.savePicture(picture, `${name}.${ending}`)
}
