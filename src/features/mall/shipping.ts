import type { MallGoods } from '@/api/records/mall'
import { chainTime } from '@/common/date'
import { isPresale } from './offers'

type Sale = Pick<MallGoods, 'saleType' | 'deliveryTime'>

/** Orders after noon are sent a day later. */
const isLate = (): boolean => chainTime().format('HH:mm') > '12:00'

/** When a goods is sent: "预计 2026年03月08日 发货". */
export function shipText(goods: Sale): string {
  if (!isPresale(goods)) return `预计 ${chainTime().add(isLate() ? 1 : 0, 'day').format('YYYY年MM月DD日')} 发货`
  return goods.deliveryTime ? `预计 ${goods.deliveryTime.slice(0, 10)} 发货` : ''
}

/** The text below a store: when goods are sent, and whether the store has them today, if known. */
export function stockText(goods: Sale, hasStock: boolean | undefined): string {
  const sent = shipText(goods)
  if (hasStock) return [sent, '门店今日有货可提'].filter(Boolean).join('，')
  return hasStock === undefined || isPresale(goods) ? sent : isLate() ? '暂无现货,次日发货' : '暂无现货,当天发货'
}

/** Metres as the mall writes them: 1500 is 1.5km. */
export const metresText = (metres: number): string => metres > 1000 ? `${(metres / 1000).toFixed(1)}km` : `${metres}m`
