import type { RechargeRank, RechargeWelfare } from '@/api/records/wallet'

// The gifts of a recharge, in groups. Of a group the customer chooses one or several gifts, or gets
// all of them. Gifts that have run out can't be chosen and needn't be.

export const Rule = { one: 1, several: 2, all: 3 } as const

export interface WelfareGroup {
  key: string
  /** a group without a name isn't shown and needs no choice */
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

/** The gifts chosen from the start: all of them if there is no choice, and the only one of a group. Those `before` stay, if they can still be had. */
export function firstChoice(rank: RechargeRank | undefined, before: number[] = []): number[] {
  const items = rank?.marketRechargeGiftWelfareVos ?? []
  const given = items.every(item => ruleOf(item) === Rule.all && !isShort(item)) ? items : []
  const only = groupsOf(rank).filter(({ rule, items }) => rule === Rule.one && items.length === 1 && !isShort(items[0]!)).map(({ items }) => items[0]!)
  const kept = groupsOf(rank).flatMap(({ rule, items }) => rule === Rule.all ? [] : items.filter(item => before.includes(item.id) && !isShort(item)))
  return unique([...given, ...only, ...kept].map(({ id }) => id))
}

/** The chosen gifts after a tap on one. */
export function choose(chosen: number[], { rule, items }: WelfareGroup, item: RechargeWelfare): number[] {
  if (rule === Rule.all || isShort(item)) return chosen
  const others = chosen.filter(id => rule === Rule.one ? !items.some(one => one.id === id) : id !== item.id)
  return rule === Rule.several && chosen.includes(item.id) ? others : [...others, item.id]
}

/** The groups where the customer still has to choose before he can pay. */
export function unchosenGroups(rank: RechargeRank | undefined, chosen: number[]): string[] {
  const canChoose = (item: RechargeWelfare) => (item.marketRechargeGiftAwardVos ?? []).some(isLimited) && !isShort(item)
  return groupsOf(rank)
    .filter(({ name, rule, items }) => name && rule !== Rule.all && items.some(canChoose) && !items.some(({ id }) => chosen.includes(id)))
    .map(({ key }) => key)
}

/** The ids of all gifts for the order; undefined while a choice is missing. */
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

/** Whether some of the promised gifts have run out. */
export function lacksGifts(rank: RechargeRank): boolean {
  const items = rank.marketRechargeGiftWelfareVos ?? []
  const one = items.filter(item => ruleOf(item) === Rule.one)
  return (one.length > 0 && one.every(isShort)) || items.some(item => ruleOf(item) !== Rule.one && isShort(item))
}
