import type { GroupEntry, MallGoods, MallGoodsSku } from '@/api/records/mall'
import type { ZqgSku } from '@/api/records/subscription'
import type { Answer } from '@/api/types'
import type { JoinedGroup } from '@/features/mall/group'
import type { Offer } from '@/features/mall/offers'
import type { Destination, MallCheckoutItem } from '@/features/mall/orderLine'
import type { Cost, Way } from '@/features/mall/prices'
import type { Shopper } from '@/features/mall/shopper'
import type { QueryInput } from '@/shell'
import type { Page } from '@/shell/page'
import { addToCarts, checkUserBlacklist, getGoodsById } from '@/api/mall'
import { mainToken } from '@/api/request'
import { held, locked } from '@/common/locked'
import { newest } from '@/common/newest'
import { recordText } from '@/common/query'
import { isGone } from '@/common/reading'
import { buyer } from '@/features/mall/buyer'
import { inTurn, keepInCart } from '@/features/mall/cartTurn'
import { checkSkus } from '@/features/mall/checkSkus'
import { entriesOf, groupActivityOf, ladderOf, lowest } from '@/features/mall/group'
import { offersOf } from '@/features/mall/offers'
import { NO_STORE, orderLine } from '@/features/mall/orderLine'
import { costOf, discountOf, groupPrice, isForOthers, memberBuyFlag, pointsActivityOf, pointsEntryOf } from '@/features/mall/prices'
import { shelfState } from '@/features/mall/settle'
import { CARTS_SOURCE } from '@/features/mall/shopper'
import { subscriptionsOf } from '@/features/mall/subscription'
import { choiceOf, choiceText, defaultChoice, findVariant, isPack, isSent, variantsOf, variantWith } from '@/features/mall/variants'
import { ZqgGoods } from '@/features/subscription/zqgGoods'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

interface Options {
  /** the store or address for the goods; absent in lists of goods */
  destination?: () => Destination
  /** false: the goods can't be sent to the address, so it can't be bought */
  deliverable?: () => boolean
  /** whether it is known where the goods go; else a tap to buy leads the customer to an address */
  hasDestination?: () => Promise<boolean>
  /** the order type, passed to the checkout */
  type?: string
}

const NOWHERE: Destination = { storeCode: NO_STORE, storeName: '' }

/**
 * Buys one mall goods: holds the chosen options and their price, and adds it to the cart or opens the checkout;
 * updates `shopper.cartQuantity`. The page that creates it places `<SkuSheet :purchase="page.purchase" />`.
 *
 *   purchase = new Purchase(this, this.shopper)
 *   void this.purchase.show(goodsId)
 */
export class Purchase extends Model {
  goods: MallGoods | undefined = undefined
  failure = ''
  /** it failed since there is no such goods */
  gone = false
  /** the sheet is open */
  shown = false
  /** the only way to buy that the sheet offers; undefined: all */
  only: Way | 'cart' | undefined = undefined
  way: Way = 'cash'
  /** ids of the chosen items, one for each group */
  items: number[] = []
  quantity = 1
  /** people in the chosen group */
  size: number | undefined = undefined
  joined: JoinedGroup | undefined = undefined
  /** the terms of prepaid packs are accepted */
  agreed = false
  /** set for goods that can be subscribed to; its code is loaded with the first one */
  subscription: ZqgGoods | undefined = undefined
  private loading = newest()
  /** the sign-in for which the prices were loaded */
  private pricedFor = ''

  constructor(
    private readonly page: Page,
    readonly shopper: Shopper,
    private readonly options: Options = {},
  ) {
    super()
  }

  readonly pack = derived(() => !!this.goods && isPack(this.goods))
  readonly points = derived(() => this.goods && pointsActivityOf(this.goods))
  readonly group = derived(() => this.goods && groupActivityOf(this.goods))
  /** the way to buy that the sheet opens with */
  readonly usualWay = derived((): Way => (this.group ? 'group' : this.points ? 'points' : 'cash'))
  readonly groups = derived(() => (this.goods?.specGroupList ?? []).filter(({ specGroupItemList }) => specGroupItemList))
  /** the variants to choose from; for a group, only those that it offers */
  readonly variants = derived(() => variantsOf(this.goods!).filter(variant => this.way !== 'group' || entriesOf(this.group, variant, this.joined).length > 0))
  readonly variant = derived(() => this.goods && (this.groups.length ? findVariant(this.variants, this.items) : this.variants[0]))
  readonly text = derived(() => choiceText(this.groups, this.items))
  readonly discount = derived(() => this.variant && discountOf(this.variant, buyer.level))
  private readonly excluded = derived(() => !!this.variant && isForOthers(this.variant, buyer.level))

