import type { RechargeRank, RechargeWelfare } from '@/api/records/wallet'

// What comes with a recharge. A group lets the customer choose one or several of its welfare items, or
// gives them all; an item of which too little is left can't be chosen and isn't demanded.

export const Rule = { one: 1, several: 2, all: 3 } as const

export interface WelfareGroup {
  key: string
  /** without one the group isn't drawn, and demands nothing */
  name?: string
  rule: number
  items: RechargeWelfare[]
}

type Award = NonNullable<RechargeWelfare['marketRechargeGiftAwardVos']>[number]

const isLimited = ({ granting }: Award) => granting === 0
const checkGiftStock = (awards: Award[] = []): boolean => awards.some(award => isLimited(award) && Number(award.e3plusStock) < Number(award.safeInventory))
export const isShort = (item: RechargeWelfare): boolean => checkGiftStock(item.marketRechargeGiftAwardVos)

const ruleOf = ({ rankStatus }: Pick<RechargeWelfare, 'rankStatus'>) => [Rule.one, Rule.several].find(rule => rule === rankStatus) ?? Rule.all

export function groupsOf(rank: RechargeRank | undefined): WelfareGroup[] {
  return Object.entries(rank?.marketRechargeGiftWelfareVoMap ?? {}).flatMap(([key, items]) =>
    items[0] ? [{ key, items, name: items[0].welfareGroupName, rule: ruleOf(items[0]) }] : [])
}

const unique = (ids: number[]) => [...new Set(ids)]

/** What is chosen as soon as the amount is: everything when nothing is left to choose, and the only item of a group. */
export function firstChoice(rank: RechargeRank | undefined): number[] {
  const items = rank?.marketRechargeGiftWelfareVos ?? []
  const given = items.every(item => ruleOf(item) === Rule.all && !isShort(item)) ? items : []
  const only = groupsOf(rank).filter(({ rule, items }) => rule === Rule.one && items.length === 1 && !isShort(items[0]!)).map(({ items }) => items[0]!)
  return unique([...given, ...only].map(({ id }) => id))
}

/** The choice after a tap on an item. */
export function choose(chosen: number[], { rule, items }: WelfareGroup, item: RechargeWelfare): number[] {
  if (rule === Rule.all || isShort(item)) return chosen
  const others = chosen.filter(id => rule === Rule.one ? !items.some(one => one.id === id) : id !== item.id)
  return rule === Rule.several && chosen.includes(item.id) ? others : [...others, item.id]
}

/** The groups in which something has still to be chosen before the customer can pay. */
export function unchosenGroups(rank: RechargeRank | undefined, chosen: number[]): string[] {
  const canChoose = (item: RechargeWelfare) => (item.marketRechargeGiftAwardVos ?? []).some(isLimited) && !isShort(item)
  return groupsOf(rank)
    .filter(({ name, rule, items }) => name && rule !== Rule.all && items.some(canChoose) && !items.some(({ id }) => chosen.includes(id)))
    .map(({ key }) => key)
}

/** Everything that an order asks for; undefined while a group lacks its choice. */
export function settle(rank: RechargeRank | undefined, chosen: number[]): number[] | undefined {
  const asked = [...chosen]
  for (const { name, rule, items } of groupsOf(rank)) {
    const available = items.filter(item => !isShort(item)).map(({ id }) => id)
    const taken = available.filter(id => chosen.includes(id)).length
    if (rule === Rule.all) asked.push(...available)
    else if (name && taken < available.length && (rule === Rule.one ? taken !== 1 : !taken)) return undefined
  }
  return unique(asked)
}

/** Whether some of what the amount promises can no longer be had. */
export function lacksGifts(rank: RechargeRank): boolean {
  const items = rank.marketRechargeGiftWelfareVos ?? []
  const one = items.filter(item => ruleOf(item) === Rule.one)
  return (one.length > 0 && one.every(isShort)) || items.some(item => ruleOf(item) !== Rule.one && isShort(item))
}
