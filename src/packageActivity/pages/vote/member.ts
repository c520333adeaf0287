import type { Answer } from '@/api/types'
import { getbaseUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { FAILED } from '@/api/request'

/** Somebody has signed in whose account has no number: he is no member yet, and sees nothing of a vote. */
export async function lacksNumber(): Promise<boolean> {
  const { data } = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
  return !!data && !data.mobile
}

/** Why the back end has refused; `otherwise` where it doesn't say. */
export const reasonOf = ({ code, message }: Answer, otherwise: string): string => code && message === FAILED ? otherwise : message