  readonly entries = derived(() => entriesOf(this.group, this.variant, this.joined))
  readonly entry = derived(
    (): GroupEntry | undefined => this.entries.find(({ number }) => number === this.size) ?? this.entries.find(({ stock }) => stock > 0) ?? this.entries[0],
  )

  readonly cost = derived((): Cost => this.costFor(this.way))
  readonly stock = derived((): number => (this.variant ? this.stockOf(this.variant, this.entry) : 0))

  /** the buttons of the goods' page */
  readonly standing = derived((): Offer[] =>
    this.offersWhile(
      this.usualWay,
      true,
      this.goods?.goodsStock !== 0 && !!this.goods && variantsOf(this.goods).some(({ stockWithLock }) => stockWithLock > 0),
    ),
  )

  /** the buttons of the open sheet, for the chosen variant */
  readonly offers = derived((): Offer[] => {
    const offers = this.offersWhile(this.way, !!this.variant && (this.variant.status ?? 1) !== 0, this.stock > 0, this.quantity)
    // opened for one way to buy, the sheet only has a button to confirm
    if (this.way === 'group' && this.group?.status === 1) return [{ text: '未到开团时间' }]
    if (this.way === 'group') return offers.some(({ act }) => act) ? [{ text: '下一步', act: 'group' }] : offers
    return this.only && offers.some(({ act }) => act === this.only) ? [{ text: '确定', act: this.only }] : offers
  })

  /** The buttons for a way to buy. A group has its own price, so discounts and exchanges don't matter for it. */
  private offersWhile(way: Way, onSale: boolean, inStock: boolean, quantity = 1): Offer[] {
    const { goods, shopper: { userId, guest, known, points: has } } = this
    const inGroup = way === 'group'
    const activity = inGroup ? undefined : this.points
    const { points = 0 } = this.costFor(inGroup ? 'group' : 'points').price
    const { memberLevel, price } = this.costFor('cash')
    if (!goods) return []
    return offersOf({
      goods,
      onSale,
      inStock,
      excluded: this.excluded && !inGroup,
      inList: !this.options.destination,
      memberPrice: memberLevel && !price.points ? price.fen : undefined,
      activity,
      points: points * quantity,
      customer: { userId, guest, known, points: has, level: buyer.level },
    })
  }

  /** lowest price to open a group */
  readonly groupCost = derived(() => lowest((this.group?.goodSkuList ?? []).map(entry => groupPrice(entry))))
  /** lowest price without a group */
  readonly aloneCost = derived(() => lowest(this.goods ? variantsOf(this.goods).map(variant => costOf(variant, { level: buyer.level }).price.fen) : []))

  costFor(way: Way): Cost {
    const { variant, points, entry: group, joined } = this
    if (!variant) return { price: { fen: 0 } }
    const entry = pointsEntryOf(points, variant)
    return costOf(
      { ...variant, group, exchange: entry && { ...entry, pointsExchangeType: points!.pointsExchangeType } },
      { way, level: buyer.level, joins: !!joined },
    )
  }

  private stockOf(variant: MallGoodsSku, entry: GroupEntry | undefined): number {
    const pieces = variant.stockWithLock
    if (this.way === 'group') return Math.min(pieces, entry?.stock ?? 0)
    return this.way === 'points' ? (pointsEntryOf(this.points, variant)?.stockWithLock ?? 0) : pieces
  }

  /** Loads a goods. If it is the same one again, keeps the chosen options that still exist. `isQuiet`: nobody has asked for it. */
  async load(id: number | string, silent = false, isQuiet = false): Promise<boolean> {
    const pricedFor = mainToken()
    const answer = await this.loading(this.read(id, silent, isQuiet))
    if (!answer) return false
    this.failure = answer.data ? '' : answer.message
    this.gone = isGone(answer)
    if (!answer.data) {
      if (!silent && this.goods) void shell.showMessage(answer.message)
      return false
    }
    const isNew = answer.data.id !== this.goods?.id
    this.goods = answer.data
    this.pricedFor = pricedFor
    if (isNew) {
      this.items = []
      this.quantity = 1
      this.size = undefined
    }
    if (isNew || this.isOver) this.way = this.usualWay
    this.settle()
    if (!silent && this.standing[0]?.text === '商品已售罄') void shell.showMessage('商品已售罄')
    return true
  }

