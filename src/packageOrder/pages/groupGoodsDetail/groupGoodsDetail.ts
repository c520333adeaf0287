/*
 * Loads a set meal, lets the customer pick goods and options for it, and puts the result as one
 * line into the cart of the menu page below. The load fills the required choices and the
 * preselected goods; later taps reassign selectGoodsList and required, from which price, missing,
 * parts and contents are derived. One options sheet serves required goods and goods of a group
 * alike, and hidePopup writes its choice back to the right list. onPutInCart stops at a missing
 * group and goes back once the cart has taken the line.
 */
import type { SetMeal } from '@/api/records/setMeal'
import type { Selection } from '@/features/menu/setMeal'
import type { GoodsChoice } from '@/features/menu/skuMatrix'
import type { Query } from '@/shell'
import { markRaw } from 'vue'
import { getGoodsGroupInfoById } from '@/api/store'
import { now } from '@/common/clock'
import { replaced } from '@/common/replaced'
import { MenuPage } from '@/features/menu/menuPage'
import {
  markedChoice,
  markedSelections,
  missingIn,
  nameWith,
  openChoices,
  optionData,
  partsOf,
  priceOf,
  requiredChoice,
  selected,
  setMealLine,
  skuOf,
} from '@/features/menu/setMeal'
import { MENU } from '@/features/store/nearestStore'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const LONG = { duration: 2000 }

/** Lets the customer put a set meal together, and adds it to the cart of the page below. */
export class GroupGoodsDetail extends Page {
  GoodsGroupPage: SetMeal | undefined = undefined
  /** the chosen goods of each group, in the order of choosing */
  selectGoodsList: Selection[][] = []
  /** the chosen attributes of the required goods */
  required: GoodsChoice[] = []
  /** index of the required goods whose options are open */
  selectedAttIndex: number | undefined = undefined
  /** the goods of a group whose options are open */
  picking: { group: number, index: number } | undefined = undefined
  /** px that the page is scrolled */
  top = 0
  /**
   * Position handed over in the query and passed on to the cart line; it stays empty if the query
   * names none.
   */
  private place: { wrapindex?: number, indexs?: number } = {}
  private below: MenuPage | undefined = undefined

  readonly price = derived(() => this.GoodsGroupPage ? priceOf(this.GoodsGroupPage, this.selectGoodsList) : undefined)
  /**
   * Also undefined before the meal is loaded, so onPutInCart has to check the meal first.
   */
  readonly missing = derived(() => this.GoodsGroupPage && missingIn(this.GoodsGroupPage, this.selectGoodsList))
  readonly parts = derived(() => this.GoodsGroupPage ? partsOf(this.GoodsGroupPage, this.required, this.selectGoodsList) : [])
  /** the names of the parts; a required goods has the name of its SKU */
  readonly contents = derived(() => this.parts.map(({ goodsName, specGroupItemName, goodsAttributeValueName }, index) => {
    // Relies on the parts starting with the required goods in their own order. With two of them,
    // parts 0 and 1 find a SKU here, while part 2 finds none and uses its goods name.
    const sku = this.GoodsGroupPage?.requiredGoods?.[index]?.goodsSkuInfo
    return sku ? nameWith(sku.skuName, [goodsAttributeValueName]) : nameWith(goodsName, [specGroupItemName, goodsAttributeValueName])
  }))

  onLoad({ groupId = '', shopCode = '', shopSn, chosedWrapIndex, chosedIndex }: Query) {
    const below = shell.pages().at(-2)?.page
    // Without a menu page directly below there is no cart to fill, so the customer is sent to the
    // menu instead.
    if (!(below instanceof MenuPage)) return void this.redirect(MENU, { shopSn })
    this.below = below
    if (chosedWrapIndex) this.place = { wrapindex: Number(chosedWrapIndex), indexs: Number(chosedIndex) }
    void this.getGoodsGroupInfo(groupId, shopCode)
  }

  onPageScroll(top: number) { this.top = top }

  private async getGoodsGroupInfo(id: string, shopCode: string) {
    const { data, message } = await getGoodsGroupInfoById({ id, shopCode, isShowModel: true })
    if (data) {
      this.required = (data.requiredGoods ?? []).map(requiredChoice)
      // Set before the meal itself, so that whatever sees a loaded meal also finds its selections.
      this.selectGoodsList = markedSelections(data)
      this.GoodsGroupPage = markRaw(data)
    } else {
      // This page is about to go, so the message is left with the page below.
      if (this.below) this.below.goodsGroupMesg = message
      void this.back()
    }
  }

