import type { CategoryLink } from '@/features/decoration/categoryGoods'
import type { ModuleHost } from '@/features/decoration/types'
import type { Query } from '@/shell'
import { idOf } from '@/api/numbers'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** One category of the mall, opened by a link. */
export class CategoryNav extends Page {
  categoriesId = 0
  link: CategoryLink | undefined = undefined
  readonly host = derived((): ModuleHost => ({ page: this }))

  /** `jumpType`: the level of the category, 1 or 2. */
  onLoad({ jumpType, parentId, categoryId }: Query) {
    const level = jumpType === '1' ? 1 : jumpType === '2' ? 2 : undefined
    this.categoriesId = idOf(level === 1 ? parentId : categoryId) || 0
    this.link = level && this.categoriesId ? { level } : undefined
  }

  /** Loads the goods again whenever the page shows, since prices may have changed. */
  onShow() {
    this.link &&= { ...this.link }
  }
}
