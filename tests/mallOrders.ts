import { clock, DAY } from '@sandbox/clock'

/** A mall order as the app sends it. By default 林小满 collects the goods tomorrow and pays from the balance. */
export function mallOrder(fields: { orderType?: number, payType?: string } & Record<string, unknown>) {
  const wanted = { orderType: 1, payType: '1', shopCode: '8883', shopName: 'Brenvo鲜奶吧(曙光路店)', mobile: '13800000001', platform: 'kvo-plus', ...fields }
  return { deliveryTime: wanted.orderType === 3 ? null : `${clock.text(DAY).slice(0, 10)} 00:00:00`, payTypeList: [wanted.payType], ...wanted }
}
