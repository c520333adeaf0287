/*
 * Takes a customer through a member card with a picture of his own: the face is uploaded and cut,
 * an address chosen, the card ordered. The tests tap and read visible texts, and reach into shell
 * where a tap won't do, as for handing upload a ready picture. Bad or late answers are laid ready
 * with control.next, which has to come before the step that sends the request.
 */
import type { CropPic } from '@/packageActivity/pages/vipCard/cropPic/cropPic'
import { control } from '@sandbox/control'
import { describe, expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const UPLOAD = 'packageActivity/pages/vipCard/uploadCard/uploadCard'
const CLIP = 'packageActivity/pages/vipCard/cropPic/cropPic'
const ADDRESS = 'packageActivity/pages/vipCard/selectAddr/selectAddr'
const DONE = 'packageActivity/pages/vipCard/succDone/succDone'
const HOME = 'pages/index/index/index'
/**
 * Passes over pages marked inert, so the face on a page further down the stack isn't taken for the
 * one in front.
 */
const face = () => document.querySelector('.stack-page:not([inert]) [alt="会员卡面"]')?.getAttribute('src')
/**
 * The & and the % in the address would break a query that isn't encoded properly.
 */
const chosen = { from: 'AddressSelect', vipAddr: '浙江省A&B大厦 50%', vipName: '林小满', addrPhone: '13800000001', cardImg: '/pictures/year-1.svg' }

describe('a member card of one\'s own', () => {
  it('has the face that was uploaded last, on every page', async () => {
    const customer = await openApp(UPLOAD, { as: '13800000004' })
    await customer.taps('重新编辑卡面')
    await customer.comesTo(CLIP)
    const clip = shell.pages().at(-1)!.page as CropPic
    // Spoils the first upload, so the second one also shows that the page can be used again after
    // a failure.
    control.next('/scrm/file/public/kvoImg/uploadProjectImg', 'text')
    void clip.upload(async () => new Blob(['picture'], { type: 'image/jpeg' }))
    await customer.sees('文件上传失败')
    void clip.upload(async () => new Blob(['picture'], { type: 'image/jpeg' }))
    await customer.comesTo(UPLOAD)
    await wait(500)
    const uploaded = face()
    expect(uploaded).toContain('/scrm/file/pictures/1')
    shell.running.front = false
    await wait(100)
    shell.running.front = true
    await wait(500)
    expect(face()).toBe(uploaded)
    await customer.taps('下一步')
    await customer.comesTo(ADDRESS)
    await customer.taps('上一步')
    await customer.comesTo(UPLOAD)
    await wait(500)
    expect(face()).toBe(uploaded)
  })

  it('takes its picture by a button where a phone opens the album only at a tap', async () => {
    const opens = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(() => {})
    const customer = await openApp(CLIP, { as: '13800000004' })
    expect(opens).toHaveBeenCalledOnce()
    opens.mockImplementation(function (this: HTMLInputElement) {
      // The property is set on the element itself, because the browser's own setter takes nothing
      // but a FileList.
      Object.defineProperty(this, 'files', { value: [new File(['x'], 'face.png', { type: 'image/png' })] })
      this.dispatchEvent(new Event('change'))
    })
    await customer.taps('选择图片')
    await customer.sees('拖动图片调整位置')
  })

  it('stays as it is for whoever leaves before its picture can be cut, or while that is uploaded', async () => {
    const customer = await openApp(UPLOAD, { as: '13800000004' })
    await customer.sees('点击图片重新编辑')
    const before = face()
    await shell.open(CLIP, { selectedPath: '/pictures/year-1.svg' })
    await shell.back()
    await wait(3000)
    expect(customer.text()).not.toContain('失败')

    await shell.open(CLIP, { selectedPath: '/pictures/year-1.svg' })
    // The customer leaves after 500 ms and the answer comes after 1000, when the cutting page has
    // gone. A trip to the home page then makes the card page show itself anew.
    control.next('/scrm/file/public/kvoImg/uploadProjectImg', { delay: 1000 })
    void (shell.pages().at(-1)!.page as CropPic).upload(async () => new Blob(['picture'], { type: 'image/jpeg' }))
    await wait(500)
    await shell.back()
    await wait(3000)
    await shell.open(HOME)
    await shell.back()
    await wait(500)
    // Asking for a string as well keeps the test from passing when both faces are missing.
    expect([before, face()]).toEqual([expect.any(String), before])
  })

  it('is ordered once, though nobody heard of it', async () => {
    const customer = await openApp(ADDRESS, { as: '13800000001', query: chosen })
    await customer.sees('浙江省A&B大厦 50%')
    // The order is carried out, but its answer gets lost. The second tap must therefore end in
    // success, not in a refusal of a second card.
    control.next('/corvel/user/membershipCard/create', { done: 'none' })
    await customer.taps('完成')
    await customer.sees('保存失败')
    await wait(2500)
    await customer.taps('完成')
    await customer.sees('保存成功')
    await customer.comesTo(DONE)
    await customer.taps('返回')
    await customer.comesTo(HOME)
    await shell.open('packageActivity/pages/vipCard/vipCardIndex/vipCardIndex')
    await customer.comesTo(DONE)
  })

  it('says why there is no second one', async () => {
    const customer = await openApp(ADDRESS, { as: '13800000004', query: chosen })
    await customer.taps('完成')
    await customer.sees('每位会员限定制一张会员卡')
  })

  it('wants a tick and a picture', async () => {
    const customer = await openApp(UPLOAD, { as: '13800000001' })
    // The tick is asked for first, and the missing picture is named once that is given.
    await customer.taps('下一步')
    await customer.sees('请先同意《图片上传协议》')
    await customer.taps('我同意')
    await wait(2500)
    await customer.taps('下一步')
    await customer.sees('请先上传卡面图片')
  })
})
