import type { Offers } from './prices'
import { getMemberInfo } from '@/api'
import { isSignedIn } from '@/common/session'
import { Model } from '@/shell/model'

/** Who looks at the prices of the mall. */
class Buyer extends Model {
  /** of the member, where a price asked for it; undefined: nobody is signed in */
  level: number | undefined = undefined

  /** Some discounts are for some levels only: where there is such a one, the level is read before anything is shown. Comes back with why it isn't known. */
  async learn(offers: Pick<Offers, 'timeLimitDiscountMallVOList'>[]): Promise<string> {
    if (!offers.some(({ timeLimitDiscountMallVOList: all }) => all?.some(({ vipRank }) => vipRank))) return ''
    const { data, message } = isSignedIn() ? await getMemberInfo({ isShowModel: true, isJump: false }) : { message: '当前未登录' }
    // a member whose level nobody knows has none
    this.level = isSignedIn() ? Number(data?.level ?? this.level ?? 0) : undefined
    return data ? '' : message
  }
}

export const buyer = new Buyer()