  private async read(id: number | string, silent: boolean, isQuiet: boolean): Promise<Answer<MallGoods>> {
    const answer = await getGoodsById({ id, isShowModel: silent, isQuiet })
    const refusal = answer.data && (await buyer.learn(variantsOf(answer.data)))
    if (refusal && !silent) void this.page.toast(refusal)
    return answer
  }

  /** To be called after a sign-in: loads the goods again if the sheet is open. */
  async renew(): Promise<void> {
    if (!this.shown || !this.goods) return
    await this.shopper.check()
    await this.load(this.goods.id, true)
  }

  /** Opens the sheet for a goods of a list, or the one for subscriptions if it can be subscribed to. */
  show = locked(async (id: number | string) => {
    const { code, message, data: [offer] = [] } = await subscriptionsOf([id], { linkInfo: id, isShowModel: false })
    // no answer: doesn't open the usual sheet, since the goods may be for subscriptions
    if (!code) return this.page.toast(message)
    if (offer) return this.subscribe(offer)
    this.goods = undefined
    void this.shopper.check()
    if (await this.load(id)) await this.choose()
    else if (this.page.inFront) void shell.showMessage(this.failure)
  }, 0)

  subscribe(offer: ZqgSku): void {
    if (!this.page.inFront) return
    this.subscription ??= new ZqgGoods(this.page)
    this.subscription.open(offer)
  }

  /** The offer for which the sheet was opened has ended. The original price is only offered beside a price in points. */
  private get isOver(): boolean {
    return !{ cash: true, group: this.group, points: this.points, original: this.costFor('points').price.points }[this.way]
  }

  /** Replaces options and numbers that aren't available any more. */
  private settle(): void {
    if (!this.variant) this.items = defaultChoice(this.groups, this.variants)
    this.quantity = Math.max(1, Math.min(this.quantity, this.stock))
  }

  /** Opens the sheet for one way to buy (`only`), or for all of them. */
  async open(way: Way, only?: Way | 'cart'): Promise<void> {
    if (this.pack && only && !this.agrees()) return
    if (only === 'points' && !(await this.mayExchange())) return
    // the customer has opened another page meanwhile
    if (!this.page.inFront) return
    this.way = way
    this.only = only
    this.quantity = only ? 1 : this.quantity
    this.shown = true
    if (way === 'group' && this.stock <= 0) this.chooseInGroup()
    this.settle()
    if (only && this.goods) void this.load(this.goods.id, true)
  }

  /** Chooses the first group size and variant in stock, so that the group doesn't look sold out. */
  private chooseInGroup(): void {
    this.size = undefined
    if (this.stock > 0) return
    const there = this.variants.filter(variant => entriesOf(this.group, variant, this.joined).some(entry => this.stockOf(variant, entry) > 0))
    if (there.length) this.items = defaultChoice(this.groups, there)
  }

  choose(): Promise<void> {
    return this.open(this.usualWay)
  }

  close(): void {
    this.shown = false
  }

  /** The variant for a tap on an item; undefined if there is none. */
  with(group: number, item: number) {
    return variantWith(this.variants, this.items, group, item)
  }

  chooseItem(group: number, item: number): void {
    const variant = this.with(group, item)
    if (!variant) return
    this.items = choiceOf(this.groups, variant)
    this.quantity = 1
    if (this.stock <= 0) void shell.showMessage('商品已售罄', 3000)
    else if ((variant.status ?? 1) === 0) void shell.showMessage('商品不可购买', 3000)
  }

  chooseSize(size: number): void {
    this.size = size
    this.settle()
  }

  readonly deliverable = derived(() => this.options.deliverable?.() ?? true)

  /** Carries out a tap on one of the buttons. */
  take(act: Offer['act']): void {
    const { goods, variant, discount, points, group, entry, joined } = this
    if (act === 'signIn') return void this.shopper.isMember()
    if (!act || !goods || !variant || !this.deliverable || (this.pack && !this.agrees())) return
    const way = act === 'cart' ? 'cash' : act
    if (way === 'group' && !(entry && ladderOf(group, entry))) return void this.page.toast('拼团活动信息变更，请刷新页面', { duration: 2000 })
    const line = orderLine(
      {
        goods,
        variant,
        quantity: this.quantity,
        text: this.text,
        way,
        cost: this.costFor(way).price,
        discount,
        points,
        group,
        entry,
        clubGroupId: joined?.clubGroupId,
      },
      this.options.destination?.() ?? NOWHERE,
    )
    if (act === 'cart') return void this.addToCart(line, variant.id)
    void this.buy(line, { isDelivery: isSent(goods) ? 1 : 0, type: this.options.type, memberBuyFlag: memberBuyFlag(variant, way) })
  }