  // --- goods of the set meal -----------------------------------------------------------------

  requiredClick() { void this.toast('必选商品不可取消') }

  selectionOf(group: number, index: number): Selection | undefined {
    return this.selectGoodsList[group]?.find(one => one.index === index)
  }

  /** Adds a goods of a group, or removes it. */
  selectGoods(group: number, index: number) {
    const { goodsOptionalQuantity: most, goodsEntryRelationMainDTOList } = this.GoodsGroupPage!.goodsEntryList![group]!
    const chosen = this.selectGoodsList[group]!
    const others = chosen.filter(one => one.index !== index)
    // A shorter list means that the goods was chosen already, so this tap removes it, even in a
    // group that allows just one.
    if (others.length < chosen.length) return this.setGroup(group, others)
    // Only groups for several goods refuse when full. With a maximum of 2, a third goods gets the
    // message; with a maximum of 1, the new goods takes the place of the old one.
    if (most > 1 && chosen.length >= most) return void this.toast(`最多选择${most}件`, { duration: 1000 })
    this.setGroup(group, [...most > 1 ? chosen : [], selected(goodsEntryRelationMainDTOList![index]!, index)])
  }

  private setGroup(group: number, selections: Selection[]) {
    this.selectGoodsList = replaced(this.selectGoodsList, group, selections)
  }

  // --- options -------------------------------------------------------------------------------

  /** The goods whose options are open. */
  readonly options = derived(() => {
    // A goods of a group goes before a required one. It must be chosen already, since its
    // selection is read without a check; until it has a choice of its own, the marked one is
    // shown.
    if (this.picking) {
      const { option, choice } = this.selectionOf(this.picking.group, this.picking.index)!
      return { data: optionData(option), choice: choice ?? markedChoice(option), picture: option.goodsPictureUrlList?.[0], option }
    }
    // Compares with undefined because index 0 is a valid required goods.
    if (this.selectedAttIndex === undefined) return undefined
    const { goodsId, goodsSkuInfo, goodsDetail } = this.GoodsGroupPage!.requiredGoods![this.selectedAttIndex]!
    return {
      option: undefined,
      data: { goodsId, goodsName: goodsSkuInfo?.skuName ?? '', goodsAttributeList: goodsDetail?.goodsAttributeList },
      choice: this.required[this.selectedAttIndex]!,
      picture: goodsSkuInfo?.picUrl,
    }
  })

  chooseSpecs(index: number) { this.selectedAttIndex = index }

  defaultChoosedFlagChange(group: number, index: number) { this.picking = { group, index } }

  /** The button "选好了"; all options must be chosen. */
  hidePopup(choice: GoodsChoice) {
    const { data, option } = this.options!
    const open = openChoices(data, choice)
    if (open.length) return void this.toast(`请选择${open.join('、')}`, LONG)
    // Stock is checked just for goods of a group, as option is undefined for required ones. A
    // choice without a SKU is refused like one with a stock of 0.
    if (option && !skuOf(option, choice)?.goodsStock) return void this.toast('该选项不可选')
    if (this.picking) {
      const { group, index } = this.picking
      // Mapping in place keeps the order of choosing.
      this.setGroup(group, this.selectGoodsList[group]!.map(one => one.index === index ? { ...one, choice } : one))
    } else {
      this.required = replaced(this.required, this.selectedAttIndex!, choice)
    }
    this.closePopupSpecs()
  }

  closePopupSpecs() {
    // Both are cleared, because either one alone would keep options defined.
    this.picking = undefined
    this.selectedAttIndex = undefined
  }

  // --- into the cart -------------------------------------------------------------------------

  onPutInCart() {
    const { GoodsGroupPage: meal, below, missing, parts, price, place } = this
    if (!meal || !below || this.closed) return
    if (missing) {
      void this.toast(missing.text, LONG)
      return void shell.scrollTo(`#popupspec-${missing.group}`)
    }
    // The price is certain here, as it is undefined only without a meal. If the cart refuses the
    // line, the page stays open with the choices intact.
    if (below.cart.setQuantity(setMealLine(meal, parts, price!.price, place, now()), 1)) void this.back()
  }
}
