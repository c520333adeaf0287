/*
 * Makes the stores of the sandbox from a list of cities and place names. Nearly everything about a
 * store follows from its city and its index there, so each start gives the same stores with the
 * same codes. A store has its position twice: `point` in GCJ-02 for measuring, and `longitude` and
 * `latitude` in BD-09 for the app. The lookups and distances at the end are what other domains
 * build on.
 */
import type { StoreInfo } from '../../src/api/records/store'
import { getDistance } from '../../src/common/geo'

/** A city with stores: its centre in GCJ-02, and the places that the stores are named after. */
interface City { province: string, name: string, code: string, centre: [longitude: number, latitude: number], places: string[] }

/** The first store of Hangzhou is at the simulated phone's position. */
const cities: City[] = [
  {
    province: '浙江省',
    name: '杭州市',
    code: '3100',
    centre: [120.13026, 30.25961],
    places: [
      '曙光路',
      '黄龙时代',
      '浙大玉泉',
      '西湖文化广场',
      '武林银泰',
      '湖滨银泰',
      '凤起路',
      '庆春广场',
      '城西银泰',
      '古墩印象城',
      '滨江宝龙城',
      '钱江世纪城A&B馆',
      '龙湖天街',
      '西溪印象城',
      '未来科技城国际金融中心东广场地铁站B1层美食街',
      '下沙金沙天街',
      '临平银泰',
      '萧山宝龙',
    ],
  },
  {
    province: '浙江省',
    name: '宁波市',
    code: '3200',
    centre: [121.5498, 29.86834],
    places: ['天一广场', '和义大道', '鄞州万达', '老外滩', '东部新城', '宁波大学', '江北万达'],
  },
  { province: '浙江省', name: '绍兴市', code: '3300', centre: [120.58211, 30.00137], places: ['银泰城', '柯桥万达', '鲁迅故里'] },
  {
    province: '上海市',
    name: '上海市',
    code: '2100',
    centre: [121.4737, 31.23037],
    places: ['人民广场', '静安寺', '徐家汇', '陆家嘴正大', '五角场', '中山公园', '虹桥天地', '新天地', '张江汇智', '莘庄仲盛', '大宁音乐广场', '打浦桥日月光'],
  },
  {
    province: '江苏省',
    name: '南京市',
    code: '2500',
    centre: [118.78378, 32.04152],
    places: ['新街口', '夫子庙', '河西万达', '仙林金鹰', '江宁百家湖', '珠江路', '南京南站'],
  },
  {
    province: '江苏省',
    name: '苏州市',
    code: '2600',
    centre: [120.58529, 31.29888],
    places: ['观前街', '圆融时代广场', '石路', '园区湖东邻里', '狮山龙湖天街', '平江路'],
  },
  { province: '江苏省', name: '无锡市', code: '2700', centre: [120.31191, 31.49099], places: ['三阳广场', '海岸城', '荟聚'] },
  { province: '安徽省', name: '合肥市', code: '2300', centre: [117.22901, 31.82057], places: ['银泰中心', '天鹅湖万达', '三里庵', '滨湖世纪城', '明珠广场'] },
  {
    province: '广东省',
    name: '深圳市',
    code: '7550',
    centre: [114.05786, 22.54309],
    places: ['福田COCO Park', '南山海岸城', '万象天地', '科技园', '罗湖书城', '宝安壹方城', '华强北', '车公庙'],
  },
]

/** Converts GCJ-02 to BD-09; the inverse of the app's `bd09togcj02`. */
export function gcj02tobd09(longitude: number, latitude: number): [number, number] {
  const k = Math.PI * 3000 / 180
  // Treats the position as a radius and an angle, shifts both by a small wave, and then adds a
  // fixed offset. The order matters, because the inverse has to take off the offset first.
  const z = Math.hypot(longitude, latitude) + 0.00002 * Math.sin(latitude * k)
  const theta = Math.atan2(latitude, longitude) + 0.000003 * Math.cos(longitude * k)
  return [z * Math.cos(theta) + 0.0065, z * Math.sin(theta) + 0.006]
}

