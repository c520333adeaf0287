import type { MallCartLine } from '@/api/records/mall'
import { mergeLines } from './cartRows'

/**
 * A change of a line that isn't saved yet: its old and new number of pieces, and its new store.
 * `sent`: numbers that were sent without an answer, so that the line may have them already.
 */
interface Edit { from: number, to: number, sent?: number[], store?: Pick<MallCartLine, 'storeCode' | 'storeName'> }

/** Changes by line id. Applying them twice has the same result as once. */
export type Edits = Record<string, Edit>

/** Adds another change of the same line: more or fewer pieces, or another store. */
export function withEdit(edits: Edits, { id, quantity }: MallCartLine, { more = 0, ...store }: { more?: number } & Pick<Edit, 'store'>): Edits {
  const { from, to, ...before } = edits[id] ?? { from: quantity, to: quantity }
  return { ...edits, [id]: { from, to: to + more, ...before, ...store } }
}

/** Applies the changes to lines. Pieces that were added elsewhere meanwhile stay. */
export function edited(lines: MallCartLine[], edits: Edits): MallCartLine[] {
  const made = lines.map((line): MallCartLine => {
    const { from, to, sent = [], store } = edits[line.id] ?? { from: 0, to: 0 }
    return { ...line, ...store, quantity: [to, ...sent].includes(line.quantity) ? to : line.quantity + to - from }
  })
  return (lines.some(({ id }) => edits[id]?.store) ? mergeLines(made) : made).filter(({ quantity }) => quantity > 0)
}

/** The changes that are left after some of them were saved. */
export function withoutSent(edits: Edits, sent: Edits): Edits {
  return Object.fromEntries(
    Object.entries(edits)
      .filter(([id, edit]) => edit !== sent[id])
      .map(([id, edit]) => [id, { ...edit, from: sent[id]?.to ?? edit.from, sent: undefined }]),
  )
}

/** Marks changes that were sent without an answer, since they may have been saved. */
export function withUnanswered(edits: Edits, sent: Edits): Edits {
  return Object.fromEntries(Object.entries(edits).map(([id, edit]) => {
    const tried = sent[id]
    return [id, tried ? { ...edit, sent: [...edit.sent ?? [], tried.to] } : edit]
  }))
}
