import { cbc } from '@noble/ciphers/aes.js'
import { utf8ToBytes } from '@noble/hashes/utils.js'
import { ENCRYPT_IV, ENCRYPT_KEY } from '@/config'

/** Signs the data as it is sent, with its options. */
export function signature(data: Record<string, unknown>): string {
  const cipher = cbc(utf8ToBytes(ENCRYPT_KEY()), utf8ToBytes(ENCRYPT_IV())).encrypt(utf8ToBytes(JSON.stringify(data)))
  return btoa(String.fromCharCode(...cipher))
}
