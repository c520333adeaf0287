/*
 * Draws advertising pictures by pairing a form, which fixes size and layout, with a topic, which
 * supplies texts, hue and goods. The function banner looks up both by name and runs the form on
 * the topic, so a new topic works in every form at once. All forms place their goods with group,
 * and all but ground start from stage. Section headings are separate and use their own table of
 * texts.
 */
import { at, badge, BOLD, box, darker, fade, lighter, line, MIDDLE, oval, path, picture, strewn, words } from './drawing'
import { goodsAlone } from './goods'

/** A subject of the chain's advertising; each can be drawn in all forms below. */
interface Topic {
  /**
   * Long titles get smaller type: above 7 characters in banner, above 8 in strip and poster. The
   * other forms use one size, so a long title has to fit there as it is.
   */
  title: string
  line: string
  /**
   * Drawn only by banner and poster; the number of characters sets the width of the button.
   */
  button: string
  /**
   * The one colour of a topic: backgrounds are lighter shades of it and the text is a dark shade
   * from ink.
   */
  hue: string
  /** goods from front to back */
  goods: [string, string?, string?]
}

/**
 * The trailing arguments become the goods, in the order front, left, right.
 */
const topic = (title: string, line: string, button: string, hue: string, ...goods: Topic['goods']): Topic => ({ title, line, button, hue, goods })

/**
 * Each name of goods must be one that goodsAlone can draw, because group uses its result without a
 * check.
 */
const topics: Record<string, Topic> = {
  fresh: topic('今晨现送的鲜奶', '从牧场到杯中 新鲜不过夜', '来一瓶', '#ffd24a', 'drink-plain-milk', 'drink-strawberry-milk', 'drink-cocoa-milk'),
  breakfast: topic('早餐 有奶有料', '一杯鲜奶 一份现烤的香', '去点单', '#ffc15a', 'drink-plain-hot', 'food-sandwich-egg', 'food-toast-strawberry'),
  summer: topic('一口冰爽过夏天', '芒果 椰子 大口喝', '去冰一下', '#7cc8c0', 'drink-mango-coconut-smoothie', 'drink-lemon', 'drink-mango-yoghurt'),
  autumn: topic('秋日第一杯鲜奶茶', '金桂飘香 暖到心里', '去尝鲜', '#f0b04a', 'drink-osmanthus-foam', 'food-pudding-caramel', 'drink-osmanthus-hot'),
  winter: topic('暖冬热饮上新', '浓浓可可 热热鲜奶', '暖一杯', '#d98a6a', 'drink-cocoa-hot', 'drink-cocoa-latte', 'food-cookie-cocoa'),
  yoghurt: topic('手作酸奶 料很足', '慢慢发酵 一勺满足', '挖一勺', '#a9a4e0', 'drink-blueberry-yoghurt-oats', 'drink-strawberry-yoghurt', 'drink-mango-yoghurt'),
  newcomer: topic('新人见面礼', '注册会员 好券到账', '立即领取', '#ff8f7a', 'gift-hamper-strawberry', 'drink-strawberry-milk'),
  member: topic('会员日 好喝加倍', '积分 好券 都在今天', '看看权益', '#f5c04a', 'drink-caramel-smoothie', 'gift-hamper-osmanthus'),
  recharge: topic('会员充值', '余额随时用 早餐不用等', '去充值', '#ffcf4a', 'gift-tin-plain', 'drink-plain-milk'),
  mall: topic('积分商城', '攒下的积分 换成心头好', '去兑换', '#ff9f8a', 'gift-plush-strawberry', 'gift-mug-matcha', 'gift-umbrella-osmanthus'),
  invite: topic('邀好友 喝鲜奶', '好友下单 你也有礼', '去邀请', '#8fc3e0', 'drink-plain-milk', 'drink-taro-milk', 'gift-hamper-blueberry'),
  giftcard: topic('把新鲜送给 TA', '鲜奶礼品卡 心意随时到', '选一张', '#f59aac', 'gift-hamper-rose', 'gift-carton-strawberry'),
  subscribe: topic('周期购 天天有奶喝', '选好日子 准时送到家', '去订奶', '#9ccf8a', 'gift-carton-plain', 'drink-plain-milk', 'gift-crate-matcha'),
  group: topic('一起拼 更划算', '叫上朋友 成团就发', '去拼团', '#ffa860', 'set-tea-pearl-sandwich-egg', 'drink-peach-oolong'),
  lottery: topic('好运摇一摇', '抽一次 惊喜不止一杯', '试试手气', '#c79ae0', 'gift-hamper-taro', 'gift-plush-taro'),
  pointcard: topic('集点换鲜奶', '每买一杯 离免费更近', '看进度', '#8fc9a4', 'drink-matcha-foam', 'drink-matcha-redbean-beans'),
  charity: topic('公益早餐计划', '一份早餐 一份温暖', '去参与', '#7fbfd0', 'food-bun-egg', 'drink-plain-milk'),
  school: topic('开学季 元气早餐', '新学期 每天好好吃早饭', '领福利', '#8fb8ee', 'set-strawberry-milk-sandwich-egg', 'food-corn'),
  bakery: topic('现烤的香气', '每天清晨 新鲜出炉', '闻香而来', '#e9b06a', 'food-croissant-almond', 'food-toast-strawberry', 'food-tart-egg'),
  coffee: topic('鲜奶拿铁', '好牛奶 才配好咖啡', '来一杯', '#cfa67e', 'drink-coffee-latte', 'drink-coffee-hot'),
}

