/** The list with another entry in this place. */
export const replaced = <T>(list: readonly T[], place: number, entry: T): T[] => list.map((one, index) => index === place ? entry : one)
