/*
 * Serves the privacy policy with the record of who has read it, and a log of personal data
 * collected from members. Publishing appends a version, the last one counts as current, and read
 * marks carry its id, so a new version is unread for everybody. The log grows through collect, and
 * members query their own entries by kind and period.
 */
import type { Member } from '.'
import type * as api from '../../src/api'
import type * as activApi from '../../src/api/activ'
import type { CollectRecord, PrivacyPolicyState } from '../../src/api/records/member'
import { open, pageOf, post } from '../backEnd'
import { clock, DAY } from '../clock'
import { state } from '../state'

// --- the privacy policy, and who has read it ---

const chapters = [
  ['我们收集什么', '手机号用于登录，位置用于查找附近门店，均在您同意后收集。'],
  ['我们如何使用', '<strong>仅用于完成点单、配送与客户服务，不会出售给第三方。</strong>'],
  ['您的权利', '您可以查询、更正、删除信息，或撤回授权。'],
  ['设备信息', '为适配页面与保障账号安全，我们会记录您的设备型号。'],
]
const contentOf = (count: number) => chapters.slice(0, count).map(([heading, text]) => `<h3>${heading}</h3><p>${text}</p>`).join('')

const policy = state(() => ({
  versions: [
    { id: 5, effectiveTime: '2022-11-01 00:00:00', changeTips: 2, content: contentOf(2) },
    { id: 6, effectiveTime: '2023-08-15 00:00:00', changeTips: 2, content: contentOf(3) },
    { id: 7, effectiveTime: '2024-03-05 00:00:00', changeTips: 1, content: contentOf(4) },
  ] as PrivacyPolicyState[],
  /** version and reader */
  read: new Set<string>(),
}))

const current = () => policy.versions.at(-1)!
// a guest is identified by his network address
const reader = (member: Member | undefined, client: string) => `${current().id} ${member?.id ?? client}`

/** Publishes a new version of the policy. */
export function publishPolicy(changeTips: number): void {
  // The spread comes first, so the text is copied while id, time and changeTips are replaced.
  // After version 7 comes 8, and marks such as "7 1" no longer match.
  policy.versions.push({ ...current(), id: current().id + 1, effectiveTime: clock.text(), changeTips })
}

open.get<typeof api.getCurrent>('/corvel/privacyPolicy/getCurrent', ({ member, client }) => ({
  ...current(),
  isRead: policy.read.has(reader(member, client)) ? 1 : 0,
}))
// reverse works in place, so it gets a copy; turning the stored list round would make current()
// return the oldest version.
open.get<typeof activApi.historyList>('/corvel/privacyPolicy/getHistoryList', () => [...policy.versions].reverse())
open.post<typeof api.updateUserPrivacyRecord>('/corvel/privacyPolicy/updateUserPrivacyRecord', ({ member, client, body }) => {
  // A confirmation of an older version is ignored without an error.
  if (Number(body.id) === current().id) policy.read.add(reader(member, client))
})

// --- what has been collected of a member ---

interface Collected extends Required<CollectRecord> { memberId?: number, infoType: string }

const ledger = state(() => {
  const record = (infoType: string, days: number, content: string): Collected => ({ memberId: 1, infoType, content, createTime: clock.text(-days * DAY) })
  return { records: [
    record('1', 3, '/pictures/avatar-1.svg'),
    record('1', 200, '/pictures/avatar-4.svg'),
    record('2', 20, '林小满'),
    record('3', 340, '13800000001'),
    record('5', 25, '1994-05-20'),
    record('6', 2, '浙江省杭州市西湖区'),
    record('7', 40, '黄龙时代广场A&B座=3#1室 50%折后再右转'),
    ...Array.from({ length: 24 }, (_, i) => record('10', 1 + i * 3, i % 5 ? 'Pixel 9' : 'Pixel 8')),
  ] }
})

export function collect(member: Member | undefined, infoType: unknown, content: unknown): void {
  // A guest's entry has no memberId, so the query below never finds it.
  ledger.records.push({ memberId: member?.id, infoType: String(infoType), content: String(content ?? ''), createTime: clock.text() })
}

open.post<typeof api.createUserInfo>('/corvel/privacyPolicy/createUserInfoCollectRecord', ({ member, body }) => collect(member, body.infoType, body.content))

/** Days of each period, without today. */
const periods: Record<string, number> = { 1: 7, 2: 30, 3: 91, 4: 365 }

post<typeof api.queryUserInfoCollectRecord>('/corvel/privacyPolicy/queryUserInfoCollectRecord', ({ member, body }) => {
  // Both ends are days without a time, compared as text. A text with a time sorts after the bare
  // day it begins with, so today drops out: on the 10th, type 1 covers the 3rd to the 9th, seven
  // days. An unknown type counts as 7 days, too.
  const [from, to] = [clock.text(-(periods[body.timeType] ?? 7) * DAY).slice(0, 10), clock.text().slice(0, 10)]
  const found = ledger.records.filter(
    one => one.memberId === member.id && one.infoType === String(body.infoType) && one.createTime >= from && one.createTime < to,
  )
  return pageOf(found.sort((a, b) => b.createTime.localeCompare(a.createTime)), body)
})
