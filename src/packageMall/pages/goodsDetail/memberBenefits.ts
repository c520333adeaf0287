import type { MallPrices, MemberPriceLabel } from '@/api/records/mall'
import { getMemberPriceByGoodsId, getUserLevelConfig } from '@/api/mall'
import { Model } from '@/shell/model'

interface Benefit extends MemberPriceLabel {
  /** in tenths: "9.5" */
  rate: string
  /** yuan to be spent from the balance for this level */
  upgradeLevelConsume?: number
}

/** "5" percent off is 9.5 tenths. */
const getRate = (rateString: string): string => String(Number((10 * (1 - Number.parseInt(rateString) / 100)).toFixed(2)))

/** What each level saves on a goods, the highest first. */
export class MemberBenefits extends Model {
  list: Benefit[] = []
  shown = false

  /** Comes back with why they aren't known. */
  async load(goodsId: string, userId: number | string): Promise<string> {
    const [prices, config] = await Promise.all([getMemberPriceByGoodsId({ goodsId, userId, isShowModel: true }), getUserLevelConfig({ isShowModel: true })])
    const labels = prices.data?.memberLabelInfoList
    if (!labels) return prices.ok ? '暂无会员价信息' : prices.message
    const consume = new Map((config.data ?? []).map(({ level, upgradeLevelConsume }) => [level, upgradeLevelConsume]))
    this.list = labels
      .map(label => ({ ...label, rate: getRate(label.rateString), upgradeLevelConsume: consume.get(label.memberLevel) }))
      .sort((a, b) => b.memberLevel - a.memberLevel)
    return ''
  }

  private savingOf(level: number): number | string {
    return this.list.find(({ memberLevel }) => memberLevel === level)?.subtractPrice ?? 0
  }

  /** yuan saved by a level */
  saving({ memberLevel }: MallPrices): number | string { return this.savingOf(Number(memberLevel)) }

  /** The band promises the first level what it could save as the last. */
  mostSaved({ memberLevel }: MallPrices): number | string { return this.savingOf(memberLevel === 1 ? 4 : Number(memberLevel)) }
}
