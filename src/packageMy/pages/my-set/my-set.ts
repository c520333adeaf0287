import type { UserProfile } from '@/api/records/member'
import type { Query } from '@/shell'
import { getReceiveBirthdayBenefits, getUserInfoSetting, unBind, userInfoEdit } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { mainToken } from '@/api/request'
import { uploadPicture } from '@/api/upload'
import { dayText } from '@/common/date'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { currentUser, isSignedIn, signOut } from '@/common/session'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** What the member writes himself, one field at a time. */
export const texts = {
  nickName: { title: '修改昵称', placeholder: '请填写新昵称', name: '昵称' },
  memberName: { title: '修改姓名', placeholder: '请填写姓名', name: '姓名' },
  mailbox: { title: '修改邮箱', placeholder: '请填写邮箱', name: '邮箱' },
  regularAddress: { title: '修改常住地', placeholder: '请填写常住地', name: '常住地' },
}
export type TextField = keyof typeof texts

export const genders = ['男', '女']

/** Only its beginning has to be one. */
const MAILBOX = /^[\w.-]+@[\w-]+(?:\.[\w-])+/

/** The newest save, and the sign-in that it belongs to: its page may have closed before it is through. */
let saving: { token: string, done?: Promise<unknown> } = { token: '' }

/** The member's profile. Each change is saved at once. */
export class MySet extends Page {
  /** undefined until it has been loaded: nothing may be saved before */
  userInfo: UserProfile | undefined = undefined
  failure = ''
  private modifyBirthday = false
  private claimsBirthday = false

  /** what is being changed, in a pop-up or a sheet of its own */
  popupType: TextField | 'birthday' | 'gender' | 'headPortrait' | '' = ''
  input = ''

  readonly birthdayFixed = derived(() => !!this.userInfo?.birthday && !this.modifyBirthday)
  readonly gender = derived(() => genders[(this.userInfo?.gender ?? 0) - 1] ?? '')

  onLoad({ isBirthday }: Query) {
    this.claimsBirthday = !!isBirthday
    void this.load()
  }

  onSignedIn() { return this.load() }

  /** Why it can't be read; nothing if it was. */
  async load(): Promise<string> {
    const { data, message } = await getUserInfoSetting({ ...USUAL })
    if (data?.user) { this.userInfo = data.user; this.modifyBirthday = !!data.modifyBirthday }
    const refusal = data?.user ? '' : message || '加载失败'
    this.failure = this.userInfo ? '' : refusal
    return refusal
  }

  edit(field: TextField) {
    this.input = this.userInfo?.[field] ?? ''
    this.popupType = field
  }

  async confirm(field: TextField) {
    const text = this.input.trim()
    if (field === 'mailbox' && !MAILBOX.test(text)) return this.toast('请输入正确的邮箱格式')
    if (!text) return this.toast(`请输入${texts[field].name}`)
    await this.save({ [field]: text })
  }

  /** The first one may be final. */
  async changeBirthday(birthday: string) {
    const first = !this.userInfo?.birthday
    if (first && !await this.modal({ title: `您的生日是${dayText(birthday)}吗？`, content: '保存后可能无法再修改', confirmText: '是的', cancelText: '再看看' })) return
    await this.save({ birthday })
  }

  async changePicture(file: File) {
    const { data, message } = await uploadPicture(file)
    if (data) await this.save({ headPortrait: data })
    else void this.toast(message)
  }

  /** One after the other: each takes the whole profile along, and would undo the one that it overtakes. */
  async save(change: Partial<UserProfile>) {
    if (!isSignedIn()) return getLoginToken_ali()
    const token = mainToken()
    const earlier = saving.token === token ? saving.done : undefined
    const lift = shell.block('加载中...')
    saving = { token, done: Promise.allSettled([earlier]).finally(lift).then(() => this.write(change)) }
    await saving.done
  }

  /** The profile is sent as it is by now: it may have been changed elsewhere. A change that is refused changes nothing. */
  private async write(change: Partial<UserProfile>) {
    const refusal = await this.load()
    if (refusal) return this.toast(refusal)
    const { headPortrait, nickName, gender, mailbox, birthday, regularAddress, memberName } = { ...this.userInfo, ...change }
    const { ok, message } = await userInfoEdit({ headPortrait, nickName, gender, mailbox, birthday, regularAddress, memberName, ...USUAL })
    if (!ok) return this.toast(message)
    // shown although it may not be read again now
    Object.assign(this.userInfo!, change)
    this.popupType = ''
    if (birthday) shell.storage.set('birthday', birthday)
    void this.toast('修改成功', { icon: 'success' })
    if (globalData.isUpgraded && birthday && this.claimsBirthday && (await getReceiveBirthdayBenefits({ phone: '' })).ok) void this.toast('领取成功')
    await this.load()
  }

  unbind = held(this, async () => {
    if (!isSignedIn()) return getLoginToken_ali()
    const content = '注销后，账户余额、积分、优惠券和会员等级都将清空，无法恢复。'
    if (!await this.modal({ title: '确定注销账号吗？', content, confirmText: '确定注销', cancelText: '再想想' })) return
    const { ok, code, message } = await unBind({ ...USUAL })
    // without an answer the account may be gone all the same, and its sign-in with it
    if (!ok && !code) await currentUser({ ...IN_PASSING })
    if (!ok && (code || isSignedIn())) return this.toast(message)
    await signOut('pages/my/my-index/my-index')
  })
}
