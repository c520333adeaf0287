import { queryList } from '@/api/cycleBuy'

/** The offers to have some of these goods brought again and again. */
export async function subscriptionsOf(goodsIds: (number | string)[], options: object = {}) {
  const { data } = await queryList({ templateType: 1, status: 1, skuIds: goodsIds, isShowModel: true, ...options })
  return data?.list ?? []
}
