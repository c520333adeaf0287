import type { PointCardSuccess, ResidentPointCard } from '@/api/records/pointCard'
import type { Page } from '@/shell/page'
import { getSuccessWindow } from '@/api/activ'
import { PointCard } from '@/features/task/pointCard'
import { derived } from '@/shell/model'
import { Greeting } from './greeting'

/** What this greeting needs of the home tab, which loads the card whenever it shows. */
export interface HomeWithCard extends Page {
  pointCard: ResidentPointCard | undefined
  /** true: the card's data has come */
  cardAsked: Promise<boolean>
}

/** The reward of the member's running point card. */
export class PointCardGreeting extends Greeting {
  card = new PointCard()
  private success: PointCardSuccess | undefined = undefined
  override readonly shown = derived(() => !!this.card.pointSuccObj)

  constructor(private readonly page: HomeWithCard) { super() }

  async due(): Promise<boolean> {
    if (!await this.page.cardAsked) return false
    const data = this.page.pointCard
    if (data?.status !== 8 || data?.isSee !== 0 || data?.receivingStatus !== 1) return false
    const answer = await getSuccessWindow({ joinId: data!.joinId, isShowModel: true })
    this.success = answer.data
    if (!answer.data) void this.page.toast(answer.message, { duration: 1000 })
    return !!answer.data
  }

  override open(): void { this.card.pointSuccObj = this.success }
  override close(): void { this.card.pointSuccObj = undefined }
}

/** The texts of a point card for money (0) or orders (1). */
export function pointCardTexts({ status, pointCardActivityType, pointCardType, amountDifference = 0 }: ResidentPointCard): string[] {
  const kinds = [0, 1].filter(kind => [pointCardActivityType, pointCardType].some(one => one !== undefined && one === kind))
  const money = Math.max(0, amountDifference) / 100
  return kinds.map(kind => ({
    1: kind ? `再下${amountDifference}单(含指定商品订单)即可领券` : `还需消费${money}元即可领券`,
    8: `${kind ? '活动达标' : '金额达标'} 已获得兑换券`,
    9: `${kind ? '目标订单数' : '目标金额'}未达成,任务失败`,
    10: '奖品已被抢光,请下次继续努力',
  }[status] ?? '')).filter(Boolean)
}
