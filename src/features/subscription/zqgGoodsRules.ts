/** The days of a subscription. */
export interface Choice {
  deliveryRule: string
  /** one of the offered lengths; with `custom`, `range` has the first and last day instead */
  cycle: number | string
  custom: boolean
  range: string[]
  deliveryNum: number
}

/** `deliveryType` of the back end. */
export const PICK_UP = 0
export const DELIVERY = 1

export const TIME_SLOTS = [{ mode: 1, title: '晨配', content: '清晨 7:00前' }, { mode: 2, title: '夜配', content: '19:00 - 21:00' }]

/** Texts for the days of each rule. */
const days: Record<string, [pickUp: string, delivery: string]> = {
  EVERY_DAY: ['每天可到店自提', '每天为您配送'],
  ONE_DAY: ['日期逢单数（即1号、3号、5号）可到店自提', '日期逢单数（即1号、3号、5号）为您配送'],
  TWO_DAY: ['日期逢双数（即2号、4号、6号）可到店自提', '日期逢双数（即2号、4号、6号）为您配送'],
  THREE_DAY: ['日期逢3的倍数（即3号、6号、9号）可到店自提', '日期逢3的倍数（即3号、6号、9号）为您配送'],
  WEEKDAY: ['逢周一至周五可到店自提（不含法定节假日，含调班日）', '逢周一至周五为您配送（不含法定节假日，含调班日）'],
  SATURDAY: ['逢周六可到店自提', '逢周六为您配送'],
  SUNDAY: ['逢周日可到店自提', '逢周日为您配送'],
  WEEKEND: ['逢周六、周日可到店自提', '逢周六、周日为您配送'],
}

export function ruleText(rule: string, type: number): string {
  const text = days[rule]?.[type]
  return text ? `订奶周期内，${text}` : ''
}

/** The first and last day of a period as a text. */
export const rangeText = (days?: string[] | null): string => days?.length ? `${days[0]} 至 ${days.at(-1)}` : ''

export function slotText(mode: number): string {
  const { title, content } = TIME_SLOTS.find(slot => slot.mode === mode)!
  return `${title} (${content})`
}
