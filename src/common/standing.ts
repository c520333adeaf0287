import type { MemberInfo } from '@/api/records/level'
import { getMemberInfo } from '@/api'
import { getHomePageUserData } from '@/api/activ'
import * as shell from '@/shell'
import { isBirthdayWeek } from './member'

async function birthday(): Promise<string> {
  return shell.storage.get('birthday') || ((await getHomePageUserData({ isShowModel: true })).data?.birthday ?? '')
}

/** Asks where the member stands. The checkouts read from the phone's store what that adds to the points of an order. */
export async function readStanding(): Promise<MemberInfo | undefined> {
  const [{ data }, born] = await Promise.all([getMemberInfo({ isShowModel: true, isJump: false }), birthday()])
  if (!data) return undefined
  shell.storage.set('memberLevel', Number(data.level))
  shell.storage.set('birthdayFlag', isBirthdayWeek(born))
  return data
}
