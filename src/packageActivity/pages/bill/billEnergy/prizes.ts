/*
 * Finds the picture of a prize by its type and exact name, then by its type alone.
 */
import type { AnnualBillPrize } from '@/api/records/bill'

/** Pictures of the prizes: goods sent by post (0), and those of coupons (1). */
const pictures: Record<number, Record<string, string>> = {
  0: {
    小牛公仔: '/pictures/gift-plush-strawberry.svg',
    牛奶杯: '/pictures/gift-mug-matcha.svg',
    晴雨伞: '/pictures/gift-umbrella-osmanthus.svg',
    鲜奶大礼盒: '/pictures/gift-hamper-strawberry.svg',
  },
  1: {
    鲜牛奶兑换券: '/pictures/drink-plain-milk.svg',
    鲜奶茶兑换券: '/pictures/drink-tea-pearl.svg',
    蛋挞兑换券: '/pictures/food-tart-egg.svg',
    三明治兑换券: '/pictures/food-sandwich-egg.svg',
  },
}
/**
 * Type 2 has no names above, so it comes here whatever the prize is called.
 */
const others: Record<number, string> = { 0: '/pictures/gift-hamper-strawberry.svg', 1: '/pictures/voucher.svg', 2: '/pictures/voucher.svg' }

/**
 * A missing type becomes 3, which neither table has, and so gives the bottle.
 */
export const pictureOf = ({ prizeType = 3, prizeName = '' }: AnnualBillPrize): string =>
  pictures[prizeType]?.[prizeName] ?? others[prizeType] ?? '/pictures/birthday-bottle.svg'
