/** Merges lines with the same `key` into the first one and adds up their pieces. */
export function merged<T extends { quantity: number }>(lines: T[], key: (line: T) => unknown[]): T[] {
  const found = new Map<string, T>()
  for (const line of lines) {
    const name = JSON.stringify(key(line).map(part => String(part ?? '')))
    const first = found.get(name)
    if (first) first.quantity += line.quantity
    else found.set(name, { ...line })
  }
  return [...found.values()]
}
