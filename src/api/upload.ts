import type { Answer, ApiResponse } from './types'
import { JAVA_HTTP_REQUEST_URL } from '@/config'
import * as shell from '@/shell'
import { FAILED, forMember, heed } from './request'

interface Stored { path?: string }

/** Sends a picture under a cover; the answer is its address. */
async function send(file: Blob, operation: string, fields?: Record<string, string>): Promise<Answer<string>> {
  const url = `${JAVA_HTTP_REQUEST_URL()}/scrm/file/public/kvoImg/${operation}`
  const token = shell.storage.get('java_token')
  const lift = shell.block('正在上传...')
  try {
    const { data } = await forMember(shell.upload({ url, file, name: 'files', fields, headers: { token } }))
    heed(data as ApiResponse, { isJava: true }, token)
    const { code, message, data: stored } = data as ApiResponse<Stored | Stored[]>
    // the answer to a card face may lack the code
    const path = Number(code ?? 200) === 200 && stored ? [stored].flat()[0]?.path : undefined
    return { ok: !!path, code: Number(code), message: path ? '' : message || FAILED, data: path }
  } catch {
    return { ok: false, code: 0, message: FAILED }
  } finally {
    lift()
  }
}

/** Stores a member's picture. */
export const uploadPicture = (file: Blob): Promise<Answer<string>> => send(file, 'uploadImgByQiniu?information=kvoxcx')

/** Stores the face of a member's own card; the back end's name for the field ends in a blank. */
export const uploadCardFace = (file: Blob): Promise<Answer<string>> => send(file, 'uploadProjectImg', { 'information ': '123' })
