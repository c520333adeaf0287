/*
 * Shows one activity and lets a member join it. The id from the query is kept on load, and both
 * the reading and the join request use it.
 */
import type { MemberActivity } from '@/api/records/member'
import type { Query } from '@/shell'
import { getActivityInfo, postJoinActivity } from '@/api'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { FAILED } from '@/shell/messages'
import { Page } from '@/shell/page'

/** An activity that members can join. */
export class MyTaskDetail extends Page {
  activityId = ''
  activity = new Reading<MemberActivity>(this, () => getActivityInfo({ activityId: this.activityId }))

  onLoad({ activityId = '' }: Query) { this.activityId = activityId }
  onShow() { void this.activity.load() }

  /** The button "立即参与活动". */
  join = held(this, async () => {
    // Signed out, a tap only starts the login and posts nothing.
    if (!isSignedIn()) return getLoginToken_ali()
    const { ok, code, message } = await postJoinActivity({ activityId: this.activityId })
    // a refusal without a message means that the member has joined before
    const refusal = code && message === FAILED ? '您已参与过此次活动' : message
    void this.toast(ok ? '恭喜您,成功参与本次活动' : refusal)
    // Both outcomes reach this line, so the activity is loaded again after a refusal too.
    await this.activity.load()
  })
}
