import type { Order } from './order'
import { clock } from '../clock'
import { findGoods } from '../menu'
import { onReset } from '../state'
import { stores } from '../stores/data'
import { addOrder, newNumber } from './order'

type Past = [days: number, orderType: number, orderStatus: number, goods: number[], more?: Partial<Order>]

const rider = { orderDeliverType: 1, deliverStatus: 6, address: { longitude: 120.1334, latitude: 30.2571 }, addressEstate: '黄龙时代广场', addressAddress: 'A座301', addressName: '林小满', addressMobile: '13800000001' }
const couriers = { ...rider, orderDeliverType: 2, deliverStatus: undefined }
const card = (goodsName: string, surfacePic: string, price: number) => ({ kvoOrderGoodsList: [], realTotalMoney: price, detailGroupDTOList: [{ goodsName, surfacePic, price, quantity: 1 }] })

/** What a good customer has ordered in the last weeks: every kind and every end. */
const past: Past[] = [
  [1, 1, 4, [201, 401]],
  [2, 3, 4, [204, 402, 403], rider],
  [3, 2, 4, [301]],
  [4, 1, -1, [101]],
  [5, 3, 4, [201, 201, 404], couriers],
  [6, 1, 5, [502], { refuseStatus: 1, refuseMoney: 2200, textTip: '商品售罄，已为您原路退款' }],
  [7, 4, 4, [], card('鲜奶茶 10 杯券包', '/pictures/gift-tin-tea.svg', 12800)],
  [8, 6, 4, [], card('生日快乐礼品卡', '/pictures/card-birthday-strawberry.svg', 10000)],
  [9, 5, 4, [], card('三人拼团·芒果酸奶昔', '/pictures/drink-yoghurt-mango.svg', 1500)],
  [10, 3, 3, [], { mall: true, kvoOrderGoodsList: [{ goodsName: '陶瓷牛奶杯', goodsImgUrl: '/pictures/gift-mug-strawberry.svg', price: 4900, quantity: 1 }], realTotalMoney: 4900 }],
  [11, 1, 3, [], { mall: true, kvoOrderGoodsList: [{ goodsName: '帆布包', goodsImgUrl: '/pictures/gift-tote.svg', price: 3900, quantity: 2 }], realTotalMoney: 7800 }],
  ...Array.from({ length: 14 }, (_, index): Past => [12 + index, index % 2 + 1, 4, [[203, 205, 302, 503, 601][index % 5]!]]),
]

onReset(() => {
  for (const [days, orderType, orderStatus, ids, more] of past.toReversed()) {
    const store = stores[days % 4]!
    const lines = ids.map(id => findGoods(id)!).map(({ id, name, picture, price, specs }) => ({
      goodsName: name,
      goodsImgUrl: `/pictures/${picture}.svg`,
      price,
      quantity: 1,
      specGroupItemName: specs.map(group => group.specGroupItemList[0]!.itemValue).join('|'),
      skuCode: String(id),
      groupType: 0,
    }))
    const time = clock.text(-days * 86400000)
    addOrder({
      memberId: 1,
      store,
      takes: [],
      orderNo: newNumber(),
      orderType,
      orderStatus,
      payType: 1 + days % 3,
      createTime: time,
      payTime: orderStatus === -1 ? undefined : time,
      deliveryTime: clock.text(-days * 86400000 + 1200000),
      pickUpNumber: orderStatus > 1 ? String(100 + days) : undefined,
      shopName: store.storeName,
      shopCode: store.storeShortCode,
      storeTel: store.storeTel,
      mobile: '13800000001',
      realTotalMoney: lines.reduce((sum, { price }) => sum + price, 0),
      kvoOrderGoodsList: lines,
      detailGroupDTOList: [],
      ...more,
    })
  }
})
