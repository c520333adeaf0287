import type { PlaceSuggestion } from '@/api/records/address'
import { getTakeWayList } from '@/api/store'
import { newest } from '@/common/newest'
import { Model } from '@/shell/model'
import { knownPosition } from './locationFlow'
import { Regions } from './regions'

/** Searches places by name in the chosen city. Drawn by `PlaceFinder.vue`. */
export class PlaceSearch extends Model {
  city = ''
  /** text in the search field */
  typed = ''
  /** undefined before the first search */
  list: PlaceSuggestion[] | undefined = undefined
  private searching = newest()

  /** `say` shows a refusal of the back end */
  constructor(private readonly say: (message: string) => unknown, readonly regions = new Regions(say)) {
    super()
  }

  async onSearch(): Promise<void> {
    const keyword = this.typed.trim()
    this.list = keyword ? undefined : []
    this.searching.drop()
    if (!keyword) return
    const answer = await this.searching(getTakeWayList({ ...knownPosition(), region: this.city, keyword, isVerified: 1 }))
    if (answer?.data) this.list = answer.data
    else if (answer) this.say(answer.message)
  }
}
