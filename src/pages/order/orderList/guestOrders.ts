import type { OrderDetail } from '@/api/records/order'
import type { Page } from '@/shell/page'
import type { PlacedOrder } from '@/stored'
import { getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { isOver } from '@/common/date'
import { newest } from '@/common/newest'
import { OrderStatus } from '@/common/orderStatus'
import { wantsSignIn } from '@/common/session'
import { paymentOf } from '@/features/payment/paymentEnd'
import { noteOrder, placedOrders, showedOrder } from '@/features/payment/placedOrders'
import { Model } from '@/shell/model'

/** An order, with only what was sent until its record is loaded. */
export type GuestOrder = Partial<OrderDetail> & Pick<OrderDetail, 'orderNo'>

/** newest first */
const placed = () => placedOrders().filter((one): one is PlacedOrder & { orderNo: string } => !!one.guest && !!one.orderNo).reverse()

/**
 * Whether the customer needs the order no more. One that was completed stays for a day, since he may have said so before he
 * had collected it, and so does one that was cancelled, to say that the money goes back.
 */
const isDone = ({ orderStatus, createTime }: OrderDetail) =>
  orderStatus === OrderStatus.closed || ([OrderStatus.completed, OrderStatus.cancelled].includes(orderStatus) && isOver(createTime, 1))

/** What was ordered on this phone without a sign-in, until a day after it. */
export class GuestOrders extends Model {
  list: GuestOrder[] = []
  private reading = newest()

  constructor(private readonly page: Page) { super() }

  async load(): Promise<void> {
    this.list = placed().map(({ orderNo, sent }) => this.list.find(one => one.orderNo === orderNo) ?? { ...sent?.record as Partial<OrderDetail>, orderNo })
    const news = await this.reading(Promise.all(this.list.map(one => this.renewed(one))))
    if (news) this.list = news.filter(one => !!one)
  }

  /** The order as it is now, or as it was if no answer comes; undefined if there is nothing to show any more. */
  private async renewed(order: GuestOrder): Promise<GuestOrder | undefined> {
    const { orderNo } = order
    const { code, data } = await getOrderDetail({ orderNo, ...USUAL, isShowModel: true, isQuiet: true })
    // an expired sign-in of a member says nothing about it
    if (!data) return code && !wantsSignIn({ code }) ? undefined : order
    if (this.page.inFront) showedOrder(orderNo, paymentOf(data))
    if (!isDone(data)) return data
    noteOrder(orderNo, { guest: false })
  }
}
