import type { PointCardProgress, PointCardSuccess } from '@/api/records/pointCard'
import { getSuccessWindow, getUpdateRecord, getWelfareInfo, getWelfareResident } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { toYuan } from '@/common/money'
import { Model } from '@/shell/model'
import { bandOf, stepsOf } from './progressBands'

/** A point card as it is drawn: a bar for money (type 0; yuan), or steps, lit up to `progress`. */
interface PointCardView { type: 0 | 1, target: number, reached: number, progress: number, stepNumList: number[] }

export function viewOf({
  pointCardActivityType,
  activityMoney = 0,
  cumulativeMoney = 0,
  activityCount = 0,
  cumulativeCount = 0,
}: PointCardProgress): PointCardView | undefined {
  if (pointCardActivityType === 0) {
    return { type: 0, target: toYuan(activityMoney), reached: toYuan(cumulativeMoney), progress: bandOf(activityMoney, cumulativeMoney), stepNumList: [] }
  }
  if (pointCardActivityType !== 1) return undefined
  return { type: 1, target: activityCount, reached: cumulativeCount, ...stepsOf(activityCount, cumulativeCount) }
}

/** The progress of the member's point card after a payment. The page that creates it places `PointCardPopup.vue`. */
export class PointCard extends Model {
  pointSuccObj: PointCardSuccess | undefined = undefined
  pointProcessObj: PointCardView | undefined = undefined

  async getWelfareResident(): Promise<void> {
    const { data: card } = await getWelfareResident({})
    const options = { joinId: card?.joinId, ...USUAL, isShowModel: true }
    if (card?.status === 8) this.pointSuccObj = (await getSuccessWindow(options)).data
    if (card?.status !== 1) return
    const { data } = await getWelfareInfo(options)
    this.pointProcessObj = data && viewOf(data)
  }

  closePopupSuccess(): void {
    void getUpdateRecord({ recordId: this.pointSuccObj?.recordId })
    this.pointSuccObj = undefined
  }

  closePopupProcess(): void { this.pointProcessObj = undefined }
}
