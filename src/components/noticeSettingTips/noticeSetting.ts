import * as shell from '@/shell'

const KEY = 'noticeSetting'
const SERVICE = 'serviceNotice'

const switches = () => shell.storage.get(KEY) || []

/** Whether the member wants messages about balance, points and orders. */
export const isServiceNoticeOn = (): boolean => switches().some(({ type, status }) => type === SERVICE && status)

export function setServiceNotice(status: boolean): void {
  const list = switches()
  const own = list.find(({ type }) => type === SERVICE)
  if (own) own.status = status
  else list.push({ type: SERVICE, name: '服务通知（余额、积分变动等）', status })
  shell.storage.set(KEY, list)
}
