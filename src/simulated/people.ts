import type { SharedCard } from '@/shell/phone'
import { enter } from '@/app'
import { signIn } from '@/common/oneClick'
import { HOME } from '@/pageTable'
import { running } from '@/shell/device'
import { readLink } from '@/shell/stack'
import { simulated, tokenOf } from './phone'

/** Puts another SIM card into the phone and signs in with its number. */
export async function handTo(number: string): Promise<void> {
  simulated.simNumber = number
  await signIn(tokenOf(number))
}

/** Opens a card from a chat. */
export async function openCard({ path }: SharedCard): Promise<void> {
  running.front = true
  const { route = HOME, query } = readLink(path)
  await enter(route, query)
}