const hours = ['06:30-22:30', '07:00-22:00', '07:30-21:30', '08:00-23:00']
/**
 * Four opening hours and seven sets of labels are handed out in turn, so their combinations differ
 * between neighbouring stores.
 */
const labelSets = [[4], [1, 4], [2, 4], [11, 4], [12, 2, 4], [13], []]

/**
 * `point` is in GCJ-02, unlike the inherited `longitude` and `latitude`; `radius` is in metres.
 */
export type Store = StoreInfo & { city: string, province: string, point: [longitude: number, latitude: number], radius: number }

/**
 * The index decides the id, code, position, hours and labels. Inserting a place in the middle of a
 * city therefore changes all stores after it; adding one at the end doesn't.
 */
function makeStore(city: City, place: string, index: number): Store {
  // the stores form a spiral around the centre of the city
  const angle = index * 2.4
  // In degrees: the first store is 0.0018 from the centre, and each further one 0.0062 more, up to
  // 0.1072 for index 17.
  const away = 0.0018 + index * 0.0062
  // Near 30° north a degree of longitude is about 0.86 times as long as one of latitude, so the
  // factor keeps the spiral roughly round on the ground.
  const point: [number, number] = [city.centre[0] + away * Math.cos(angle), city.centre[1] + away * Math.sin(angle) * 0.86]
  const [longitude, latitude] = gcj02tobd09(...point)
  const first = city.code === '3100' && index === 0
  // The first two digits of the city's code and the index plus 10: index 3 in Hangzhou gives 3113.
  // The first two digits must differ between cities, and a city can have up to 90 places, or codes
  // would clash or grow longer.
  const short = first ? '8883' : `${city.code.slice(0, 2)}${String(index + 10)}`
  // Index 7 and 16 are closed, so bigger cities have stores that neither open nor deliver.
  const closed = index % 9 === 7
  return {
    id: Number(`${city.code}${index + 10}`),
    storeCode: `31003${short}`,
    storeShortCode: short,
    storeName: `Brenvo鲜奶吧(${place}店)`,
    address: `${city.province === city.name ? '' : city.province}${city.name}${place}${18 + index * 7}号1层`,
    longitude,
    latitude,
    storeTel: index % 6 === 5 ? '' : `0${city.code.slice(0, 3)}-8${String(6000000 + index * 1237).slice(0, 7)}`,
    openTime: first ? '00:00-23:59' : hours[index % hours.length],
    isBusiness: closed ? 0 : 1,
    makingOrderCount: index % 5 === 4 ? undefined : index % 3 * 2,
    makingGoodsCount: index % 5 === 4 ? undefined : index % 3 * 5,
    storeLabelList: (first ? [11, 2, 4] : labelSets[index % labelSets.length]!).map(id => ({ id })),
    deliveryTime: first ? '00:00-23:59' : '08:00-13:00,14:00-20:30',
    isSupportDelivery: closed ? 0 : 1,
    deliveryType: index % 2 === 0 ? 1 : 2,
    defaultDeliveryPrice: 20,
    deliveryAmount: 5,
    freeDeliveryPrice: 50,
    freeDeliveryAmount: 3,
    // one store hands out no goods of the mall
    limitMallFlag: short === '3113' ? 1 : 0,
    city: city.name,
    province: city.province,
    point,
    radius: 3500,
  }
}

/**
 * The index starts again in each city. The list isn't made through `state`, so a reset doesn't
 * rebuild it; orders are compared with these very objects.
 */
export const stores: Store[] = cities.flatMap(city => city.places.map((place, index) => makeStore(city, place, index)))

/** Finds a store by its full code, or by its last four characters. */
export function findStore(code: unknown): Store | undefined {
  // The code may come as a number or a string. An empty one finds nothing.
  return code ? stores.find(store => store.storeCode === String(code) || store.storeShortCode === String(code)) : undefined
}

/** a position in GCJ-02 */
export interface Place { longitude?: unknown, latitude?: unknown }

/** The distance of a store from a position, in metres. */
export function metresTo(store: Store, { longitude, latitude }: Place): number {
  // `point` has the longitude first but `getDistance` gets the latitude first, hence the swapped
  // indexes.
  return getDistance(store.point[1], store.point[0], Number(latitude), Number(longitude))
}
