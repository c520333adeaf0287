import type { PlaceSuggestion } from '@/api/records/address'
import { getTakeWayList } from '@/api/store'
import { newest } from '@/common/newest'
import { Model } from '@/shell/model'
import { knownPosition } from './locationFlow'
import { Regions } from './regions'

/** Finds places by their names, in the city that the customer chooses. `PlaceFinder.vue` draws it. */
export class PlaceSearch extends Model {
  city = ''
  /** what stands in the search field */
  typed = ''
  /** undefined before the first search */
  list: PlaceSuggestion[] | undefined = undefined
  private searching = newest()

  /** `say` shows what the back end has against it */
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
