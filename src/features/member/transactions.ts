import type { BalanceTransaction } from '@/api/records/purse'
import type { Answer } from '@/api/types'
import { getTransactionDetails } from '@/api'
import { USUAL } from '@/api/endpoint'
import { getCountdown } from '@/common/date'

/** A transaction as the app shows it. */
export interface ShownTransaction extends BalanceTransaction {
  /** has no purchase whose details could be opened */
  canNotClickFlag?: boolean
}

/** Channels that customers know under another name. */
const channels: Record<string, Pick<ShownTransaction, 'BMMC' | 'canNotClickFlag'>> = {
  支付宝小程序: { BMMC: 'BrenvoLarkmoor总店' },
  微盟电商: { BMMC: '会员商城', canNotClickFlag: true },
  卡券中心: { BMMC: '退款处理', canNotClickFlag: true },
}

/** The transactions of the last 30 days; the back end sends them all. */
export function recentTransactions(all: BalanceTransaction[]): ShownTransaction[] {
  return all.filter(({ CONSUMEDATE }) => getCountdown(CONSUMEDATE).days >= -30).map(one => ({ ...one, ...channels[one.BMMC] }))
}

export async function readTransactions(): Promise<Answer<ShownTransaction[]>> {
  const answer = await getTransactionDetails({ ...USUAL })
  return { ...answer, data: answer.data && recentTransactions(answer.data) }
}

/** A transaction's changes of the balance, as "+12.50" and a word for its kind; it can have both, one or none. */
export function balanceChanges({ XFJE: spent = 0, CZJE: stored = 0 }: BalanceTransaction): { amount: string, kind: string }[] {
  return [
    ...(spent > 0 ? [{ amount: `-${spent.toFixed(2)}`, kind: '余额消费' }] : spent < 0 ? [{ amount: `+${(-spent).toFixed(2)}`, kind: '取消订单' }] : []),
    ...(stored > 0 ? [{ amount: `+${stored.toFixed(2)}`, kind: '余额充值' }] : stored < 0 ? [{ amount: stored.toFixed(2), kind: '余额退款' }] : []),
  ]
}

/** The query of the page that shows a transaction, `packageIndex/pages/consumeDetail/consumeDetail`. */
export function detailQuery({ ORDERID, STORE, DJMS, XFJE, CZJE }: BalanceTransaction) {
  return { orderId: ORDERID, storeId: STORE, djms: DJMS, xfje: XFJE, czje: CZJE }
}
