import type * as api from '../../src/api'
import type { Area } from '../../src/api/records/address'
import { areaList } from '@vant/area-data'
import { open } from '../backEnd'

const names: Record<string, string> = { ...areaList.province_list, ...areaList.city_list, ...areaList.county_list }

/** Whether all codes fit their names; regions without a code are accepted, since the map gives only names. */
export const isNamed = (regions: Record<string, string>): boolean => Object.entries(regions).every(([code, name]) => !Number(code) || names[code] === name)

const named = (list: Record<string, string>): Area[] => Object.entries(list).map(([adcode, name]) => ({ name, adcode }))

/** Codes of 东莞 and 中山, which have no districts. */
const WHOLE = ['441900', '442000']

function regions() {
  const [provinces, cities, districts] = [areaList.province_list, areaList.city_list, areaList.county_list].map(named) as [Area[], Area[], Area[]]
  const within = (list: Area[], { adcode }: Area, digits: number) => list.filter(one => one.adcode.startsWith(adcode.slice(0, digits)))
  return provinces.map(province => ({
    ...province,
    areas: within(cities, province, 2).map(city => WHOLE.includes(city.adcode) ? city : { ...city, areas: within(districts, city, 4) }),
  }))
}

open.get<typeof api.getAllAreaInfoCache>('/corvel/system/area/getAllAreaInfoCache', () => ({ areas: regions() }))
