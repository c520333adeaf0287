/*
 * Claims the community gift, then turns the back end's answer into a dialog whose chosen button
 * decides what `settle` does next.
 */
import { receiveScrmActivity } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { CampaignType } from '@/common/campaign'
import { held } from '@/common/locked'
import { answerTo, newcomerAnswers } from '@/features/community/answers'
import { Benefit } from '@/features/community/benefit'
import { ClaimPage } from '@/features/community/claimPage'

/** The benefit for new members of a store's group. */
export class NewComerReceive extends ClaimPage {
  protected readonly types = [CampaignType.communityGift]
  benefit = new Benefit(this, { activityType: CampaignType.communityGift, channel: 'newComerIndex' })

  receive = held(this, async () => {
    if (!this.loginFlag) return this.toLogin()
    const said = await receiveScrmActivity({ requestCode: this.benefit.code, ...USUAL, isJump: false })
    const answer = answerTo(newcomerAnswers, said)
    // An answer without an entry in `newcomerAnswers` is shown as its plain message.
    if (!answer) return this.toast(said.message)
    const { title, content, confirm, cancel } = answer
    // Each button is a pair: its label, then what `settle` gets.
    const sure = await this.modal({ title, content, confirmText: confirm[0], cancelText: cancel?.[0], showCancel: !!cancel })
    // False settles with the action of `cancel`; undefined settles nothing.
    if (sure !== undefined) await this.settle((sure ? confirm : cancel)?.[1])
  })
}
