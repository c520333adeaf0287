import type * as api from '../../src/api'
import type { LinkItem } from '../../src/api/records/decoration'
import { open, post, refuse } from '../backEnd'
import { link } from '../decoration/modules'
import { state } from '../state'

/** Activities that members can join; `growth`: fen that they must have spent in a year. */
const activities = [
  { id: 41, name: '会员日 好喝加倍', picture: 'member', status: 1 },
  { id: 42, name: '公益早餐计划', picture: 'charity', status: 1, growth: 50000 },
  { id: 43, name: '暖冬热饮上新', picture: 'winter', status: 2 },
]

const kept = state(() => ({ joined: new Set<string>() }))

/** Shown by the activity centre, which reads them from the decoration of the home tab. */
export const activityLinks: LinkItem[] = activities.map(({ id, name, picture }) => ({
  ...link(`banner-${picture}`, `/packageMy/pages/my-task/my-task-detail?activityId=${id}`),
  name,
}))

const find = (id: unknown) => activities.find(one => one.id === Number(id)) ?? refuse(500, '活动不存在')

open.get<typeof api.getActivityInfo>('/corvel/member/activity/activityInfo', ({ member, body }) => {
  const { id, picture, status } = find(body.activityId)
  return { content: `/pictures/poster-${picture}.svg`, status, join: kept.joined.has(`${id}-${member?.id}`) }
})

post<typeof api.postJoinActivity>('/corvel/member/activity/joinActivity', ({ member, body }) => {
  const { id, status, growth = 0 } = find(body.activityId)
  const key = `${id}-${member.id}`
  if (status !== 1) refuse(500, '活动已结束')
  if (kept.joined.has(key)) refuse(500, '您已参与过此次活动')
  if (member.growth < growth) refuse(500, '本活动仅限近一年消费满500元的会员参与')
  kept.joined.add(key)
})
