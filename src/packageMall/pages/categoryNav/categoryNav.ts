import type { CategoryLink } from '@/features/decoration/categoryGoods'
import type { ModuleHost } from '@/features/decoration/types'
import type { Query } from '@/shell'
import { idOf } from '@/api/numbers'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** One category of the mall, to which a link leads. */
export class CategoryNav extends Page {
  categoriesId = 0
  link: CategoryLink | undefined = undefined
  readonly host = derived((): ModuleHost => ({ page: this }))

  /** `jumpType`: the link names a category of the first or of the second level. */
  onLoad({ jumpType, parentId, categoryId }: Query) {
    const level = jumpType === '1' ? 1 : jumpType === '2' ? 2 : undefined
    this.categoriesId = idOf(level === 1 ? parentId : categoryId) || 0
    this.link = level && this.categoriesId ? { level } : undefined
  }

  /** Prices may have changed meanwhile: the link is followed once more. */
  onShow() {
    this.link &&= { ...this.link }
  }
}
