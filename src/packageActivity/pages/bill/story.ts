/*
 * Writes the yearly bill as pages of verses and names the member's type of guest. storyOf gives a
 * single page to someone new or without purchases, and six to the others, with `visit` writing the
 * third. guestOf relies on the same test of purchases, so whoever gets the short story is also of
 * type "j". Nothing is stored; both work from the bill alone.
 */
import type { Line } from './line'
import type { AnnualBill } from '@/api/records/bill'
import { guests } from './guests'
import { line } from './line'

/** `loud`: the numbers are much larger. */
export interface StoryLine extends Line { loud?: boolean }

/**
 * Each inner array of `verses` is one block of lines.
 */
export interface StoryPage { picture: string, verses: StoryLine[][] }

const loud = (line: Line): StoryLine => ({ ...line, loud: true })

/** The name of a goods, without the mark for one that isn't sold any more. */
const goodsName = (name = '') => name.replace('(下架)', '').replace('（下架）', '')

/** the numbers of "2022-03-05 09:05:00", from the year on */
const partsOf = (time = '') => time.match(/\d+/g) ?? []

/** Whether the member has bought anything; otherwise there is no story to tell. */
const isGuest = ({ isOldUser, isCost }: AnnualBill) => isOldUser === 1 && isCost === 1

/**
 * Tells of one visit, in words chosen by `preferenceType`: 0 is earlier than usual, 2 later, and
 * anything else, even a missing type, an ordinary day.
 */
function visit(bill: AnnualBill): StoryPage {
  // The parts stay strings, so leading zeros are kept: "2022-03-05 06:08:00" is told as
  // 03月05日06点08分. The year is skipped, as the text has its own.
  const [, month, day, hour, minute] = partsOf(bill.preferenceTime)
  const goods = line`${goodsName(bill.preferenceGoods)}`
  // Without a time there is no month, and the line is left out; `line` would otherwise fill the
  // gaps with 0.
  const when = month ? [line`2022年${month}月${day}日${hour}点${minute}分`] : []
  switch (bill.preferenceType) {
    case 0:
      return {
        picture: '/pictures/year-3-early.svg',
        verses: [
          [...when, line`你比往常更早地来到店里,购买了`, goods],
          [line`那天的城市还没有醒`, line`第一杯热牛奶`, line`是属于你的`],
        ],
      }
    case 2:
      return {
        picture: '/pictures/year-3-late.svg',
        verses: [
          [...when, line`你比往常更晚地来到店里`, line`灯还亮着，我们也还在`, goods],
          [line`陪你把这一天`, line`慢慢放下`, line`晚安，好梦`],
        ],
      }
    default:
      return {
        picture: '/pictures/year-3.svg',
        verses: [
          [...when, line`你走进店里带走了`, goods],
          [line`没有什么特别的事`, line`只是平常的一天`, line`有一口新鲜`, line`就很好`],
        ],
      }
  }
}

/** The pages of the yearly bill. */
export function storyOf(bill: AnnualBill): StoryPage[] {
  const { memberName, totalDays, costTimes, activityTimes, memberPoints, memberDayTimes } = bill
  const dear = line`亲爱的${memberName ?? ''}`
  // A missing `firstTime` gives no parts, and then the line about the first meeting is dropped.
  const [year, month, day] = partsOf(bill.firstTime)
  const since = year ? [line`从${year}年${month}月${day}日认识至今`] : []

  // This comes before the test of purchases, so a new member gets the welcome even if `isCost` is
  // 1. A missing `isOldUser` counts as new.
  if (bill.isOldUser !== 1) return [{ picture: '/pictures/year-2.svg', verses: [[dear, line`很高兴在这里遇见你`], [line`每一个清晨`, line`我们都备好当天的鲜奶`, line`等你来写下第一个故事`]] }]
  // Only members who aren't new get here, so this page is for those without purchases this year.
  if (!isGuest(bill)) {
    return [
      {
        picture: '/pictures/year-1.svg',
        verses: [
          [dear, ...since, loud(line`我们已经认识${totalDays}天了`)],
          [line`这一年没能在店里见到你`, line`我们有点想你`],
        ],
      },
    ]
  }
  // Numbers missing in the bill are told as 0, because `line` replaces undefined. The last two
  // pages have a second wording for members who took part in nothing, where a count of 0 would
  // read badly.
  return [
    { picture: '/pictures/year-1.svg', verses: [[dear, ...since, loud(line`我们彼此陪伴了${totalDays}天`)], [line`谢谢你把一个个清晨`, line`交给一杯鲜奶`]] },
    {
      picture: '/pictures/year-2.svg',
      verses: [
        [loud(line`2022年,你有${bill.days}天都会走进Brenvo门店`), line`不论刮风还是下雨`, line`总有一杯热牛奶在等你`],
        [loud(line`你有${bill.useTimes}次是使用奶吧小程序下单呢`), line`不用排队的早上`, line`又多睡了几分钟`],
      ],
    },
    visit(bill),
    {
      picture: '/pictures/year-4.svg',
      verses: [[line`这一年,你的心头好是`, line`${goodsName(bill.maxGoods)}`, loud(line`有${costTimes}次你都选择了它`)], bill.isTopTen === 1
        ? [line`真有眼光`, line`它也是大家的心头好`, line`稳稳站在销量前十名`]
        : [line`喜欢就是喜欢`, line`不过菜单上还有许多人气美味`, line`新的一年，要不要也试试`]],
    },
    {
      picture: '/pictures/year-5.svg',
      verses: (activityTimes ?? 0) > 0
        ? [[line`2022年,Brenvo上新了8场季节限定`, loud(line`其中你尝试了${activityTimes}次`)], [line`春天的莓果，秋天的桂花`, line`四季的味道`, line`你都没有错过`]]
        : [[line`2022年,Brenvo上新了8场季节限定`], [line`春天的莓果，夏天的芒果`, line`秋天的桂花，冬天的可可`, line`今年擦肩而过的味道`, line`明年记得来尝尝`]],
    },
    {
      picture: '/pictures/year-6.svg',
      verses: (memberDayTimes ?? 0) > 0
        ? [[line`会过日子的你`, loud(line`2022年你共获得了${memberPoints}积分`), line`你还参加了${memberDayTimes}次门店“会员日”活动`], [line`每一分新鲜都算数`, line`每一次见面都开心`]]
        : [[line`会过日子的你`, loud(line`你在2022年共获得了${memberPoints}积分`)], [line`你还没有参加过`, line`每月18日“会员日”的活动吧`, line`下个月18日，我们店里见`]],
    },
  ]
}

/** The type of guest; "j" for members without purchases. */
export function guestOf(bill: AnnualBill): string {
  // The bill may have the type in capitals, while the keys of `guests` are small letters: "C"
  // becomes "c".
  const kind = String(bill.maxGoodsType ?? '').toLowerCase()
  // `Object.hasOwn` accepts only the listed types; a plain lookup would also find inherited names
  // such as "constructor".
  return isGuest(bill) && Object.hasOwn(guests, kind) ? kind : 'j'
}
