import { JAVA_HTTP_REQUEST_URL } from '@/config'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'

/** The address of the package; must be https, so that nobody can replace it on the way, except for this machine's own address. */
function packageAddress(): string {
  const { apkUrl } = globalData.hotUpdata
  if (!apkUrl) throw new Error('暂无可用的安装包')
  const { protocol, hostname, href } = new URL(apkUrl, JAVA_HTTP_REQUEST_URL())
  if (protocol !== 'https:' && !['localhost', '127.0.0.1'].includes(hostname)) throw new Error('下载地址不安全')
  return href
}

/** Checks size and digest of the package, if the back end has named them. */
async function check(file: Blob): Promise<void> {
  const { size, sha256: digest } = globalData.hotUpdata.fileInfo ?? {}
  if (size && size !== file.size) throw new Error('安装包不完整')
  if (!digest) return
  const [{ sha256 }, { bytesToHex }] = await Promise.all([import('@noble/hashes/sha2.js'), import('@noble/hashes/utils.js')])
  if (bytesToHex(sha256(new Uint8Array(await file.arrayBuffer()))) !== digest.toLowerCase()) throw new Error('安装包校验失败')
}

/** Downloads and installs the new version, only once at a time. Returns why that failed, else "". */
export async function installUpdate(): Promise<string> {
  if (globalData.ifDownload) return ''
  setGlobalData({ ifDownload: true, schedule: 0 })
  try {
    const file = await shell
      .download(packageAddress(), percent => {
        globalData.schedule = Math.min(percent, 100)
      })
      .catch(() => {
        throw new Error('下载失败，请检查网络后重试')
      })
    await check(file)
    await shell.phone.install!(file)
    return ''
  } catch (error) {
    return (error as Error).message
  } finally {
    globalData.ifDownload = false
  }
}
