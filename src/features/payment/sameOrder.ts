import type { SentOrder } from '@/stored'

/** Only letters and digits, since records join options in different ways. */
const wordsOf = (value: unknown) => String(value).replace(/[^\p{L}\p{N}]+/gu, '')

/** Whether the record of an order can be that of the one that was `sent`: nothing in it says otherwise. */
export function fitsRecord(sent: any, record: any): boolean {
  if (sent === undefined || record === undefined || record === '') return true
  if (Array.isArray(sent)) return sent.every(one => [record].flat().some(other => fitsRecord(one, other)))
  if (typeof sent === 'object') return Object.keys(sent).every(key => fitsRecord(sent[key], record[key]))
  return typeof sent === 'number' ? sent === Number(record) : wordsOf(record).includes(wordsOf(sent))
}

/** Whether the customer has ordered the same thing twice, in the same way. */
export const isSameOrder = (one: SentOrder, other: SentOrder): boolean =>
  (['amount', 'record', 'wishes'] as const).every(key => JSON.stringify(one[key]) === JSON.stringify(other[key]))
