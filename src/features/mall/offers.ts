import type { Way } from './prices'
import type { MallGoods, PointsActivity } from '@/api/records/mall'
import { yuanText } from '@/common/money'
import { MemberLevel } from '@/features/member/member'
import { isPack } from './variants'

/** A button below a goods; without `act` it only says why the goods can't be bought. */
export interface Offer { text: string, note?: string, act?: Way | 'cart' | 'signIn' }

export const isPresale = ({ saleType }: Pick<MallGoods, 'saleType'>): boolean => saleType === 2

export function isLimitReached({ buyLimitFlag, buyLimitCount = 0, userBuyCount = 0 }: MallGoods): boolean {
  return buyLimitFlag === 1 && userBuyCount >= buyLimitCount
}

/** The text beside the stepper of a goods with a buy limit. */
export function limitText({ buyLimitFlag, buyLimitCount = 0, userBuyCount = 0 }: MallGoods): string {
  if (buyLimitFlag !== 1 || userBuyCount > buyLimitCount) return ''
  return userBuyCount === buyLimitCount ? `限购:最多可购买${buyLimitCount}件` : `限购:当前最多可购买${buyLimitCount - userBuyCount}件`
}

interface Customer {
  /** empty: nobody is signed in, or the back end couldn't say who */
  userId: number | string
  guest?: boolean
  /** his points and level are loaded */
  known: boolean
  level?: number
  /** NaN if unknown, so that they never count as too few */
  points: number
}

interface Situation {
  goods: MallGoods
  onSale: boolean
  inStock: boolean
  /** a discount is running, but for other levels */
  excluded: boolean
  /** the goods is bought from a list, where such a discount also prevents an exchange */
  inList?: boolean
  /** fen; the member price, if it is to be had without points */
  memberPrice?: number
  activity?: PointsActivity
  /** points for the chosen pieces, of an exchange or of the member price */
  points: number
  customer: Customer
}

/** The buttons below a goods at this moment. */
export function offersOf({ goods, onSale, inStock, excluded, inList, memberPrice, activity, points, customer }: Situation): Offer[] {
  if (goods.status === 0) return [{ text: '商品已下架' }]
  if (!onSale) return [{ text: '商品不可购买' }]
  if (!inStock) return [{ text: '商品已售罄' }]
  if (isLimitReached(goods)) return [{ text: '您已达到最大购买限制' }]
  if (excluded && (!activity || (inList && !isPack(goods)))) return [{ text: '仅限定会员专享' }]
  if (activity) {
    const forMoney = memberPrice === undefined ? original : { ...buy, note: `¥${yuanText(memberPrice)}` }
    return exchanges(activity, points, customer, activity.pointsExclusiveExchange === 0 ? [forMoney] : [])
  }
  if (customer.points < points) return [original, tooFew(points, customer)]
  return isPack(goods) ? [buy] : [{ text: '加入购物车', act: isPresale(goods) ? undefined : 'cart' }, buy]
}

const buy: Offer = { text: '立即购买', act: 'cash' }
const original: Offer = { text: '原价购买', act: 'original' }
const tooFew = (points: number, { points: has }: Customer): Offer => ({ text: '积分不足', note: `还需要${points - has}积分` })

/** `others`: the ways to buy the goods without points. */
function exchanges({ activeUserType }: PointsActivity, points: number, customer: Customer, others: Offer[]): Offer[] {
  const { userId, guest, known, level = 0 } = customer
  if (!known) return []
  if (!userId) return [{ text: guest ? '登录后兑换' : '重新加载', act: 'signIn' }]
  if (customer.points < points) return [...others, tooFew(points, customer)]
  const needed = Number(activeUserType) + 1
  if (needed >= 2 && needed <= 4 && level < needed) return [{ text: `${MemberLevel[needed]!.short}${needed < 4 ? '及以上' : ''}会员可兑换` }]
  return [...others, { text: others.length ? '积分兑换' : '立即兑换', act: 'points' }]
}
