import type { BalanceOrderDetail } from '@/api/records/purse'
import { toFen, yuanText } from '@/common/money'
import { paymentApps } from '@/features/payment/payTypes'

/** The change of the balance from the page's query; amounts in yuan. */
interface Consumption {
  orderId: string
  storeId: string
  djms: string
  /** spent; negative: refunded */
  xfje: string
  /** recharged; negative: paid out */
  czje: string
}

/** The receipt; amounts in fen. */
interface Receipt {
  storeName: string
  isRefund: boolean
  /** ways of payment with their amounts */
  payList: { name: string, amount: number }[]
  payText: string
  goods: { name: string, price: number, quantity: number }[]
  packing: number
  delivery: number
  coupons: number
  settlements: { name: string, amount: number }[]
  time: string
}

/** The order number that customers know. */
export function orderNumber({ orderId, storeId, djms }: Consumption): string {
  if (djms === '会员消费信息') return `${storeId.slice(0, 4)}-${orderId}`
  return djms.includes(':') ? djms.split(':')[1]! : djms
}

/** The recharged amount, else the spent one, as a text in yuan. */
export const totalText = ({ xfje, czje }: Consumption): string => yuanText(toFen(czje) || Math.abs(toFen(xfje)))

const sizeOf = (yuan: number | undefined) => Math.abs(toFen(yuan))
const apps: Record<string, string> = { 会员储值: '余额', ...Object.fromEntries(Object.values(paymentApps).map(({ name }) => [`线上-${name}支付`, name])) }

function wayOf(method: string, isRefund: boolean): string {
  if (isRefund) return apps[method] ?? method
  return method === '会员储值' ? '余额支付' : method
}

/** Builds the receipt; undefined if the answer has no details. */
export function receiptOf(
  { PRODUCTLIST = [], COUPONSLIST = [], PAYMENTLIST = [], STORE_NAME = '', CARDID, SALES_DATE = '' }: BalanceOrderDetail,
  { xfje }: Consumption,
): Receipt | undefined {
  if (!PRODUCTLIST.length && !STORE_NAME && !CARDID && !PAYMENTLIST.length && !SALES_DATE) return undefined
  const isRefund = toFen(xfje) < 0
  const charge = (name: string) => toFen(PRODUCTLIST.findLast(({ PRODUCT_NAME }) => PRODUCT_NAME === name)?.UNIT_PRICE)
  const ways = PAYMENTLIST.filter(({ PAYMENT_METHOD }) => !['代金券', '销售折扣'].includes(PAYMENT_METHOD))
  return {
    storeName: STORE_NAME,
    isRefund,
    payList: ways.map(({ PAYMENT_METHOD, PAYMENT }) => ({ name: wayOf(PAYMENT_METHOD, isRefund), amount: sizeOf(PAYMENT) })),
    payText: ways.map(({ PAYMENT_METHOD }) => (isRefund && !apps[PAYMENT_METHOD] ? '退回原支付渠道' : wayOf(PAYMENT_METHOD, isRefund))).join('、'),
    goods: PRODUCTLIST.filter(({ PRODUCT_NAME }) => !['外卖保温袋', '配送费'].includes(PRODUCT_NAME)).map(({ PRODUCT_NAME, UNIT_PRICE, QUANTITY }) => ({
      name: PRODUCT_NAME,
      price: toFen(UNIT_PRICE),
      quantity: Math.abs(QUANTITY),
    })),
    packing: charge('外卖保温袋'),
    delivery: charge('配送费'),
    coupons: COUPONSLIST.reduce((sum, { PAR_VALUE }) => sum + toFen(PAR_VALUE), 0),
    settlements: PAYMENTLIST.filter(({ PAYMENT_METHOD }) => !apps[PAYMENT_METHOD] && PAYMENT_METHOD !== '代金券').map(({ PAYMENT_METHOD, PAYMENT }) => ({
      name: PAYMENT_METHOD,
      amount: sizeOf(PAYMENT),
    })),
    time: SALES_DATE,
  }
}
