/*
 * Moves mall orders through their transport, one step for each call of ship. The progress is read
 * from the order's own records: the next step is put in front of the earlier ones, and after the
 * last one the call is refused. Orders made up only of coupon packs have no transport; being paid
 * is enough to grant their coupons and set status 4.
 */
import type { MallOrderParcel } from '../../src/api/records/mallOrder'
import type { Order } from '../orders/order'
import { memberById } from '../accounts'
import { refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { on } from '../events'
import { enter, findOrder } from '../orders/order'
import { grantCoupon } from '../wallet/coupons'
import { findGoods } from './catalogue'

const toStore = [['待出库', '仓库正在拣货'], ['已出库', '仓库已完成拣货，商品正在装车'], ['运输中', '商品已从仓库发出，正送往门店'], ['已到店', '商品已送达门店，请前往提货']] as const
const byExpress = [['已揽收', '快递员已取件'], ['运输中', '包裹已到达杭州转运中心'], ['派送中', '快递员正在派送，请保持电话畅通'], ['已签收', '包裹已由本人签收']] as const

function nextToStore({ mall }: Order) {
  const { detailList = [] } = mall!.mallOrderSapDeliveryRecordInfo ?? {}
  // The newest entry comes first and holds the present status. Without entries the result is 1,
  // the first step; after 4 there is no text left and the call is refused.
  const status = (detailList[0]?.status ?? 0) + 1
  const [statusName, desc] = toStore[status - 1] ?? refuse(409, '商品已送达门店')
  return { status, statusName, shortDesc: desc, detailList: [{ id: status, status, statusName, changeTime: clock.text(), desc }, ...detailList] }
}

function nextByExpress({ mall, kvoOrderGoodsList }: Order): MallOrderParcel {
  const [parcel] = mall!.mallOrderExpressDeliveryDTOList ?? []
  const detailList = parcel?.detailList ?? []
  // The number of entries is the index of the next step: two entries lead to the third text.
  const [status, remark] = byExpress[detailList.length] ?? refuse(409, '包裹已签收')
  // The earlier parcel overrides the fields above it, so its number stays the same on later steps.
  // The list must come after it, or the old one would win.
  return {
    id: 1,
    logisticsName: '城际速递',
    logisticsNo: `CJ${clock.text().replace(/\D/g, '').slice(0, 10)}`,
    mallOrderExpressDeliveryDetailDTOList: kvoOrderGoodsList.map(({ goodsImgUrl, quantity }, index) => ({ id: index + 1, goodsImgUrl, quantity })),
    ...parcel,
    detailList: [{ status, time: clock.text(), remark }, ...detailList],
  }
}

/** The coupons of a pack are available as soon as it is paid. */
on('orderPaid', order => {
  const member = memberById(order.memberId)
  const packs = order.kvoOrderGoodsList.filter(({ goodsType }) => goodsType === 2)
  // A pack bought together with other goods is left alone here, because the order as a whole would
  // jump to status 4.
  if (!order.mall || !member || !packs.length || packs.length < order.kvoOrderGoodsList.length) return
  clock.after(0, () => {
    for (const { skuCode = '', quantity } of packs) {
      // The goods id is inside the SKU code: M700400 without its first and its last two characters
      // is 7004.
      for (const { couponsName: name, couponType, faceValue = 0, issueQty } of findGoods(skuCode.slice(1, -2))?.couponInfoList ?? []) {
        // 10 coupons for each pack and 2 packs make 20 separate coupons. Each carries the order
        // number, which ties it to the order it was bought with.
        for (let n = 0; n < issueQty * quantity; n++)
          grantCoupon(member, { name, couponType: Number(couponType), faceValue, from: 0, validTo: clock.text(90 * DAY), boughtWith: order.orderNo })
      }
    }
    enter(order, { orderStatus: 4 })
  })
})

/** Moves a mall order to the next step of its transport. */
export function ship(orderNo: string): void {
  const order = findOrder(orderNo)
  if (!order?.mall || order.orderStatus < 1 || order.orderStatus > 3) return refuse(409, `${orderNo} has nothing to ship`)
  if (order.orderType === 3) {
    order.mall = { ...order.mall, mallOrderExpressDeliveryDTOList: [nextByExpress(order)] }
    return enter(order, { orderStatus: 3 })
  }
  const record = nextToStore(order)
  order.mall = { ...order.mall, mallOrderSapDeliveryRecordInfo: record }
  // Steps 1 to 4 give the order status 1, 2, 2 and 3; the entry at index 0 only fills the place.
  enter(order, { orderStatus: [1, 1, 2, 2, 3][record.status]! })
}
