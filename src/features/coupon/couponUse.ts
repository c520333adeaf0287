import type { Page } from '@/shell/page'
import { openRoute } from '@/common/links'
import { OrderType, setOrderType } from '@/common/orderType'
import { ADDRESS_SELECTION } from '@/features/store/nearestStore'
import * as shell from '@/shell'

interface Usable {
  /** 0 or 4 in a store, 1 delivered, 2 a recharge, 3 the mall */
  writeOffScenario?: number
  /** of the mall: the page on which it is used */
  url?: string
  /** which one it is, where that is known already */
  couponBillNo?: string
}

/** Hands a coupon to the checkout that takes it, and leads there. True: it is for a store, where the customer still chooses how he orders. */
export function jumpUse(page: Page, { writeOffScenario, couponBillNo, url }: Usable): boolean {
  const hand = (key: 'couponBillNoToUse' | 'couponBillNoToUseRecharge' | 'couponBillNoToUseMall') => { if (couponBillNo) shell.storage.set(key, couponBillNo) }
  switch (writeOffScenario) {
    case 0: case 4:
      hand('couponBillNoToUse')
      return true
    case 1:
      hand('couponBillNoToUse')
      setOrderType(OrderType.delivery)
      void page.open(ADDRESS_SELECTION)
      break
    case 2:
      hand('couponBillNoToUseRecharge')
      void page.open('packageMy/pages/my-rechargePage/my-rechargePage')
      break
    case 3:
      hand('couponBillNoToUseMall')
      void (url ? openRoute(url) : page.open('packageMall/pages/diyPage/diyPage', { pageType: 2 }))
  }
  return false
}
