import type { PrizeRecord } from '@/api/records/lottery'

/** Whether the address is complete enough for a parcel. */
export const hasAddress = ({ addressName, addressCity, addressMobile, addressProvince }: PrizeRecord): boolean =>
  !!(addressName && addressCity && addressMobile && addressProvince)

export const kindNames: Record<number, string> = { 1: '优惠券', 2: '实物奖品', 3: '积分' }

/** The label of a prize: its state, or a button that claims it. */
interface PrizeAction { label: string, claims?: boolean }

export function actionOf(record: PrizeRecord): PrizeAction | undefined {
  const [type, receiving, receive] = [record.prizeType, record.receivingStatus, record.receiveType].map(value => value ?? -1)
  if (type === 1 || (type === 3 && receiving === 1)) return { label: '已到账' }
  if (type === 3 && receiving === 0) return { label: '发放失败', claims: true }
  if (type !== 2 || (receive !== 1 && receive !== 2)) return undefined
  if (receive === 2 && record.logisticsNo) return { label: '查看快递', claims: true }
  return { label: receive === 2 && hasAddress(record) ? '查看地址' : '领取奖品', claims: true }
}
