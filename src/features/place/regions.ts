import { queryRegionList } from '@/api/store'
import { Model } from '@/shell/model'

interface Province { name: string, item: { name: string }[] }

/** The provinces and cities that have stores, and the pair that is chosen. */
export class Regions extends Model {
  cityList: Province[] = []
  /** chosen province, and city within it */
  Inv = 0
  Inj = 0
  open = false

  /** `say` shows what the back end has against it */
  constructor(private readonly say: (message: string) => unknown) {
    super()
  }

  async load(city: string): Promise<void> {
    const { data, message } = await queryRegionList({})
    if (!data) return void (message && this.say(message))
    this.cityList = Object.entries(data).map(([name, cities]) => ({ name, item: cities.map(city => ({ name: city })) }))
    this.cityList.forEach((province, Inv) => province.item.forEach(({ name }, Inj) => {
      if (name === city) { this.Inv = Inv; this.Inj = Inj }
    }))
  }

  /** Offers them; those that never came are asked for again. */
  offer(city: string): void {
    this.open = true
    if (!this.cityList.length) void this.load(city)
  }

  tabChange(Inv: number): void {
    this.Inv = Inv
    this.Inj = 0
  }
}
