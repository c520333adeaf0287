import type { UserProfile } from '@/api/records/member'
import type { Query } from '@/shell'
import { getReceiveBirthdayBenefits, getUserInfoSetting, unBind, userInfoEdit } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { mainToken } from '@/api/request'
import { uploadPicture } from '@/api/upload'
import { now } from '@/common/clock'
import { dayText } from '@/common/date'
import { held } from '@/common/locked'
import { yuanText } from '@/common/money'
import { getLoginToken_ali } from '@/common/oneClick'
import { currentUser, isSignedIn, signOut } from '@/common/session'
import { purse } from '@/features/member/purse'
import { forgetPosition } from '@/features/place/locationFlow'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** Fields that the member types. */
export const texts = {
  nickName: { title: '修改昵称', placeholder: '请填写新昵称', name: '昵称' },
  memberName: { title: '修改姓名', placeholder: '请填写姓名', name: '姓名' },
  mailbox: { title: '修改邮箱', placeholder: '请填写邮箱', name: '邮箱' },
  regularAddress: { title: '修改常住地', placeholder: '请填写常住地', name: '常住地' },
}
export type TextField = keyof typeof texts

export const genders = ['男', '女']

/** only checks the beginning of the text */
const MAILBOX = /^[\w.-]+@[\w-]+(?:\.[\w-])+/

/** ms for which the question about deleting the account waits for the balance */
const LONGEST = 2000

/** ms; whoever confirms sooner was still tapping when the question came, and is asked again */
const UNREAD = 1000

/** The newest save and the token of its member; outlives the page, which may close before the save ends. */
let saving: { token: string, done?: Promise<unknown> } = { token: '' }

/** The member's profile. Each change is saved at once. */
export class MySet extends Page {
  /** undefined until loaded; nothing can be saved before */
  userInfo: UserProfile | undefined = undefined
  failure = ''
  private modifyBirthday = false
  private claimsBirthday = false

  /** the field that is being changed */
  popupType: TextField | 'birthday' | 'gender' | 'headPortrait' | '' = ''
  input = ''

  readonly birthdayFixed = derived(() => !!this.userInfo?.birthday && !this.modifyBirthday)
  readonly gender = derived(() => genders[(this.userInfo?.gender ?? 0) - 1] ?? '')

  onLoad({ isBirthday }: Query) {
    this.claimsBirthday = !!isBirthday
    void this.load()
  }

  onSignedIn() { return this.load() }

  /** Loads the profile; returns why that failed, else "". */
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

  /** Asks before the first birthday is saved, since it may not be changeable later. */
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

  /** Saves one change after another: each one sends the whole profile, and would undo a change that runs at the same time. */
  async save(change: Partial<UserProfile>) {
    if (!isSignedIn()) return getLoginToken_ali()
    const token = mainToken()
    const earlier = saving.token === token ? saving.done : undefined
    const lift = shell.block('加载中...')
    saving = { token, done: Promise.allSettled([earlier]).finally(lift).then(() => this.write(change)) }
    await saving.done
  }

  /** Loads the profile, changes it and sends it back, since it may have been changed elsewhere. */
  private async write(change: Partial<UserProfile>) {
    const refusal = await this.load()
    if (refusal) return this.toast(refusal)
    const { headPortrait, nickName, gender, mailbox, birthday, regularAddress, memberName } = { ...this.userInfo, ...change }
    const { ok, message } = await userInfoEdit({ headPortrait, nickName, gender, mailbox, birthday, regularAddress, memberName, ...USUAL })
    if (!ok) return this.toast(message)
    // shown at once, in case the profile can't be loaded again
    Object.assign(this.userInfo!, change)
    this.popupType = ''
    if (birthday) shell.storage.set('birthday', birthday)
    void this.toast('修改成功', { icon: 'success' })
    if (globalData.isUpgraded && birthday && this.claimsBirthday && (await getReceiveBirthdayBenefits({ phone: '' })).ok) void this.toast('领取成功')
    await this.load()
  }

  unbind = held(this, async () => {
    if (!isSignedIn()) return getLoginToken_ali()
    const lift = shell.block('加载中...')
    const balance = await Promise.race([purse.account.read({ isQuiet: true }), this.wait(LONGEST)])
    lift()
    const left = balance?.data && purse.balance ? `您的账户还有余额￥${yuanText(purse.balance)}。` : ''
    const content = `${left}注销后，账户余额、礼品卡、积分、优惠券和会员等级都将清空，未完成的订单和周期购也会一并失效，无法恢复。`
    let asked: number
    do {
      asked = now()
      if (!await this.modal({ title: '确定注销账号吗？', content, confirmText: '确定注销', cancelText: '再想想' })) return
    } while (now() - asked < UNREAD)
    const { ok, code, message } = await unBind({ ...USUAL })
    // after a lost answer the account may be deleted; then its token is refused
    if (!ok && !code) await currentUser({ ...IN_PASSING })
    if (!ok && (code || isSignedIn())) return this.toast(message)
    forgetPosition()
    await signOut('pages/my/my-index/my-index')
  })
}
