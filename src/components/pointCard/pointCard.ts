import type { PointCardProgress, PointCardSuccess } from '@/api/records/pointCard'
import { getSuccessWindow, getUpdateRecord, getWelfareInfo, getWelfareResident } from '@/api/activ'
import { toYuan } from '@/common/money'
import { Model } from '@/shell/model'

/** A card with more orders than this has marks of ten per cent each. */
const MOST_STEPS = 10

/** How full a bar of ten bands is, in per cent. */
function division(total: number, reached: number): number {
  const band = Math.trunc(total)
  if (reached <= 0) return 0
  return band ? Math.min(100, 10 * Math.ceil(reached * 10 / band)) : 100
}

/** A card as it is drawn: a bar of money (type 0; yuan), or steps of which those up to `progress` are lit. */
interface PointCardView { type: 0 | 1, target: number, reached: number, progress: number, stepNumList: number[] }

export function viewOf({ pointCardActivityType, activityMoney, cumulativeMoney, activityCount = 0, cumulativeCount = 0 }: PointCardProgress): PointCardView | undefined {
  if (Number(pointCardActivityType) === 0) {
    const [target, reached] = [toYuan(activityMoney ?? 0), toYuan(cumulativeMoney ?? 0)]
    return { type: 0, target, reached, progress: division(target, reached), stepNumList: [] }
  }
  if (Number(pointCardActivityType) !== 1) return undefined
  const few = activityCount <= MOST_STEPS
  return {
    type: 1,
    target: activityCount,
    reached: cumulativeCount,
    progress: few ? cumulativeCount : division(activityCount, cumulativeCount),
    stepNumList: Array.from({ length: few ? activityCount : MOST_STEPS }, (_, index) => few ? index + 1 : 10 * (index + 1)),
  }
}

/** What a payment has done for the member's point card. A page owns one and places `PointCardPopup.vue`. */
export class PointCard extends Model {
  pointSuccObj: PointCardSuccess | undefined = undefined
  pointProcessObj: PointCardView | undefined = undefined

  async getWelfareResident(): Promise<void> {
    const { data: card } = await getWelfareResident({})
    const options = { joinId: card?.joinId, isHeader: true, isVerified: 1, isShowModel: true }
    if (Number(card?.status) === 8) this.pointSuccObj = (await getSuccessWindow(options)).data
    if (Number(card?.status) !== 1) return
    const { data } = await getWelfareInfo(options)
    this.pointProcessObj = data && viewOf(data)
  }

  closePopupSuccess(): void {
    void getUpdateRecord({ recordId: this.pointSuccObj?.recordId })
    this.pointSuccObj = undefined
  }

  closePopupProcess(): void { this.pointProcessObj = undefined }
}
