import type { Answer } from '@/api/types'
import { getbaseUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { FAILED } from '@/api/request'

/** Whether the signed-in account has no mobile number, so that it isn't a member yet. */
export async function lacksNumber(): Promise<boolean> {
  const { data } = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
  return !!data && !data.mobile
}

/** The reason of a refusal; `otherwise` if the back end gives none. */
export const reasonOf = ({ code, message }: Answer, otherwise: string): string => code && message === FAILED ? otherwise : message
