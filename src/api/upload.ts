import type { Answer, ApiResponse } from './types'
import { JAVA_HTTP_REQUEST_URL } from '@/config'
import * as shell from '@/shell'
import { FAILED, forMember, heed, mainToken } from './request'

interface Stored { path?: string }

/** Uploads a picture while the screen is covered; `data` is its address. */
async function send(file: Blob, operation: string, fields?: Record<string, string>): Promise<Answer<string>> {
  const url = `${JAVA_HTTP_REQUEST_URL()}/scrm/file/public/kvoImg/${operation}`
  const token = mainToken()
  const lift = shell.block('正在上传...')
  try {
    const { data } = await forMember(shell.upload({ url, file, name: 'files', fields, headers: { token } }))
    heed(data as ApiResponse, { isJava: true }, token)
    const { code, message, data: stored } = data as ApiResponse<Stored | Stored[]>
    // the answer for a card face may have no code
    const path = Number(code ?? 200) === 200 && stored ? [stored].flat()[0]?.path : undefined
    return { ok: !!path, code: Number(code), message: path ? '' : message || FAILED, data: path }
  } catch {
    return { ok: false, code: 0, message: FAILED }
  } finally {
    lift()
  }
}

/** Told when a file can't be read as a picture. */
export const UNREADABLE = '图片无法打开，请重新选择'

/** Stores a member's picture, which anybody can open by its address: redrawn first, so that it has no place or other data of the phone. */
export async function uploadPicture(file: Blob): Promise<Answer<string>> {
  const lift = shell.block('正在上传...')
  try {
    const picture = await shell.redraw(file).catch(() => undefined)
    return picture ? await send(picture, 'uploadImgByQiniu?information=kvoxcx') : { ok: false, code: 415, message: UNREADABLE }
  } finally {
    lift()
  }
}

/** Stores the picture of a member's own card, drawn by the app; the name of the back end's field does end with a blank. */
export const uploadCardFace = (file: Blob): Promise<Answer<string>> => send(file, 'uploadProjectImg', { 'information ': '123' })
