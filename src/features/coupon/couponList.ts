import type { CouponPage, UserCoupon } from '@/api/records/wallet'
import type { PageNumber } from '@/common/pager'
import { getCouponList } from '@/api/coupon'
import { USUAL } from '@/api/endpoint'
import { Pager } from '@/common/pager'
import { derived, Model } from '@/shell/model'

/** Where coupons are used, and the field of the answer that counts them. */
const scenarios = [
  { type: undefined, name: '全部', count: 'total' },
  { type: 0, name: '到店使用', count: 'useInStore' },
  { type: 1, name: '外卖点餐', count: 'takeawayOrder' },
  { type: 2, name: '充值使用', past: '充值赠送', count: 'rechargeGift' },
  { type: 3, name: '会员商城', count: 'membershipGift' },
] as const satisfies { type?: number, name: string, past?: string, count: keyof NonNullable<CouponPage['couponSum']> }[]

/** The member's usable or expired coupons, with tabs for where they are used. */
export class CouponList extends Model {
  chosen = 0
  private couponSum: NonNullable<CouponPage['couponSum']> = {}
  pager = new Pager<UserCoupon>(page => this.read(page))

  readonly names = derived(() =>
    scenarios.map(one => {
      const name = !this.usable && 'past' in one ? one.past : one.name
      const number = this.couponSum[one.count]
      return number === undefined ? name : `${name} ${number >= 99 ? '99+' : number}`
    }),
  )

  /** all coupons are loaded; equal ones are one entry with a `count` */
  readonly isWhole = derived(
    () => !this.pager.loading && !this.pager.failure && this.pager.list.reduce((sum, { count = 1 }) => sum + count, 0) === this.pager.total,
  )

  constructor(private readonly usable: 0 | 1) {
    super()
  }

  chooseState(index: number): void {
    this.chosen = index
    void this.pager.start()
  }

  /** `total` counts single coupons and not entries, so the list ends with a page that isn't full. */
  private async read(page: PageNumber) {
    const answer = await getCouponList({ ...USUAL, usable: this.usable, writeOffScenario: scenarios[this.chosen]!.type, isShowModel: false, ...page })
    // a missing count doesn't replace the last one
    const { data } = answer
    Object.assign(this.couponSum, data?.couponSum)
    return { ...answer, data: data && { ...data, hasNextPage: (data.list ?? []).length >= page.pageSize } }
  }
}
