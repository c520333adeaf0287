import { queryRegionList } from '@/api/store'
import { Model } from '@/shell/model'

interface Province { name: string, item: { name: string }[] }

/** The provinces and cities with stores, and the chosen ones. */
export class Regions extends Model {
  cityList: Province[] = []
  /** index of the chosen province */
  Inv = 0
  /** index of the chosen city in it */
  Inj = 0
  open = false

  /** `say` shows a refusal of the back end */
  constructor(private readonly say: (message: string) => unknown) {
    super()
  }

  /** `asked`: by a tap, so that the app shows that it waits */
  async load(city: string, asked = false): Promise<void> {
    const { data, message } = await queryRegionList(asked ? {} : { isUnseen: true })
    if (!data) return void (message && this.say(message))
    this.cityList = Object.entries(data).map(([name, cities]) => ({ name, item: cities.map(city => ({ name: city })) }))
    this.cityList.forEach((province, Inv) => province.item.forEach(({ name }, Inj) => {
      if (name === city) { this.Inv = Inv; this.Inj = Inj }
    }))
  }

  /** Opens the picker, and loads the list if that failed before. */
  offer(city: string): void {
    this.open = true
    if (!this.cityList.length) void this.load(city, true)
  }

  tabChange(Inv: number): void {
    this.Inv = Inv
    this.Inj = 0
  }
}
