import type { Answer, ApiResponse } from './types'
import { JAVA_HTTP_REQUEST_URL } from '@/config'
import * as shell from '@/shell'
import { FAILED, forMember } from './request'

/** Stores a member's picture; the answer is its address. */
export async function uploadPicture(file: Blob): Promise<Answer<string>> {
  const url = `${JAVA_HTTP_REQUEST_URL()}/scrm/file/public/kvoImg/uploadImgByQiniu?information=kvoxcx`
  const lift = shell.block('正在上传...')
  try {
    const { data } = await forMember(shell.upload({ url, file, name: 'files', headers: { token: shell.storage.get('java_token') } }))
    const { code, message, data: pictures } = data as ApiResponse<{ path?: string }[]>
    const path = Number(code) === 200 ? pictures?.[0]?.path : undefined
    return { ok: !!path, code, message: path ? '' : message || FAILED, data: path }
  } catch {
    return { ok: false, code: 0, message: FAILED }
  } finally {
    lift()
  }
}