  private agrees(): boolean {
    if (!this.agreed) void shell.showMessage('请先同意预付费券包购买协议', 2000)
    return this.agreed
  }

  /** False once the customer has closed the sheet or the page. */
  private get wanted(): boolean {
    return this.shown && !this.page.closed
  }

  private carryOut = held(
    () => this.page,
    async (line: MallCheckoutItem, act: () => Promise<unknown>) => {
      if ((await this.mayBuy(line)) && this.wanted) await act()
    },
  )

  /** Whether a line can be bought now: by a member, at the shown price, with enough points and stock. */
  private async mayBuy(line: MallCheckoutItem): Promise<boolean> {
    const exchange = line.pointsExchangeType !== undefined
    return (
      (await this.shopper.isMember())
      && (await this.options.hasDestination?.()) !== false
      && (await this.isPriceOfNow())
      && (!exchange || (await this.mayExchange()))
      && (await this.isThere(line, exchange))
    )
  }

  /** Whether the shown price is still right. If not, loads the goods again, and the customer has to tap once more. */
  private async isPriceOfNow(): Promise<boolean> {
    if (this.pricedFor === mainToken() && this.cost.price.fen === this.costFor(this.way).price.fen) return true
    if (!(await this.load(this.goods!.id, true))) void this.page.toast(this.failure)
    return false
  }

  private bought(): void {
    this.close()
    this.quantity = 1
  }

  private buy(line: MallCheckoutItem, query: QueryInput): Promise<void> {
    return this.carryOut(line, async () => {
      this.bought()
      // not awaited, so that the sheet can be used again when the customer comes back
      void this.page.open('packageMall/pages/submitOrder/submitOrder', { data: recordText([line]), ...query })
    })
  }

  private addToCart(line: MallCheckoutItem, skuId: number): Promise<void> {
    const { goodsId, goodsType, skuCode, quantity, storeCode, storeName } = line
    return this.carryOut(line, async () => {
      const { userId, cartsId } = this.shopper
      const failure = await inTurn(async () => {
        const before = await this.inCart(skuCode)
        if (!this.wanted) return undefined
        keepInCart(skuCode)
        const { ok, code, message } = await addToCarts({
          isShowModel: true,
          cartsSource: CARTS_SOURCE,
          goodsType,
          quantity,
          userId,
          cartsId,
          goodsId,
          skuCode,
          skuId,
          ...(storeCode && { storeCode, storeName }),
        })
        // after a lost answer, looks into the cart whether the goods were added
        return ok || (!code && (await this.inCart(skuCode)) >= before + quantity) ? '' : message
      })
      if (failure === undefined) return
      void this.shopper.countCart()
      if (failure) return void this.page.toast(failure)
      this.bought()
      void this.page.toast('加入购物车成功', { duration: 2000 })
    })
  }

  /** Pieces of a variant in the cart; NaN if unknown. */
  private async inCart(skuCode: string): Promise<number> {
    const { data } = await this.shopper.readCart()
    if (!data) return Number.NaN
    const { cartsDetailDeliveryList = [], cartsDetailList = [] } = data
    return [...cartsDetailDeliveryList, ...cartsDetailList].reduce((sum, line) => sum + (line.skuCode === skuCode ? line.quantity : 0), 0)
  }

  private async mayExchange(): Promise<boolean> {
    if (this.points?.blacklistType !== 1) return true
    const { data: isStaff } = await checkUserBlacklist({ isShowModel: true })
    if (isStaff) void shell.showMessage('内部员工暂不支持参与本次活动', 2000)
    return !isStaff
  }

  /** Whether the goods is still available; if not, says so and loads it again. */
  private async isThere({ goodsId, goodsType, skuCode, activityId, activityType }: MallCheckoutItem, exchange: boolean): Promise<boolean> {
    const { data, message } = await checkSkus([{ goodsId, goodsType, skuCode, ...(exchange && { activityId, activityType }) }])
    if (!data) {
      void this.page.toast(message)
      return false
    }
    const state = shelfState(data[0] ?? { goodsId, skuCode, status: 0, stock: 0 }, 1)
    if (!state) return true
    void shell.showMessage(state === 1 ? '商品已售罄' : '商品不可购买')
    void this.load(this.goods!.id, true)
    return false
  }
}
