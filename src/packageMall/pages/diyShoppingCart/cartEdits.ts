import type { MallCartLine } from '@/api/records/mall'
import { mergeLines } from './cartRows'

/**
 * What the customer has done to a line: the pieces that it had and is to have, and the store for which it is to
 * be; `sent` are pieces that it may have by now, since nobody has answered.
 */
interface Edit { from: number, to: number, sent?: number[], store?: Pick<MallCartLine, 'storeCode' | 'storeName'> }

/** By the ids of their lines. They can be made on a cart twice: it is the same then. */
export type Edits = Record<string, Edit>

/** Adds to what has been done to a line: so many pieces more or fewer, or another store. */
export function withEdit(edits: Edits, { id, quantity }: MallCartLine, { more = 0, ...store }: { more?: number } & Pick<Edit, 'store'>): Edits {
  const { from, to, ...before } = edits[id] ?? { from: quantity, to: quantity }
  return { ...edits, [id]: { from, to: to + more, ...before, ...store } }
}

/** Lines with all that was done to them. Pieces that have come in elsewhere meanwhile stay. */
export function edited(lines: MallCartLine[], edits: Edits): MallCartLine[] {
  const made = lines.map((line): MallCartLine => {
    const { from, to, sent = [], store } = edits[line.id] ?? { from: 0, to: 0 }
    return { ...line, ...store, quantity: [to, ...sent].includes(line.quantity) ? to : line.quantity + to - from }
  })
  return (lines.some(({ id }) => edits[id]?.store) ? mergeLines(made) : made).filter(({ quantity }) => quantity > 0)
}

/** What is still to be done once some edits have reached the back end. */
export function withoutSent(edits: Edits, sent: Edits): Edits {
  return Object.fromEntries(Object.entries(edits).filter(([id, edit]) => edit !== sent[id]).map(([id, edit]) => [id, { ...edit, from: sent[id]?.to ?? edit.from, sent: undefined }]))
}

/** Edits of which some were sent without an answer: they may have been made. */
export function withUnanswered(edits: Edits, sent: Edits): Edits {
  return Object.fromEntries(Object.entries(edits).map(([id, edit]) => {
    const tried = sent[id]
    return [id, tried ? { ...edit, sent: [...edit.sent ?? [], tried.to] } : edit]
  }))
}
