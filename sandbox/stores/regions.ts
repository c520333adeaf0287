import type { Area } from '../../src/api/records/address'
import { areaList } from '@vant/area-data'
import { open } from '../backEnd'

const named = (list: Record<string, string>, within: string): Area[] =>
  Object.entries(list).filter(([adcode]) => adcode.startsWith(within)).map(([adcode, name]) => ({ name, adcode }))

/** 东莞 and 中山 have no districts. */
const WHOLE = ['441900', '442000']

const areas = named(areaList.province_list, '').map(province => ({
  ...province,
  areas: named(areaList.city_list, province.adcode.slice(0, 2)).map(city => WHOLE.includes(city.adcode) ? city : { ...city, areas: named(areaList.county_list, city.adcode.slice(0, 4)) }),
}))

open.get('/corvel/system/area/getAllAreaInfoCache', () => ({ areas }))
