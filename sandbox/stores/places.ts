import type * as api from '../../src/api'
import type * as storeApi from '../../src/api/store'
import { getDistance } from '../../src/common/geo'
import { open, refuse } from '../backEnd'

interface Place { name: string, province: string, city: string, area: string, address: string, longitude: number, latitude: number }

const place = (province: string, city: string, area: string, name: string, address: string, longitude: number, latitude: number): Place =>
  ({ name, province, city, area, address, longitude, latitude })

/** The places that the map service knows, in GCJ-02. */
const places: Place[] = [
  place('浙江省', '杭州市', '西湖区', '黄龙时代广场', '曙光路122号', 120.13026, 30.25961),
  place('浙江省', '杭州市', '西湖区', '浙江大学玉泉校区', '浙大路38号', 120.12385, 30.26372),
  place('浙江省', '杭州市', '西湖区', '黄龙体育中心', '黄龙路1号', 120.13512, 30.26744),
  place('浙江省', '杭州市', '上城区', '湖滨花园', '东坡路7号', 120.16201, 30.25418),
  place('浙江省', '杭州市', '拱墅区', '武林广场', '体育场路229号', 120.16417, 30.27189),
  place('浙江省', '杭州市', '滨江区', '滨江A&B创意园', '江南大道588号', 120.21012, 30.20835),
  place('浙江省', '宁波市', '海曙区', '天一广场', '中山东路188号', 121.5498, 29.86834),
  place('浙江省', '绍兴市', '越城区', '鲁迅故里', '鲁迅中路241号', 120.58211, 30.00137),
  place('上海市', '上海市', '黄浦区', '人民广场', '人民大道120号', 121.4737, 31.23037),
  place('上海市', '上海市', '静安区', '静安寺', '南京西路1686号', 121.44563, 31.22345),
  place('江苏省', '南京市', '玄武区', '新街口', '中山路18号', 118.78378, 32.04152),
  place('江苏省', '苏州市', '姑苏区', '观前街', '观前街245号', 120.58529, 31.29888),
  place('江苏省', '无锡市', '梁溪区', '三阳广场', '中山路343号', 120.31191, 31.49099),
  place('安徽省', '合肥市', '庐阳区', '明珠广场', '长江中路98号', 117.22901, 31.82057),
  place('广东省', '深圳市', '福田区', '市民中心', '福中三路2号', 114.05786, 22.54309),
]

/** Distance in km between a place and the position in a request. */
const away = ({ longitude, latitude }: Place, point: { longitude?: unknown, latitude?: unknown }) =>
  getDistance(latitude, longitude, Number(point.latitude), Number(point.longitude)) / 1000

const nearest = (point: object, from = places) => [...from].sort((a, b) => away(a, point) - away(b, point))

/** The nearest known place, up to 100 km away. */
export function placeAt(point: { longitude?: unknown, latitude?: unknown }): Place | undefined {
  const [found] = nearest(point)
  return found && away(found, point) < 100 ? found : undefined
}

open.post<typeof api.getCurrentCity>('/corvel/store/getCurrentCity', ({ body }) => {
  const { province, city, area, address, name } = placeAt(body) ?? refuse(500, '无法识别当前城市')
  return {
    shop_province: province,
    // municipalities have a list of districts in place of a city
    shop_city: province === city ? [] : city,
    shop_area: area,
    shop_address: `${province === city ? '' : province}${city}${area}${address}`,
    estate: name,
  }
})

open.post<typeof storeApi.getTakeWayList>('/corvel/store/getPlaceSuggestion', ({ body }) => {
  const words = String(body.keyword ?? '').trim().toLowerCase()
  const found = places.filter(({ name, address, city }) => words && (!body.region || city === body.region) && `${name}${address}`.toLowerCase().includes(words))
  return nearest(body, found).map(one => ({
    name: one.name,
    address: `${one.city}${one.area}${one.address}`,
    lat: one.latitude,
    lng: one.longitude,
    gps: Math.round(away(one, body) * 100) / 100,
  }))
})

/** The position of an address that is only known as text. */
open.post<typeof api.getLatAndLng>('/corvel/store/getLatAndLng', ({ body: { provinceName = '', cityName = '', countyName = '', detailInfo = '' } }) => {
  const told = `${provinceName}${cityName}${countyName}${detailInfo}`
  const { latitude: lat, longitude: lng }
    = places.find(({ name }) => told.includes(name)) ?? places.find(({ city }) => city === cityName) ?? refuse(500, '无法识别该地址')
  return { lat, lng }
})
