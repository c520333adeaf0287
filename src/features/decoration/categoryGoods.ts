import type { CategoryNavEntry } from '@/api/records/decoration'
import type { MallCategory, MallGoodsTile } from '@/api/records/mall'
import { getDetailWithGoodsInfoById } from '@/api/mall'
import { newest } from '@/common/newest'
import { subscriptionsOf } from '@/features/mall/subscription'
import { readTiles } from '@/features/mall/tiles'
import { Model } from '@/shell/model'
import { CYCLE_BUY_HOME } from './types'

type Category = Pick<MallCategory, 'id' | 'categoryName'>

const isGone = ({ isDelete }: MallCategory) => isDelete === 1

/**
 * The categories of a module, from a category and its children. A module can name the ones to show, with names of its own;
 * if it names none of the first level, all are shown.
 */
export function categoriesFrom({ id, categoryName, children = [] }: MallCategory, entries: CategoryNavEntry[] = []): Category[] {
  const firsts = entries.filter(entry => entry.cetegoryFirstId)
  const own = firsts.findLast(entry => entry.cetegoryFirstId === id)?.cetegoryFirstName
  const below = children.filter(child => !isGone(child)).flatMap(child => {
    const entry = entries.findLast(({ cetegorySecondId }) => cetegorySecondId === child.id)
    if (firsts.length && !entry) return []
    return { id: child.id, categoryName: (firsts.length && entry?.cetegorySecondName) || child.categoryName }
  })
  return [{ id, categoryName: own || categoryName }, ...below]
}

/** The level of a category that a link names. */
export interface CategoryLink { level: 1 | 2 }

/** Mall goods by category; one category is selected. */
export class CategoryGoods extends Model {
  categories: Category[] = []
  selected = 0
  /** name of the selected category */
  name = ''
  /** title of the page */
  title = ''
  goods: MallGoodsTile[] = []
  /** `goods` still belong to the former category, until the new ones are loaded */
  outdated = false
  loading = false
  failure = ''
  /** the category doesn't exist any more: a page then shows its goods alone, a module nothing */
  gone = false
  private reading = newest()

  constructor(
    private readonly first: number,
    private readonly options: { entries?: CategoryNavEntry[], pageType?: string, link?: CategoryLink },
  ) {
    super()
  }

  choose(index: number): Promise<void> {
    const category = this.categories[index]!
    this.selected = index
    this.name = category.categoryName
    this.title = category.categoryName
    this.outdated = true
    return this.load(category.id)
  }

  /** Loads a category. What was shown before stays until all of it is loaded. */
  async load(id = this.categories[this.selected]?.id ?? this.first): Promise<void> {
    this.loading = true
    this.failure = ''
    const found = await this.reading(this.read(id).catch((error: Error) => ({ failure: error.message })))
    if (found) {
      Object.assign(this, found)
      this.loading = false
      this.outdated = this.outdated && !!found.failure
    }
  }

  private async read(id: number): Promise<Partial<CategoryGoods>> {
    const { link, entries } = this.options
    const category = await this.ask(id)
    if (!link) return isGone(category) ? { gone: true } : this.withCategories(id, category, entries)
    if (isGone(category)) return this.alone(await this.ask(this.first))
    if (link.level === 1) return { title: this.title || category.categoryName, ...(await this.withCategories(id, category)) }
    const named = category.children?.find(child => child.id === this.first)
    if (!named) return { goods: [] }
    if (isGone(named)) return this.alone({ ...(await this.ask(named.id)), categoryName: named.categoryName })
    return { ...(await this.withCategories(id, category)), title: named.categoryName }
  }

  private async withCategories(id: number, category: MallCategory, entries?: CategoryNavEntry[]): Promise<Partial<CategoryGoods>> {
    const categories = categoriesFrom(category, entries)
    const selected = Math.max(0, categories.findIndex(one => one.id === id))
    return { goods: await this.goodsOf(category), gone: false, categories, selected, name: categories[selected]!.categoryName }
  }

  private async alone(category: MallCategory): Promise<Partial<CategoryGoods>> {
    return { goods: await this.goodsOf(category), gone: true, name: category.categoryName, title: category.categoryName }
  }

  private async ask(id: number): Promise<MallCategory> {
    const { data, message } = await getDetailWithGoodsInfoById({ id, isShowModel: true })
    if (!data) throw new Error(message)
    return data
  }

  /** The goods in the order of the category; on a subscription page only those that can be subscribed to. */
  private async goodsOf({ goodsIdList: ids = [] }: MallCategory): Promise<MallGoodsTile[]> {
    if (!ids.length) return []
    const [subscriptions, { data, message }] = await Promise.all([this.options.pageType === CYCLE_BUY_HOME ? subscriptionsOf(ids) : undefined, readTiles(ids)])
    if (!data) throw new Error(message)
    if (subscriptions && !subscriptions.data) throw new Error(subscriptions.message)
    const has = (list: { goodsId: number | string }[], id: number) => list.find(({ goodsId }) => String(goodsId) === String(id))
    return ids.flatMap(id => (!subscriptions?.data || has(subscriptions.data, id) ? ((has(data, id) as MallGoodsTile | undefined) ?? []) : []))
  }
}
