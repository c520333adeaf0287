import type { Step } from './Steps.vue'
import type { MallOrder, MallOrderParcel, StoreShipmentRecord } from '@/api/records/mallOrder'
import * as shell from '@/shell'

/** A step of the transport, with its time as "03-05 14:20". */
export const stepOf = ({ statusName, changeTime, desc }: NonNullable<StoreShipmentRecord['detailList']>[number]): Step =>
  ({ title: statusName, time: changeTime?.slice(5, 16), text: desc })

/** Opens the store of an order in the map app. */
export function openStore({ shopName = '', mallOrderSapDeliveryRecordInfo: { latitude, longitude } = {} }: MallOrder): void {
  void shell.openLocation({ latitude: latitude ?? Number.NaN, longitude: longitude ?? Number.NaN, name: shopName, address: ' ' })
}

export const trackOf = ({ detailList = [] }: MallOrderParcel): Step[] =>
  detailList.map(({ status, time, remark }) => ({ title: String(status ?? ''), time, text: remark }))
