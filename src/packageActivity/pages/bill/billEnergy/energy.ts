/*
 * Turns a year's bill into a comparison of its energy with something tangible, as lines of text
 * and as a poster. energyOf picks one Comparison, works out the figure and builds the lines.
 * energyPoster takes that result and not the bill, so text and poster agree on the numbers. What
 * differs between the comparisons is kept as data in the tables, which are only read.
 */
import type { Line } from '../line'
import type { AnnualBill } from '@/api/records/bill'
import type { Poster } from '@/features/poster/posterCanvas'
import { line } from '../line'

interface Comparison {
  /** kcal for one piece of the thing that the energy is compared with */
  each: number
  /**
   * A function, since the figure is known only once the energy was divided by `each`.
   */
  told: (figure: number) => Line
  closing: string[]
  /** background above the text */
  sky: string
  /** background below the text */
  land: string
  /** positions on the poster: background, count with the top of the text below it, goods, number, and the picture that is repeated */
  poster: {
    ground: string
    /**
     * Without `count` or `goods`, the poster leaves out that text together with its picture, as it
     * does for `average`.
     */
    count?: [y: number, top: number]
    goods?: number
    figure: [x: number, y: number]
    /**
     * `step` is the room for one digit of the figure. The picture starts at x + step * digits:
     * with x 573 and step 42, the figure 12 puts it at 657.
     */
    unit: [name: string, width: number, height: number, step: number, y: number]
  }
}

/**
 * The index is the bill's `ranking`, so the order of the entries matters: moving one changes what
 * members of that category are told.
 */
const comparisons: Comparison[] = [
  {
    each: 2800,
    told: figure => line`累计起来可支持你跑完${figure}场马拉松`,
    closing: ['从清晨到日落', '你一直在路上', '累了就停一停', '我们在街角等你'],
    sky: '/pictures/energy-a-sky.svg',
    land: '/pictures/energy-a-land.svg',
    poster: {
      ground: '/pictures/energy-a.svg',
      count: [690, 650],
      goods: 867,
      figure: [573, 1120],
      unit: ['/pictures/print-marathons.svg', 168, 42, 42, 1080],
    },
  },
  {
    each: 800,
    told: figure => line`累计起来可支持你游玩${figure}千米`,
    closing: ['山川湖海都很好', '出发之前', '记得先喝一杯鲜奶'],
    sky: '/pictures/energy-b-sky.svg',
    land: '/pictures/energy-b-land.svg',
    poster: {
      ground: '/pictures/energy-b.svg',
      count: [690, 650],
      goods: 867,
      figure: [612, 1120],
      unit: ['/pictures/print-kilometres.svg', 84, 42, 40, 1080],
    },
  },
  {
    each: 100,
    told: figure => line`累计起来足够你全力奔跑${figure}千米了`,
    closing: ['你跑起来的样子', '像刚出炉的早晨', '热气腾腾', '闪闪发光'],
    sky: '/pictures/energy-c-sky.svg',
    land: '/pictures/energy-c-land.svg',
    poster: { ground: '/pictures/energy-c.svg', count: [690, 650], goods: 867, figure: [612, 1120], unit: ['/pictures/print-further.svg', 124, 42, 40, 1080] },
  },
  {
    each: 500,
    told: figure => line`累计起来足够照亮${figure}平方的大地`,
    closing: ['有光的地方', '就有早起的人', '谢谢你', '也照亮了我们的小店'],
    sky: '/pictures/energy-d-sky.svg',
    land: '/pictures/energy-d-land.svg',
    poster: { ground: '/pictures/energy-d.svg', count: [685, 640], goods: 867, figure: [484, 1123], unit: ['/pictures/print-metres.svg', 204, 42, 40, 1079] },
  },
]

/**
 * Used for a member with purchases whose `ranking` has no entry above, such as 7 or a missing one.
 * energyOf compares with this very object to add a line, so a copy of it would lose that line.
 */
const warmth: Comparison = {
  each: 50,
  told: figure => line`累计起来足够使${figure}人感到温暖`,
  closing: ['一杯热牛奶的温度', '从你的手心', '传给了身边的人'],
  sky: '/pictures/energy-e-sky.svg',
  land: '/pictures/energy-e-land.svg',
  poster: { ground: '/pictures/energy-e.svg', count: [665, 620], goods: 847, figure: [480, 1204], unit: ['/pictures/print-people.svg', 204, 42, 42, 1160] },
}

