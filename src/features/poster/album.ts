import type { Page } from '@/shell/page'
import * as shell from '@/shell'

/** Asks for access to the album. The system only asks once; later the customer must allow it in the settings. Android gets a reason first. */
async function allowed(page: Page): Promise<boolean> {
  const state = shell.permissionState('album')
  if (state === 'granted') return true
  if (state === 'denied' || (shell.phone.platform === 'android' && !shell.storage.get('albumAuth'))) {
    const agreed = await page.modal({
      icon: 'picture',
      title: '开启相册权限',
      content: '我们需要获取你的图片管理权限，用于下载您所需的图片、上传图片信息',
      cancelText: '暂不开启',
      confirmText: '下一步',
    })
    if (!agreed) return false
    shell.storage.set('albumAuth', 1)
  }
  if (state === 'denied') await shell.openPermissionSettings('album')
  if (await shell.askPermission('album')) return true
  void page.toast('您拒绝了应用保存相册权限')
  return false
}

/** Saves the picture at an address to the phone's album and shows the result; false if that failed. */
export async function saveToAlbum(page: Page, address: string, name: string, saved = '图片保存成功'): Promise<boolean> {
  if (!await allowed(page)) return false
  try {
    await shell.savePicture(await shell.download(address), name)
    void page.toast(saved, { icon: 'success' })
    return true
  } catch {
    void page.toast('图片保存失败')
    return false
  }
}
