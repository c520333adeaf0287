import type { Offers } from './prices'
import { isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'

/** The customer whose prices the mall shows. */
export const buyer = {
  /** 0: a member whose level is unknown; undefined: nobody is signed in */
  get level(): number | undefined { return isSignedIn() ? purse.level : undefined },

  /** Loads the member's level if some discounts are only for some levels. Returns why it is unknown, else "". */
  async learn(offers: Pick<Offers, 'timeLimitDiscountMallVOList'>[]): Promise<string> {
    if (!offers.some(({ timeLimitDiscountMallVOList: all }) => all?.some(({ vipRank }) => vipRank))) return ''
    if (!isSignedIn()) return '当前未登录'
    const { message } = await purse.standing.read()
    return purse.level ? '' : message
  },
}
