import { getMemberInfo } from '@/api'
import { getHomePageUserData } from '@/api/activ'
import { isBirthdayWeek } from '@/common/member'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** What an order brings the member who places it. */
export class MenuMember extends Model {
  level = 0
  birthdayFlag = false

  /** points for every 10 yuan paid from the balance */
  pointsRate = derived(() => this.birthdayFlag ? { 3: '1.5', 4: '2' }[this.level] ?? '1' : '1')

  /** Asks who is signed in; the checkout reads the answer from the phone's store. */
  async getMemberInfo(): Promise<void> {
    const [member, birthday] = await Promise.all([getMemberInfo({ isShowModel: true, isJump: false }), this.birthday()])
    if (!member.data) return
    this.level = Number(member.data.level)
    this.birthdayFlag = isBirthdayWeek(birthday)
    shell.storage.set('memberLevel', this.level)
    shell.storage.set('birthdayFlag', this.birthdayFlag)
  }

  private async birthday(): Promise<string> {
    const stored = shell.storage.get('birthday')
    if (stored) return stored
    const answer = await getHomePageUserData({ isShowModel: true })
    return answer.data?.birthday ?? ''
  }
}
