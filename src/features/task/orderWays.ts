import type { Page } from '@/shell/page'
import { OrderType, setOrderType } from '@/common/orderType'
import { storedPosition } from '@/features/place/locationFlow'
import { ADDRESS_SELECTION, openDeliveringStore, openNearestStore, STORE_PICKER } from '@/features/store/nearestStore'
import { Model } from '@/shell/model'

interface OrderWay { name: string, open: () => unknown }

type Kind = 'code' | 'pickUp' | 'delivery' | 'mall'

const kinds: Record<string, Kind> = { 1: 'code', 6: 'code', 2: 'pickUp', 3: 'delivery' }
const kindOf = (scene: string | number): Kind => kinds[scene] ?? 'mall'

/** passed on, so that the order counts for the task */
const type = 'taskOrder'

const openCode = (page: Page) => page.open('pages/my/vipCode/vipCode')
const openMall = (page: Page) => page.open('packageMall/pages/diyPage/diyPage', { pType: 2, type })

const ways: Record<Kind, { name: string, open: (page: Page) => unknown }> = {
  code: { name: '线下会员码', open: openCode },
  pickUp: { name: '⻔店点餐-到店自提', open: page => {
    setOrderType(OrderType.takeAway)
    return storedPosition() ? openNearestStore(page) : page.open(STORE_PICKER, { type, tipsIndex: 3 })
  } },
  delivery: { name: '⻔店点餐-外送到家', open: page => {
    setOrderType(OrderType.delivery)
    return storedPosition() ? openDeliveringStore(page) : page.open(ADDRESS_SELECTION, { type })
  } },
  mall: { name: '会员商城', open: openMall },
}

/** The ways to place an order that counts for a task, without duplicates. The page that creates it places `OrderWaySheet.vue`. */
export class OrderWays extends Model {
  shown = false
  ways: OrderWay[] = []

  constructor(private readonly page: Page) { super() }

  offer(scenes: (string | number)[]): void {
    this.shown = true
    this.ways = [...new Set(scenes.map(kindOf))].map(kind => ({ name: ways[kind].name, open: () => ways[kind].open(this.page) }))
  }
}

/** Used if there is only one way: opens the choice of a store or address. */
export function openSceneAlone(page: Page, scene: string | number): void {
  const kind = kindOf(scene)
  if (kind === 'pickUp') setOrderType(OrderType.takeAway)
  if (kind === 'code') void openCode(page)
  else if (kind === 'pickUp') void page.open('packageIndex/pages/storeSelect/storeSelect')
  else if (kind === 'delivery') void page.open(ADDRESS_SELECTION)
  else void openMall(page)
}
