/** Thrown by an answer that refuses its request. */
export class Refusal extends Error {
  constructor(readonly code: number, message: string, readonly data?: unknown) { super(message) }
}

export function refuse(code: number, message: string, data?: unknown): never {
  throw new Refusal(code, message, data)
}
