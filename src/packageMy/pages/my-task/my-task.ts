import type { LinkItem } from '@/api/records/decoration'
import { getDecorationByType } from '@/api'
import { onClickJumpUrl, openRoute } from '@/common/links'
import { Reading } from '@/common/reading'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** What members can join at present; the home tab's arrangement says it. */
export class MyTask extends Page {
  page = new Reading(this, () => getDecorationByType({ pageType: 0, isShowModel: true }))
  readonly activities = derived((): LinkItem[] => this.page.data?.diypagePageDetailDTOList?.findLast(({ moduleCode }) => moduleCode === 'activity_index')?.data ?? [])

  onShow() { void this.page.load() }
  follow(item: LinkItem) { onClickJumpUrl(item, openRoute) }
}
