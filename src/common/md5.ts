import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

export const hex_md5 = (value: unknown): string => bytesToHex(md5(utf8ToBytes(String(value))))
