import * as shell from '@/shell'

interface NoticeSwitch { type: string, name: string, status: boolean }

const KEY = 'noticeSetting'
const SERVICE = 'serviceNotice'

const switches = (): NoticeSwitch[] => shell.storage.get(KEY) || []

/** The app's own switch for messages about balance, points and orders. */
export const isServiceNoticeOn = (): boolean => switches().some(({ type, status }) => type === SERVICE && status)

export function setServiceNotice(status: boolean): void {
  const others = switches().filter(({ type }) => type !== SERVICE)
  shell.storage.set(KEY, [...others, { type: SERVICE, name: '服务通知（余额、积分变动等）', status }])
}
