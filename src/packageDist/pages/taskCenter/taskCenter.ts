/*
 * Loads the modules of a decorated page once, when the page opens, and provides the host object
 * that they work with. Each time the page is shown, that host is renewed and `rewards` is asked
 * for automatic rewards.
 */
import type { DecorationModule } from '@/api/records/decoration'
import type { ModuleHost } from '@/features/decoration/types'
import { getDecorationByType } from '@/api'
import { Reading } from '@/common/reading'
import { Rewards } from '@/features/reward/rewards'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** A decorated page with tasks and their rewards. */
export class TaskCenter extends Page {
  leadsTo = ['packageDist/pages/taskLogging/taskLogging', 'packageDist/pages/eventDetail/eventDetail'] as const

  pageInfo = new Reading(this, () => getDecorationByType({ pageType: 10 }))
  /** modules that claim coupons are left out */
  readonly modules = derived((): DecorationModule[] =>
    (this.pageInfo.data?.diypagePageDetailDTOList ?? []).map(module => (module.moduleCode === 'receive' ? { ...module, moduleCode: '' } : module)),
  )

  /**
   * Whether it is true or false has no meaning of its own: `onShow` flips it so that `host` is
   * derived anew, which tells its users about the showing without loading `pageInfo` again.
   */
  forceUpdates = false
  readonly host = derived((): ModuleHost => ({ page: this, forceUpdates: this.forceUpdates, tasks: true }))
  rewards = new Rewards(this)

  onLoad() {
    void this.pageInfo.load()
  }

  onShow() {
    this.forceUpdates = !this.forceUpdates
    void this.rewards.automaticReward()
  }

  goRecords() {
    void this.open('packageDist/pages/taskLogging/taskLogging')
  }
}
