/** A copy of the list with the entry at `place` replaced. */
export const replaced = <T>(list: readonly T[], place: number, entry: T): T[] => list.map((one, index) => index === place ? entry : one)
