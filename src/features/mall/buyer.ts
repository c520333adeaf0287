import type { Offers } from './prices'
import { isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'

/** Who looks at the prices of the mall. */
export const buyer = {
  /** 0: a member whose level nobody knows; undefined: nobody is signed in */
  get level(): number | undefined { return isSignedIn() ? purse.level : undefined },

  /** Some discounts are for some levels only: where there is such a one, the level is read before anything is shown. Comes back with why it isn't known. */
  async learn(offers: Pick<Offers, 'timeLimitDiscountMallVOList'>[]): Promise<string> {
    if (!offers.some(({ timeLimitDiscountMallVOList: all }) => all?.some(({ vipRank }) => vipRank))) return ''
    if (!isSignedIn()) return '当前未登录'
    const { message } = await purse.standing.read()
    return purse.level ? '' : message
  },
}
