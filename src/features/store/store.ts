import type { StoreInfo } from '@/api/records/store'
import type { Position } from '@/shell'
import { now } from '@/common/clock'
import { bd09togcj02, getDistance } from '@/common/geo'
import { globalData } from '@/globalData'
import { isWithin } from './openHours'

/** The main store, which gets orders without a chosen store: full code */
export const MAIN_STORE_SN = '310038883'
/** short code of the main store */
export const MAIN_STORE = '8883'

/** ms; after a longer absence prices may have changed, and the customer may be elsewhere */
export const ABSENCE = 10 * 60000

/** Short code of the last used store, else of the main store. */
export const rememberedStore = (): string => String(globalData.shopSn || '').slice(-4) || MAIN_STORE

const labels = [
  { text: '现烤烘焙有售', icon: 'bread', ids: [1, 11] },
  { text: '生日蛋糕预订', icon: 'cake', ids: [2, 12] },
  { text: 'Dunmere咖啡有售', icon: 'coffee', ids: [11, 12, 13, 14, 15, 16] },
] as const

/** The labels of a store, without duplicates; `known`: only these ids. */
export function storeLabels(store: StoreInfo, known?: number[]) {
  const all = (store.storeLabelList ?? []).map(({ id }) => id)
  const ids = known?.filter(id => all.includes(id)) ?? all
  return labels.filter(label => label.ids.some(id => ids.includes(id)))
}

/** Whether the queue of the store is shown. */
export const showsQueue = (store: StoreInfo): boolean => !!store.storeLabelList?.some(({ id }) => id === 4)

/** A text for the length of the store's queue. */
export function queueLine({ makingOrderCount, makingGoodsCount }: StoreInfo): string {
  return makingOrderCount || makingGoodsCount ? `当前${makingOrderCount ?? 0}单/${makingGoodsCount ?? 0}杯饮品待制作` : '无需等待,立即制作'
}

export function isOpenNow({ openTime, isBusiness }: Partial<StoreInfo>): boolean {
  return isBusiness === 1 && isWithin(openTime, now())
}

/** The distance of a store from a position, written as the back end does: "173m", "1.4km". */
function distanceFrom({ latitude, longitude }: Position, store: StoreInfo): string {
  const [storeLongitude, storeLatitude] = bd09togcj02(store.longitude, store.latitude)
  const metres = Math.round(getDistance(latitude, longitude, storeLatitude, storeLongitude))
  return metres < 1000 ? `${metres}m` : `${(metres / 1000).toFixed(1)}km`
}

/** Sets the distances of stores from the customer, if they were searched around another place; none if his position is unknown. */
export const seenFrom = (here: Position | undefined, stores: StoreInfo[]): StoreInfo[] =>
  stores.map(store => ({ ...store, distanceStr: here && distanceFrom(here, store) }))
