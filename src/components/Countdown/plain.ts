/** A countdown that stands in a line of text. */
export const plain = { width: 'auto', color: 'var(--price)', splitorColor: 'var(--price)', backgroundColor: 'transparent', borderColor: 'transparent', fontSize: '32rpx', fontWeight: 'bold', fontFamily: 'var(--font-number)' } as const
