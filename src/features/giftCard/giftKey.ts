/** The digits behind the card's number; random, so that nobody can guess the key and take the card. */
const DIGITS = 13

/** A new key by which the link to a given card names it. */
export function newGiftKey(giftCardNo: string): string {
  return giftCardNo + Array.from(crypto.getRandomValues(new Uint32Array(DIGITS)), number => number % 10).join('')
}

export const cardNumberIn = (giftKey: string): string => giftKey.slice(0, -DIGITS)