/**
 * Divides the average energy of the others, not the member's own.
 */
const average: Comparison = {
  each: 400,
  told: figure => line`可以支持你全力奔跑${figure}小时`,
  closing: ['新的一年', '等你来补充能量'],
  sky: '/pictures/energy-f-sky.svg',
  land: '/pictures/energy-f-land.svg',
  poster: { ground: '/pictures/energy-f.svg', figure: [531, 1101], unit: ['/pictures/print-hours.svg', 84, 40, 42, 1061] },
}

/** The name of a goods without brackets, at most 10 characters. */
export function shortName(goods = ''): string {
  // Full-width brackets become plain ones first, so that one pattern fits both kinds. The pattern
  // reaches from the first opening to the last closing bracket: "鲜奶(热)配吐司(厚)" leaves "鲜奶". With no
  // closing bracket after an opening one, the name stays as it is. Spreading the string counts
  // whole code points, so the cut can't split a surrogate pair.
  const name = goods.replace('（', '(').replace('）', ')').replace(/\(.*\)/, '')
  return [...name].slice(0, 10).join('')
}

/** The comparison for a member's year. For members without purchases, the average of all others. */
export function energyOf(bill: AnnualBill) {
  // Only an `isOldUser` of 0 rules the member out, a missing one doesn't; a missing `totalCost`
  // counts as 0 and does.
  const own = bill.isOldUser !== 0 && (bill.totalCost ?? 0) > 0
  // A missing ranking becomes -1, an index without an entry, and so leads to `warmth` too.
  const comparison = own ? comparisons[bill.ranking ?? -1] ?? warmth : average
  // The 1 added keeps the figure from being 0: missing energy gives 1, and 1600 kcal at 800 each
  // give 3.
  const figure = Math.floor(((own ? bill.goodsHeat : bill.heatAverage) ?? 0) / comparison.each) + 1
  const times = String(bill.costTimes ?? 0)
  const goods = shortName(bill.preferenceGoods)
  // An empty drink name drops its whole line, since the sentence would have no subject.
  const before = own
    ? [
        line`2021年,你总共在Brenvo消费${times}次`,
        line`每一次推门，都有热气扑面`,
        ...(goods ? [line`${goods}是你的首选`] : []),
        ...(comparison === warmth ? [line`你知道吗？`] : []),
        line`今年,你在Brenvo获得的能量`,
      ]
    : [line`这一年，很多人在奶吧相遇`, line`有人赶早班，有人接孩子`, line`都带走了一点热乎乎的力气`, line`平均每人在Brenvo补充的能量`]
  // The closing texts are plain strings, so they are wrapped as lines without figures to give the
  // list one type.
  return { figure, times, goods, comparison, lines: [...before, comparison.told(figure), ...comparison.closing.map(text => ({ words: [text], figures: [] }))] }
}

/** The same as a poster, with a QR code to the campaign. */
export function energyPoster({ figure, times, goods, comparison: { poster } }: ReturnType<typeof energyOf>): Poster {
  const words = (text: string, x: number, y: number, size = 64) => ({ text, x, y, size, colour: '--butter' as const })
  const print = (picture: string, x: number, y: number, width: number, height: number) => ({ picture, x, y, width, height })
  // In `poster`, `goods` is a height; it is renamed to `choice` because `goods` is already the
  // drink's name here.
  const { ground, count, goods: choice, figure: [x, y], unit: [unit, width, height, step, top] } = poster
  // Text isn't measured. The picture after it is placed by length, with 40 for each digit of the
  // count and 55 for each character of the name, so these factors must change along with the text
  // sizes.
  return {
    width: 1125,
    height: 2275,
    parts: [
      { picture: ground, x: 0, y: 0, width: 1125, height: 2275 },
      ...count ? [words(times, 488, count[0]), print('/pictures/print-times.svg', 488 + 40 * times.length, count[1], 44, 42)] : [],
      ...choice && goods ? [words(goods, 140, choice, 54), print('/pictures/print-favourite.svg', 140 + 55 * [...goods].length, choice - 35, 204, 42)] : [],
      words(String(figure), x, y),
      print(unit, x + step * String(figure).length, top, width, height),
      { picture: '/pictures/code-energy.svg', x: 462, y: 1765, width: 196, height: 196 },
    ],
  }
}
