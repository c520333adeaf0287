/*
 * Lists the activities from the decoration and follows the link of a tapped one; the list derives
 * from a reading that is loaded whenever the page shows.
 */
import type { LinkItem } from '@/api/records/decoration'
import { getDecorationByType } from '@/api'
import { onClickJumpUrl, openRoute } from '@/common/links'
import { Reading } from '@/common/reading'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** The activities that members can join, from the decoration of the home tab. */
export class MyTask extends Page {
  page = new Reading(this, () => getDecorationByType({ pageType: 0, isShowModel: true }))
  /**
   * The last matching module counts; without one the list is empty.
   */
  readonly activities = derived(
    (): LinkItem[] => this.page.data?.diypagePageDetailDTOList?.findLast(({ moduleCode }) => moduleCode === 'activity_index')?.data ?? [],
  )

  onShow() {
    void this.page.load()
  }

  follow(item: LinkItem) {
    onClickJumpUrl(item, openRoute)
  }
}
