import type { DeliveryAddress } from '@/api/records/address'
import type { StoreInfo } from '@/api/records/store'
import type { ZqgPlan } from '@/api/records/subscription'
import type { Query } from '@/shell'
import { changePlan, planDetail, planListInTimeRange } from '@/api/cycleBuy'
import { held } from '@/common/locked'
import { MallStatus } from '@/common/orderStatus'
import { recordOf, recordText } from '@/common/query'
import { isGone } from '@/common/reading'
import { addressLine } from '@/features/address/address'
import { ChoseShop } from '@/features/subscription/choseShop'
import { dayLabels, isPickUp, planFields } from '@/features/subscription/plan'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** The part of a plan that customers can change, as a text to compare. */
const changeable = ({ planList = [], shopInfo, receiverInfo }: ZqgPlan) =>
  JSON.stringify([planList.map(({ time, deliveryNum }) => [time, deliveryNum]), shopInfo, receiverInfo])

/** The deliveries of a subscription. The customer can change their number, the destination, and pause them. */
export class CyclePlan extends Page {
  private orderNo = ''
  private orderStatus = 1
  /** the plan with changes that aren't saved yet */
  zqg: ZqgPlan | undefined = undefined
  failure = ''
  /** the subscription doesn't exist */
  gone = false
  /** the plan as it was loaded */
  private loaded: ZqgPlan | undefined = undefined

  editing = false
  /** there are unsaved changes */
  checkChange = false
  /** first and last day of the pause */
  pause: string[] = []

  numOpen = false
  num = 1
  pauseOpen = false
  /** the days marked in the calendar, until they are confirmed */
  pauseRange: string[] = []

  shops = new ChoseShop(this, () => this.zqg?.activityId ?? '', store => this.takeStore(store))

  readonly labels = derived(() => dayLabels(this.zqg ?? {}))
  readonly days = derived(() => Object.keys(this.labels))
  readonly deliveryNumAll = derived(() => (this.zqg?.planList ?? []).reduce((sum, { deliveryNum = 0 }) => sum + deliveryNum, 0))
  private readonly hasEnded = derived(() => [MallStatus.closed, MallStatus.completed, MallStatus.refunded].includes(this.orderStatus))
  readonly canEdit = derived(() => !!this.zqg && !this.hasEnded && !this.zqg.refuseStatus)

  onLoad({ zqg = '', status = '1' }: Partial<Query>) {
    this.orderNo = zqg
    this.orderStatus = Number(status)
  }

  onShow() {
    if (!this.editing) void this.load()
    else if (!isPickUp(this.zqg!)) this.takeAddress()
  }

  async load() {
    this.gone = !this.orderNo
    if (this.gone) return void (this.failure = '没有找到这个订单')
    const answer = await this.read()
    const { data, message } = answer
    this.loaded = data
    this.zqg = data && { ...data }
    this.failure = data ? '' : message
    this.gone = isGone(answer)
    this.editing = false
    this.checkChange = false
    this.pause = []
  }

  private read() { return planDetail({ orderNo: this.orderNo, searchAddress: true }) }

  /** Going back ends the editing first. What is being saved is saved even if the customer leaves. */
  onBackPress() {
    const asks = this.editing && !this.held
    if (asks) void this.leaveEditing()
    return asks
  }

  private async leaveEditing() {
    const keeps = this.checkChange && await this.modal({ title: '保存提醒', content: '当前页面有修改，请保存计划后离开', confirmText: '保存计划', cancelText: '不保存' })
    // undefined: the question was closed, and the customer goes on editing
    if (keeps !== undefined) await (keeps ? this.save() : this.load())
  }

  // --- changes ---

  openNum() {
    this.num = this.zqg!.deliveryNum ?? 1
    this.numOpen = true
  }

  confirmNum() {
    this.numOpen = false
    if (this.num === this.zqg!.deliveryNum) return
    this.zqg!.deliveryNum = this.num
    this.checkChange = true
  }

  private takeStore({ id: shopId, storeCode: shopCode, storeName: shopName, address: shopAddress, openTime: shopTimeSlot }: StoreInfo) {
    if (shopId === this.zqg!.shopInfo?.shopId) return
    this.zqg!.shopInfo = { shopId, shopCode, shopName, shopAddress, shopTimeSlot }
    this.checkChange = true
  }

  goAddress() {
    // deletes an address that another page has stored
    shell.storage.remove('deliveryAddress')
    const { activityId, shopInfo } = this.zqg!
    void this.open('packageMall/pages/chooseDeliveryAddress/chooseDeliveryAddress', {
      data: recordText({ goodsIdList: [] }),
      type: 'zqgOrder',
      activityId,
      shopCode: shopInfo?.shopCode,
    })
  }

  private takeAddress() {
    const chosen = recordOf<DeliveryAddress>(shell.storage.get('deliveryAddress'))
    shell.storage.remove('deliveryAddress')
    if (!chosen?.id) return
    const { id: receiverId, name: receiverName, mobile: receiverPhone } = chosen
    this.zqg!.receiverInfo = { receiverId, receiverName, receiverPhone, receiverAddress: addressLine(chosen) }
    this.checkChange = true
  }

  openPause() {
    this.pause = []
    this.pauseRange = []
    this.pauseOpen = true
  }

  confirmPause() {
    this.pause = this.pauseRange
    this.checkChange = true
  }

  // --- saving ---

  /** The fields changed here. Others aren't sent, since they may have been changed elsewhere. */
  private get changes(): Partial<ZqgPlan> {
    const changed = (['deliveryNum', 'shopInfo', 'receiverInfo'] as const).filter(key => this.zqg![key] !== this.loaded![key])
    return Object.fromEntries(changed.map(key => [key, this.zqg![key]]))
  }

  save = held(this, async () => {
    const { pause, changes } = this
    if (pause.length && changes.deliveryNum) return this.toast('不可同时修改每日配送/自提数量订奶周期')
    const { data, message: failure } = await this.read()
    if (!data) return this.toast(failure)
    const plan = { ...data, ...changes }
    if (pause.length && !await this.agreesToPause(planFields(plan, ...pause))) return
    const { ok, code, message } = await changePlan({ ...planFields(plan, ...pause), isQuiet: true })
    const changed = ok || await this.hasChanged(data)
    // a refusal is always shown, since a change may also have been made elsewhere
    if (!ok && (code || !changed)) void this.toast(message)
    if (changed) await this.load()
  })

  /** Whether the plan has changed, after a refusal or a lost answer. */
  private async hasChanged(before: ZqgPlan): Promise<boolean> {
    const { data } = await this.read()
    return !!data && changeable(data) !== changeable(before)
  }

  /** Tells the customer which deliveries can't be paused any more, and asks whether to go on. */
  private async agreesToPause(wanted: object): Promise<boolean | undefined> {
    const { data, message } = await planListInTimeRange(wanted)
    if (!data) {
      void this.toast(message)
      return false
    }
    const { suspendPlanNum, beenPlanSum = 0, oldPlanList = [] } = data
    if (!suspendPlanNum) {
      await this.modal({ content: '暂停日期内无可暂停提货单，请重新选择暂停日期', confirmText: '我知道了', showCancel: false })
      return false
    }
    return this.modal({
      title: '暂停配送计划',
      content: `暂停日期内${beenPlanSum}单已开始发货，无法暂停。您可暂停${oldPlanList[0] ?? ''}至${oldPlanList.at(-1) ?? ''}内的${suspendPlanNum}个提货单，暂停的提货单将顺延`,
      confirmText: '确认配送计划',
      cancelText: '取消',
    })
  }
}