/**
 * Sizes are shares of the width and height, so one scene fits both 710 by 349 and 750 by 1400. The
 * two pale circles are centred at 78% of the width, behind the goods of the wide forms: 554 in
 * banner, where the goods stand at 528.
 */
function stage(width: number, height: number, { hue }: Topic): string {
  // The scattered marks start at 45% of the width and span 53%, which keeps them off the text on
  // the left in the wide forms.
  return [
    path(`M0 0H${width}V${height}H0z`, fade('right', lighter(hue, 0.72), lighter(hue, 0.4), hue)),
    oval(width * 0.78, height * 0.5, height * 0.62, height * 0.62, '#ffffff38') + oval(width * 0.78, height * 0.5, height * 0.44, height * 0.44, '#ffffff40'),
    oval(width * 0.06, height * 1.05, width * 0.22, height * 0.26, '#ffffff50'),
    strewn(12, [width * 0.45, 10, width * 0.53, height * 0.8], (x, y, i) =>
      i % 3 ? oval(x, y, 3 + (i % 4), 3 + (i % 4), '#ffffffa0') : line(`M${x} ${y}l7 5`, '#ffffffc0', 5)),
  ].join('')
}

/** Up to three goods: the first in front, the others smaller behind it. */
function group([front, left, right]: Topic['goods'], x: number, floor: number, size: number): string {
  // Puts the point 200, 350 of a drawing on the floor at x plus the shift, whatever the scale. In
  // banner the front one of three goods has a factor of 0.74, so its origin is at 528 - 148 = 380
  // and 322 - 259 = 63. A missing name draws nothing.
  const place = (name: string | undefined, shift: number, scale: number) =>
    name ? at(x + (shift - 200 * scale) * size, floor - 350 * scale * size, goodsAlone(name)!, scale * size) : ''
  // True without a third item: the front then moves 50 to the right and the left one sits at -120
  // instead of -150, which balances a pair around x.
  const alone = !right
  // Later drawings cover earlier ones, so the front item must come last.
  return place(right, 150, 0.7) + place(left, alone ? -120 : -150, 0.74) + place(front, alone ? 50 : 0, 1)
}

const ink = (it: Topic) => darker(it.hue, 0.78)
/**
 * The width is 26 for each character plus 22 of padding on both sides, so 4 characters give 148.
 * The form poster repeats this formula to centre its button, with 0.65 as half of the scale 1.3;
 * change both together.
 */
const button = (x: number, y: number, size: number, it: Topic) =>
  at(x, y, box(0, 0, 44 + it.button.length * 26, 54, 27, ink(it)) + words(22, 36, 26, '#ffffff', it.button, 'font-weight="600"'), size)

/**
 * Centred on x = 300, so it suits only a picture 600 wide.
 */
