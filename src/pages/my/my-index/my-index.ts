import type { UserSummary } from '@/api/records/member'
import { getCurrent, getDecorationByType, getReceiveBirthdayBenefits, getShowMember, getShowReceiveBirthdayBenefits, getUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { getShowSuperscript } from '@/api/task'
import { openRoute } from '@/common/links'
import { held } from '@/common/locked'
import { makePhone } from '@/common/makePhone'
import { newest } from '@/common/newest'
import { Reading } from '@/common/reading'
import { currentUser, isSignedIn } from '@/common/session'
import { FRANCHISE_APP_ID, SERVICE_HOTLINE } from '@/config'
import { purse } from '@/features/member/purse'
import { resumeRecharges } from '@/features/order/recharges'
import { Rewards } from '@/features/reward/rewards'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** An entry of the decorated list of services. */
interface ServiceGridEntry {
  name: string
  icon?: string
  /** a route; 1: customer service, "jiameng": the franchise mini-program */
  url: string | number
  show?: boolean
  /** 7: has a dot if the privacy policy has changed */
  index?: number
  /** for an invitation: the id of its activity */
  data?: { id?: number | string }
}

const ABOUT = '/packageMy/pages/my-about/my-about'
const ADDRESSES = '/packageMy/pages/addressList/addressList'
const INVITATION = '/packageMy/pages/my-invite/my-invite'
const PROFILE = '/packageMy/pages/my-set/my-set'

/** The "my" tab: the member's balance, coupons and points, and links to his pages. */
export class MyIndex extends Page {
  leadsTo = ['packageMy/pages/my-level/my-level', 'packageIndex/pages/integralList/integralList', 'pages/my/vipCode/vipCode'] as const

  readonly signedIn = derived(isSignedIn)
  nickName = ''
  user: Partial<UserSummary['user']> = {}
  isUpgraded = false
  isBirthday = false
  /** the task centre has a reward */
  redShow = false
  isRead: number | undefined = undefined
  changeTips: number | undefined = undefined
  decoration = new Reading(this, () => getDecorationByType({ pageType: 11 }))
  /** the explanation for the phone permission is open */
  explaining = false
  scrolled = false
  rewards = new Rewards(this)

  readonly services = derived(() => (this.decoration.data?.diypagePageDetailDTOList ?? [])
    .filter(({ moduleCode }) => moduleCode === 'my_index')
    .map(({ data = [] }) => (data as unknown as ServiceGridEntry[]).filter(({ show }) => show !== false)))

  readonly newPolicy = derived(() => this.isRead === 0 && this.changeTips === 1)

  private reading = newest()

  onLoad() { return this.decoration.load() }

  onShow() {
    this.isUpgraded = globalData.isUpgraded
    if (this.signedIn) this.onSignedIn()
    else this.reading.drop()
  }

  onSignedIn() {
    void this.rewards.automaticReward()
    void this.getShowSuperscript()
    void this.getRedisByUserInfo()
    void this.getCurrent()
    // shows a recharge that was paid after the customer had left its page
    void resumeRecharges(this)
  }

  onPageScroll(top: number) { this.scrolled = top > 40 }

  async getShowSuperscript() {
    const { ok, data } = await getShowSuperscript()
    if (ok) this.redShow = !!data
  }

  async getCurrent() {
    const { data } = await getCurrent()
    if (data) { this.isRead = data.isRead; this.changeTips = data.changeTips }
  }

  async getRedisByUserInfo() {
    const user = await this.reading(currentUser({ ...IN_PASSING, ...USUAL }))
    if (!user) return
    // hides the data of the former member
    if (user.mobile !== this.user.mobile) this.user = {}
    this.nickName = user.nickName ?? ''
    void this.getShowMember()
    void purse.account.read()
    void purse.sums.read()
    void this.getUserInfo()
    void this.getShowReceiveBirthdayBenefits()
  }

  async getShowMember() {
    const { ok, data } = await getShowMember({ isUnseen: true })
    if (!ok) return
    globalData.isUpgraded = this.isUpgraded = data === 1
    await this.getMemberInfo()
  }

  async getMemberInfo() {
    const { code, data, message } = await purse.standing.read()
    if (!data && code && this.signedIn) void this.toast(message)
  }

  async getUserInfo() {
    const { data } = await getUserInfo({ ...USUAL, ...IN_PASSING })
    if (data?.user?.mobile) this.user = data.user
  }

  async getShowReceiveBirthdayBenefits() {
    const { ok, data } = await getShowReceiveBirthdayBenefits({ phone: '', isUnseen: true })
    if (ok) this.isBirthday = !!data
  }

  goNav({ url, data }: Pick<ServiceGridEntry, 'url' | 'data'>) {
    if (url === 'jiameng') return void shell.openMiniProgram(FRANCHISE_APP_ID(), 'pages/index/index')
    if (String(url) === '1') return this.checkPhoneCall()
    const link = String(url)
    if (link !== ABOUT && !this.signedIn) return void this.toast(link === ADDRESSES ? '收货地址跟帐号绑定,请登录后查看' : '请先登录', { duration: 1000 })
    if (link === INVITATION) return void this.open('packageMy/pages/my-invite/my-invite', { activityId: data?.id })
    void openRoute(link)
  }

  /** Calls the customer service; first explains why the phone asks for a permission. */
  checkPhoneCall() {
    if (shell.storage.get('phoneCall')) void makePhone(SERVICE_HOTLINE())
    else this.explaining = true
  }

  authSubmit() {
    this.explaining = false
    shell.storage.set('phoneCall', 1)
    void makePhone(SERVICE_HOTLINE())
  }

  /** Claims the birthday gift; without a birthday, opens the profile first. */
  goBirthday = held(this, async () => {
    if (!this.user.mobile) return
    if (!this.user.birthday) return this.goNav({ url: `${PROFILE}?isBirthday=true` })
    const { ok, message } = await getReceiveBirthdayBenefits({ phone: '' })
    void this.toast(ok ? '领取成功' : message)
    await this.getShowReceiveBirthdayBenefits()
  })
}
