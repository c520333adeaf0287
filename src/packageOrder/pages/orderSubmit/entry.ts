import type { GoodsSku } from '@/api/records/menu'
import type { OrderedLine } from '@/api/records/ordering'
import type { StoreInfo } from '@/api/records/store'
import type { OrderTypeCode } from '@/common/orderType'
import type { CartHandoff } from '@/features/cart'
import type { Query } from '@/shell'
import type { Page } from '@/shell/page'
import { addDataCountQrcode } from '@/api'
import { getGoodsAttr, getGoodsGroupInfoById, queryByStoreCode } from '@/api/store'
import { newest } from '@/common/newest'
import { OrderType, setOrderType, wantedOrderType } from '@/common/orderType'
import { entryOf, recordOf } from '@/common/query'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** The goods, store and order type of the checkout, from the menu's cart or a printed code. */
export class Entry extends Model {
  /** 0: the menu's cart, 1 and 2: printed code of a goods, 3: of a set meal */
  qrType = 0
  private code: Partial<Query> = {}
  private qrGoodsName = ''

  /** full code of the store; requests about the order send its last four characters */
  shopSn = ''
  readonly shopCode = derived(() => this.shopSn.slice(-4))
  distance = ''
  shopInfo: Partial<StoreInfo> = {}
  orderType: OrderTypeCode = OrderType.takeAway
  goodsCart: OrderedLine[] = []
  /** id of the copy of the menu's cart that is ordered; undefined for a printed code */
  cartId: string | undefined = undefined
  /** the variant that a printed code names */
  sku: GoodsSku | undefined = undefined
  /** why the goods or the store couldn't be loaded */
  failure = ''

  private readingGoods = newest()
  private readingStore = newest()

  constructor(private readonly page: Page) { super() }

  read(query: Query): void {
    this.code = entryOf(query)
    this.qrType = query.q ? Number(this.code.qrType) || 1 : 0
    if (this.qrType) {
      this.shopSn = this.code.shopCode ?? ''
      setOrderType()
      return
    }
    this.orderType = wantedOrderType() ?? OrderType.takeAway
    this.shopSn = query.shopSn ?? ''
    this.distance = query.distance ?? ''
    const { cartDataTemp = [], id } = recordOf<CartHandoff>(shell.storage.get('cartData')) ?? {}
    this.goodsCart = cartDataTemp
    this.cartId = id
  }

  /** Loads the goods of a printed code; a cart needs no loading. True: they are known. */
  async loadGoods(): Promise<boolean> {
    if (!this.qrType || this.goodsCart.length) return true
    const line = await (this.qrType === 3 ? this.getGoodsGroupInfoById() : this.getGoodsAttr())
    if (line) this.goodsCart = [line]
    return !!line
  }

  async getGoodsAttr(): Promise<OrderedLine | undefined> {
    const { goodsId = '', skuId } = this.code
    const answer = await this.readingGoods(getGoodsAttr({ goodsId, shopCode: this.shopCode }))
    if (!answer) return undefined
    const { data, message } = answer
    const sku = data?.goodsSkuInfoList?.find(({ id }) => String(id) === skuId)
    this.failure = !data ? message : sku ? '' : '商品不存在'
    this.sku = sku
    if (!sku) return undefined
    this.qrGoodsName = data!.goodsName
    return {
      activityId: '',
      groupType: 0,
      noDiscount: true,
      goodsId,
      specGroupItemId: sku.specGroupItem ? String(sku.specGroupItem).split(',') : [],
      quantity: 1,
      consumeType: 1,
      giftGoods: false,
    }
  }

  async getGoodsGroupInfoById(): Promise<OrderedLine | undefined> {
    const { goodsGroupId: id = '', goodsGroupParam } = this.code
    const answer = await this.readingGoods(getGoodsGroupInfoById({ id }))
    if (!answer) return undefined
    const { data, message } = answer
    const parts = recordOf<object[]>(goodsGroupParam)
    this.failure = !data ? message : Array.isArray(parts) ? '' : '套餐信息有误，请重新扫码'
    if (this.failure) return undefined
    this.qrGoodsName = data!.goodsName
    return {
      goodsId: id,
      quantity: 1,
      groupType: 90,
      isPackage: 1,
      noDiscount: true,
      preGoodsGroupBOList: parts!.map(part => ({ ...part, goodsType: 0, quantity: 1 })),
    }
  }

  /** Loads the store again; if no answer comes, the former data stays. */
  async loadStore(): Promise<void> {
    const answer = await this.readingStore(queryByStoreCode({ storeCode: this.shopSn, isShowModel: true }))
    if (!answer) return
    const { data, message } = answer
    this.failure = data || this.shopInfo.storeCode ? '' : message
    if (!data) return this.page.toast(message)
    const known = !!this.shopInfo.storeCode
    this.shopInfo = data
    if (!this.qrType) return
    // if the customer registers later, it is at the store whose code he has scanned
    shell.storage.set('resgisterShopId', data.id)
    globalData.shopId = String(data.id)
    if (!known) void this.addDataCountQrcode(1)
  }

  /** Reports the use of a printed code: 1 goods loaded, 2 paid. */
  async addDataCountQrcode(dataType: 1 | 2): Promise<void> {
    if (!this.qrType) return
    const { storeShortCode: shopCode, storeName: shopName } = this.shopInfo
    const { goodsId, skuCode, goodsGroupId } = this.code
    const goods = this.qrType === 3 ? { goodsType: 2, goodsId: goodsGroupId, skuCode: '' } : { goodsType: 1, goodsId, skuCode }
    await addDataCountQrcode({ shopCode, shopName, goodsName: this.qrGoodsName, dataType, isShowModel: true, ...goods })
  }
}
