import type { RiderOrder } from '@/api/records/order'
import { describe, expect, it } from 'vitest'
import { riderMap, smallRiderMap } from './riderMap'

const STORE = { storeLongitude: 120.13, storeLatitude: 30.26 }
const ADDRESS = { addressLongitude: 120.1334, addressLatitude: 30.2571 }
const RIDER = { carrierDriverLongitude: 120.14, carrierDriverLatitude: 30.25, carrierDriverDistance: 1532 }

const order = (deliverStatus: number, more: Partial<RiderOrder> = {}): RiderOrder => ({
  orderStatus: deliverStatus < 5 ? 2 : 6,
  deliverStatus,
  ...STORE,
  ...ADDRESS,
  ...more,
})

describe('the map of a delivery', () => {
  it.each<[string, RiderOrder, [latitude: number, scale: number, speaks: string, ...lines: string[]], pictures: string]>([
    ['waits at the store', order(1), [30.26, 16, 'store', '等待骑手接单'], 'user store'],
    ['follows the rider', order(3, RIDER), [30.25, 14, 'rider', '骑手正赶往门店', '距离商家1.53km'], 'user store rider'],
    ['counts short ways in metres', order(5, { ...RIDER, carrierDriverDistance: 1000 }), [30.25, 14, 'rider', '骑手配送中', '距离您1000m'], 'user store rider'],
    ['puts a rider who is at the store there', order(4), [30.26, 16, 'rider', '骑手已到店'], 'user store rider'],
    ['shows no rider whose position is unknown', order(3), [30.26, 16, 'store', '骑手正赶往门店'], 'user store'],
    [
      'nor one at 0,0',
      order(5, { carrierDriverLongitude: 0, carrierDriverLatitude: 0, carrierDriverDistance: 900 }),
      [30.2571, 15, 'user', '骑手配送中', '距离您900m'],
      'user store',
    ],
  ])('%s', (_, order, [latitude, scale, speaks, ...lines], pictures) => {
    const map = riderMap(order)!
    expect([map.centre.latitude, map.scale]).toEqual([latitude, scale])
    expect(map.markers.map(({ picture }) => picture).join(' ')).toBe(pictures)
    expect(map.markers.filter(({ callout }) => callout)).toMatchObject([{ picture: speaks, callout: lines }])
  })

  it('is none without any position, and none before and after the delivery', () => {
    expect(riderMap({ orderStatus: 2, deliverStatus: 3 })).toBeUndefined()
    expect(riderMap({ ...order(6), orderStatus: 7 })).toBeUndefined()
  })

  it('has the rider within the small map of a list, whatever its scale', () => {
    for (const state of [3, 4, 5]) {
      const { centre, scale } = smallRiderMap(order(state, RIDER))!
      // the map is 272 rpx high, 141 px on a phone; `degrees` is the latitude of one pixel
      const degrees = 360 / 256 / 2 ** scale * Math.cos(30 * Math.PI / 180)
      expect((centre.latitude - RIDER.carrierDriverLatitude) / degrees).toBeLessThan(141 / 2)
    }
  })
})
