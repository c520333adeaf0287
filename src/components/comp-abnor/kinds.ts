/** The drawing and text for each kind of empty list: a thing with a sleeping face. */
interface Kind {
  /** outlines from back to front; the first letter is the colour: w(hite), b(utter), p(ale) or n(one) */
  shapes: string[]
  /** position of the face */
  face: [x: number, y: number]
  text?: string
  /** for lists inside a sheet */
  small?: boolean
}

const ticket = 'M42 52h116a5 5 0 0 1 5 5v16a12 12 0 0 0 0 24v16a5 5 0 0 1-5 5H42a5 5 0 0 1-5-5V97a12 12 0 0 0 0-24V57a5 5 0 0 1 5-5z'
const card = 'M45 48h110a9 9 0 0 1 9 9v58a9 9 0 0 1-9 9H45a9 9 0 0 1-9-9V57a9 9 0 0 1 9-9z'

export const kinds: Record<string, Kind> = {
  noData: {
    shapes: [
      'wM86 36h28v16c0 7 16 12 16 26v44a10 10 0 0 1-10 10H80a10 10 0 0 1-10-10V78c0-14 16-19 16-26z',
      'pM70 112c10-6 20-6 30 0s20 6 30 0v10a10 10 0 0 1-10 10H80a10 10 0 0 1-10-10z',
      'bM85 22h30a3 3 0 0 1 3 3v9a3 3 0 0 1-3 3H85a3 3 0 0 1-3-3v-9a3 3 0 0 1 3-3z',
    ],
    face: [100, 88],
  },
  noCart: {
    shapes: ['nM82 62V46a18 18 0 0 1 36 0v16', 'wM64 56h72l8 70a6 6 0 0 1-6 6H62a6 6 0 0 1-6-6z', 'bM64 56h72l1.5 13h-75z'],
    face: [100, 94],
  },
  noOrder: {
    shapes: ['wM64 26h72v106l-12-8-12 8-12-8-12 8-12-8-12 8z', 'bM76 40h28v8H76z', 'nM76 60h48M76 70h34'],
    face: [100, 92],
  },
  noCoupon: {
    shapes: [`w${ticket}`, 'bM42 52h22v66H42a5 5 0 0 1-5-5V97a12 12 0 0 0 0-24V57a5 5 0 0 1 5-5z'],
    face: [112, 82],
  },
  noEvaluate: {
    shapes: [
      'wM50 34h100a9 9 0 0 1 9 9v60a9 9 0 0 1-9 9h-38l-18 20v-20H50a9 9 0 0 1-9-9V43a9 9 0 0 1 9-9z',
      'bM58 20l5 10.5 11.5 1.5-8.5 8 2 11.5-10-5.7-10 5.7 2-11.5-8.5-8 11.5-1.5z',
    ],
    face: [104, 74],
  },
  noGoods: {
    shapes: [
      'nM106 44l6-26 14-4',
      'wM66 54h68l-8 72a6 6 0 0 1-6 6H80a6 6 0 0 1-6-6z',
      'pM70.5 94h59l-3.5 32a6 6 0 0 1-6 6H80a6 6 0 0 1-6-6z',
      'bM60 44h80v10H60z',
    ],
    face: [100, 78],
  },
  noCouponList: {
    shapes: ['pM54 40h104v16H54z', `w${ticket}`, 'bM136 52h22a5 5 0 0 1 5 5v16a12 12 0 0 0 0 24v16a5 5 0 0 1-5 5h-22z'],
    face: [86, 82],
    small: true,
  },
  noGiftCardList: {
    shapes: ['bM52 36h96v40H52z', 'wM36 66l64 34 64-34v56a9 9 0 0 1-9 9H45a9 9 0 0 1-9-9z', 'nM36 66l16-12M164 66l-16-12'],
    face: [100, 112],
    small: true,
  },
  noGiftCard: {
    shapes: [`w${card}`, 'bM54 48h14v76H54z', 'bM61 48c-16 0-20-16-10-18 7-1 10 10 10 18s3-19 10-18c10 2 6 18-10 18z'],
    face: [114, 84],
  },
  noSearchGoods: {
    shapes: ['bM122 102l10-10 28 28a7 7 0 0 1-10 10z', 'wM50 70a42 42 0 1 0 84 0 42 42 0 1 0-84 0', 'pM59 70a33 33 0 1 0 66 0 33 33 0 1 0-66 0'],
    face: [92, 68],
    text: '搜索为空',
  },
  noMallCarts: {
    shapes: ['nM34 36h16l16 74h76', 'wM54 52h100l-12 46H64z', 'bM68 122a8 8 0 1 0 16 0 8 8 0 1 0-16 0M124 122a8 8 0 1 0 16 0 8 8 0 1 0-16 0'],
    face: [104, 72],
    text: '购物车为空',
  },
  noPackage: {
    shapes: ['bM56 66 40 46h50l10 20zM144 66l16-20h-50l-10 20z', 'wM56 66h88v60a6 6 0 0 1-6 6H62a6 6 0 0 1-6-6z'],
    face: [100, 96],
    text: '商品待添加',
    small: true,
  },
  noLottery: {
    shapes: ['wM58 74h84v52a6 6 0 0 1-6 6H64a6 6 0 0 1-6-6z', 'bM50 54h100v20H50z', 'pM100 54c-30 2-36-26-18-28 12-1 18 16 18 28s6-29 18-28c18 2 12 30-18 28z'],
    face: [100, 100],
    text: '暂无奖品',
  },
}
