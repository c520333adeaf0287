const names: Record<number, string> = { 1: '现金券', 2: '折扣券', 3: '服务券', 4: '现金券', 5: '折扣券', 6: '兑换券' }

/** Types 7 and up are vouchers. */
export const couponTypeName = (type: number): string => names[type] ?? '代金券'

export const isDiscount = (type: number) => [2, 5].includes(type)

/** The units of a face value: yuan and a factor (0.85), or fen and percent (85). */
type FaceScale = 'yuan' | 'fen'

/** "8.5折" or "￥5.5"; empty without a face value. `decimals` are those of a discount. */
export function faceText(type: number, faceValue: number | undefined, scale: FaceScale, decimals = 2): string {
  if (!faceValue) return ''
  const figure = scale === 'yuan' ? faceValue : faceValue / 100
  return isDiscount(type) ? `${Number((figure * 10).toFixed(decimals))}折` : `￥${figure}`
}

/** "09:00-21:30" as 上午9:00～下午9:30 */
function periodText(period: string | undefined): string {
  if (!period) return '不限时段'
  return period.split('-').map(part => {
    const hour = Number(part.slice(0, 2))
    return `${hour > 12 ? '下午' : '上午'}${hour > 12 ? hour - 12 : hour}${part.slice(2, 5)}`
  }).join('～')
}

/** When, where and for what a coupon can be used. */
export interface CouponTerms {
  validTime?: string
  useScopeList?: { store?: string, goods?: string }
  /** 3: for the mall, `deliveryType` says for which way of delivery */
  writeOffScenario?: number
  deliveryType?: number
  /** HH:mm-HH:mm */
  timePeriodValid?: string
}

const mallScopes = ['限会员商城使用', '限快递到家商品', '限到店自提商品']

function scopeText({ useScopeList, writeOffScenario, deliveryType }: CouponTerms): string {
  if (!useScopeList) return ''
  return writeOffScenario === 3 ? mallScopes[deliveryType ?? 0] ?? '' : [useScopeList.store, useScopeList.goods].filter(Boolean).join('｜')
}

/** The terms of a coupon, one per line. The checkouts pass the hours unformatted. */
export function couponLines(coupon: CouponTerms, period = periodText(coupon.timePeriodValid)): string[] {
  const scope = scopeText(coupon)
  return [`有效期：${coupon.validTime ?? ''}`, ...(scope ? [`使用范围：${scope}`] : []), `使用时段：${period}`]
}
