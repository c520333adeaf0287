/*
 * Reports each showing of the page with the channel the visitor came by, greets the member by
 * nickname, and leads on to the capsule.
 */
import type { Query } from '@/shell'
import { getbaseUserInfo } from '@/api'
import { marketActivityDataAdd } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { CampaignType, NO_RECORD } from '@/common/campaign'
import { locked } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { entryOf } from '@/common/query'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'

const FILL = 'packageActivity/pages/termBegins/termFill/termFill'
const somebody = () => getbaseUserInfo({ ...USUAL, ...IN_PASSING })

/** The start page of the time capsule. */
export class TermBeginsIndex extends Page {
  leadsTo = [FILL] as const
  private channel = ''
  nickName = 'Ossel粉'

  /** The channel comes from a printed code, a scene or a link; a printed code without one means "none". */
  onLoad({ termQd = '', scene = '', q }: Query) {
    this.channel = (q ? entryOf({ q }).termQd : entryOf({ scene }).termQd ?? termQd) ?? ''
  }

  async onShow() {
    // A channel in `globalData` wins over the one from `onLoad`. The result is kept, so later
    // showings report it even if the global one is gone.
    this.channel = globalData.termQd || this.channel || 'termBeginsIndex'
    void marketActivityDataAdd({ activityId: NO_RECORD, activityType: CampaignType.backToSchool, channel: this.channel })
    const { data } = await somebody()
    // Without a mobile number or after a failed request, the default name stays.
    this.nickName = (data?.mobile && data.nickName) || 'Ossel粉'
  }

  join = locked(async () => {
    const { ok, data } = await somebody()
    // A failed request doesn't ask for a sign-in: the next page checks that itself on a tap.
    if (ok && !data?.mobile) getLoginToken_ali()
    else await this.open(FILL)
  }, 0)
}
