import type { MallPrices, MemberPriceLabel } from '@/api/records/mall'
import { getMemberPriceByGoodsId, getUserLevelConfig } from '@/api/mall'
import { Model } from '@/shell/model'

interface Benefit extends MemberPriceLabel {
  /** tenths of the price that are paid: "9.5" */
  rate: string
  /** yuan to pay from the balance to reach this level */
  upgradeLevelConsume?: number
}

/** Converts "5" (percent saved) to "9.5" (tenths paid). */
const getRate = (rateString: string): string => String(Number((10 * (1 - Number.parseInt(rateString) / 100)).toFixed(2)))

/** What each member level saves on a goods, highest level first. */
export class MemberBenefits extends Model {
  list: Benefit[] = []
  shown = false

  /** Loads the savings; returns why that failed, else "". */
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

  /** yuan that the member's level saves */
  saving({ memberLevel }: MallPrices): number | string { return this.savingOf(Number(memberLevel)) }

  /** For members of level 1, the savings of level 4 are shown. */
  mostSaved({ memberLevel }: MallPrices): number | string { return this.savingOf(memberLevel === 1 ? 4 : Number(memberLevel)) }
}
