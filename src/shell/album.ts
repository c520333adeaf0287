import type { Phone } from './phone'
import { phone } from './phone'

/** Lets the person take or choose up to `count` pictures; none when nothing came of it. To be called by a tap. */
export function choosePictures(count: number, source: Parameters<Phone['choosePictures']>[1] = 'any'): Promise<File[]> {
  return phone.choosePictures(count, source)
}

/** Lets the person take or choose one picture; undefined when none came of it. */
export async function choosePicture(source: 'camera' | 'album'): Promise<File | undefined> {
  return (await choosePictures(1, source))[0]
}

/** Puts a picture into the phone's album, which has to be open to the app. */
export function savePicture(picture: Blob, name: string): Promise<void> {
  const ending = picture.type.match(/\w+$/)?.[0].replace('xml', 'svg') ?? 'png'
  return phone.savePicture(picture, `${name}.${ending}`)
}