const announced = (it: Topic) =>
  at(300, 76, badge(), 0.8)
  + words(300, 184, it.title.length > 8 ? 52 : 60, ink(it), it.title, `${BOLD} ${MIDDLE}`)
  + words(300, 236, 28, ink(it), it.line, `${MIDDLE} opacity=".75"`)

/**
 * Coordinates of texts and goods are fixed for each size, so changing a width or height here means
 * placing them anew. The arguments after the size are painted in order, background first.
 */
const forms: Record<string, (it: Topic) => string> = {
  /** 710 by 349: cards on the home tab and decorated pages */
  banner: it =>
    picture(
      710,
      349,
      stage(710, 349, it),
      group(it.goods, 528, 322, 0.74),
      words(40, 128, it.title.length > 7 ? 42 : 50, ink(it), it.title, BOLD),
      words(40, 176, 25, ink(it), it.line, 'opacity=".75"'),
      button(40, 216, 1, it),
    ),
  /** 750 by 700: the top of the home tab, which covers its lower edge */
  hero: it =>
    picture(
      750,
      700,
      stage(750, 700, it),
      group(it.goods, 385, 612, 1.15),
      words(48, 164, 58, ink(it), it.title, BOLD),
      words(48, 218, 30, ink(it), it.line, 'opacity=".75"'),
    ),
  /** 686 by 220: between other content */
  strip: it =>
    picture(
      686,
      220,
      stage(686, 220, it),
      group(it.goods, 540, 206, 0.46),
      words(32, 96, it.title.length > 8 ? 36 : 42, ink(it), it.title, BOLD),
      words(32, 140, 23, ink(it), it.line, 'opacity=".75"'),
    ),
  /** 600 by 800: pop-ups */
  poster: it =>
    picture(600, 800, stage(600, 800, it), announced(it), group(it.goods, 300, 652, 1.06), button(300 - (44 + it.button.length * 26) * 0.65, 690, 1.3, it)),
  /** 750 by 1400: a whole page */
  page: it =>
    picture(
      750,
      1400,
      stage(750, 1400, it),
      at(375, 150, badge(), 1.1),
      words(375, 300, 76, ink(it), it.title, `${BOLD} ${MIDDLE}`),
      words(375, 366, 34, ink(it), it.line, `${MIDDLE} opacity=".75"`),
      group(it.goods, 375, 1120, 1.55),
    ),
  /** 750 by 1624: the background of a page */
  ground: it =>
    picture(
      750,
      1624,
      path('M0 0H750V1624H0z', fade('down', it.hue, lighter(it.hue, 0.5), lighter(it.hue, 0.78))),
      [520, 380, 240].map(size => oval(375, 640, size, size, '#ffffff28')).join(''),
      strewn(30, [20, 20, 710, 1580], (x, y, i) => oval(x, y, 3 + (i % 4) * 2, 3 + (i % 4) * 2, '#ffffff90')),
      words(375, 230, 76, ink(it), it.title, `${BOLD} ${MIDDLE}`),
      words(375, 290, 30, ink(it), it.line, MIDDLE),
      group(it.goods, 375, 1570, 0.8),
    ),
}

export function banner(form: string, name: string): string | undefined {
  // Object.hasOwn keeps a name such as toString from finding an inherited property; an unknown
  // form or topic gives undefined.
  return Object.hasOwn(forms, form) && Object.hasOwn(topics, name) ? forms[form]!(topics[name]!) : undefined
}

const headings: Record<string, [title: string, line: string]> = {
  coupons: ['好券先领', '领了就能用'],
  goods: ['商城热卖', '会员都在买'],
  points: ['积分换好礼', '攒下的积分别浪费'],
  kinds: ['逛逛分类', ''],
}

/** 710 by 76, transparent: the heading of a section. */
export function heading(name: string): string | undefined {
  // When the lookup finds nothing, title is undefined and so is the result.
  const [title, line] = headings[name] ?? []
  // The second text starts behind the title, at 36 for each character: 52 + 4 * 36 = 196 for a
  // title of four.
  return (
    title
    && picture(
      710,
      76,
      path('M6 24a8 8 0 0 1 16 0v28a8 8 0 0 1-16 0z', '#ffd24a'),
      words(36, 51, 36, '#2c2420', title, BOLD),
      words(52 + title.length * 36, 50, 24, '#776d66', line!),
    )
  )
}
