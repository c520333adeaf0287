import type { Page } from '@/shell/page'
import { openRoute } from '@/common/links'
import { OrderType, setOrderType } from '@/common/orderType'
import { ADDRESS_SELECTION } from '@/features/store/nearestStore'
import { wishCoupon } from './couponWish'

interface Usable {
  /** used: 0 and 4 in a store, 1 for a delivery, 2 for a recharge, 3 in the mall */
  writeOffScenario?: number
  /** page on which a mall coupon is used */
  url?: string
  /** number of the coupon; absent until it was issued */
  couponBillNo?: string
}

/** Opens the checkout for a coupon and hands it over. True: it is for a store, so the customer must first choose how to order. */
export function jumpUse(page: Page, { writeOffScenario, couponBillNo, url }: Usable): boolean {
  const hand = (kind: Parameters<typeof wishCoupon>[0]) => { if (couponBillNo) wishCoupon(kind, couponBillNo) }
  switch (writeOffScenario) {
    case 0: case 4:
      hand('store')
      return true
    case 1:
      hand('store')
      setOrderType(OrderType.delivery)
      void page.open(ADDRESS_SELECTION)
      break
    case 2:
      hand('recharge')
      void page.open('packageMy/pages/my-rechargePage/my-rechargePage')
      break
    case 3:
      hand('mall')
      void (url ? openRoute(url) : page.open('packageMall/pages/diyPage/diyPage', { pageType: 2 }))
  }
  return false
}
