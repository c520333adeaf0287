import { readStanding } from '@/common/standing'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** What an order brings the member who places it. */
export class MenuMember extends Model {
  level = 0
  birthdayFlag = false

  /** points for every 10 yuan paid from the balance */
  pointsRate = derived(() => this.birthdayFlag ? { 3: '1.5', 4: '2' }[this.level] ?? '1' : '1')

  async getMemberInfo(): Promise<void> {
    const member = await readStanding()
    if (member) Object.assign(this, { level: Number(member.level), birthdayFlag: shell.storage.get('birthdayFlag') })
  }
}
