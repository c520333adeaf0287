import { JAVA_HTTP_REQUEST_URL } from '@/config'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'

/** Nobody on the way may put another package in its place; what comes from this machine itself is not on the way. */
function packageAddress(): string {
  const { apkUrl } = globalData.hotUpdata
  if (!apkUrl) throw new Error('暂无可用的安装包')
  const { protocol, hostname, href } = new URL(apkUrl, JAVA_HTTP_REQUEST_URL())
  if (protocol !== 'https:' && !['localhost', '127.0.0.1'].includes(hostname)) throw new Error('下载地址不安全')
  return href
}

/** It must be the very package that the back end has announced, as far as it says. */
async function check(file: Blob): Promise<void> {
  const { size, sha256: digest } = globalData.hotUpdata.fileInfo ?? {}
  if (size && size !== file.size) throw new Error('安装包不完整')
  if (!digest) return
  const [{ sha256 }, { bytesToHex }] = await Promise.all([import('@noble/hashes/sha2.js'), import('@noble/hashes/utils.js')])
  if (bytesToHex(sha256(new Uint8Array(await file.arrayBuffer()))) !== digest.toLowerCase()) throw new Error('安装包校验失败')
}

/** Fetches the newer version, once for the whole app, and installs it. Resolves with what came in between. */
export async function installUpdate(): Promise<string> {
  if (globalData.ifDownload) return ''
  setGlobalData({ ifDownload: true, schedule: 0 })
  try {
    const file = await shell.download(packageAddress(), percent => { globalData.schedule = Math.min(percent, 100) }).catch(() => { throw new Error('下载失败，请检查网络后重试') })
    await check(file)
    await shell.phone.install!(file)
    return ''
  } catch (error) {
    return (error as Error).message
  } finally {
    globalData.ifDownload = false
  }
}
