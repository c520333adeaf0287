/*
 * Holds the fixed list of tasks with their rewards, and the helpers that build and look them up.
 * The entries are shared data: what a member has done is kept in takings, not here. A task with a
 * `group` appears in the list of that name; one without is reached only by its id.
 * `thresholdConsumed` is counted as `addUpType` says: 50 yuan for 3 in task 603, 5 orders for 1 in
 * task 621, 15 pieces for 2 in task 622.
 */
import type { RewardPrize } from '../../src/api/records/reward'
import type { PointCardTask, TaskActivityDetail, TaskRewardOption } from '../../src/api/records/task'

/**
 * Ids must be unique within a task, because a claim finds its reward by id. `receiveNumber` is
 * taken out of the stored type, as `optionOf` in sandbox/tasks/index.ts adds it to each answer.
 */
export interface Reward extends Omit<TaskRewardOption, 'receiveNumber'> {
  /** number already given at the start */
  given?: number
  /**
   * What the member gets. Answers carry it only after the reward has been issued, through the
   * notice or the record.
   */
  prize: RewardPrize
}

/** A task: look at a page, share it, or buy up to a total; without `thresholdConsumed` one order is enough. */
export interface Task extends Omit<PointCardTask, 'taskStatus' | 'rewardType' | 'fixedRewardId'>, Pick<TaskActivityDetail, 'activityPic' | 'activityStatus'> {
  /** name of the module that shows it */
  group?: string
  /** it must be done by the end of the day on which it was taken, or `days` later */
  days?: number
  /** the reward is given automatically for looking at the page or sharing it */
  atOnce?: boolean
  /** the member gets one of them */
  rewards: Reward[]
}

/**
 * Reward and prize share the id, and the name follows from the amount: `points(1, 10)` is called
 * 10积分.
 */
const points = (id: number, integral: number): Reward => ({
  id,
  rewardName: `${integral}积分`,
  rewardCount: 9999,
  imageUrl: '/pictures/coins.svg',
  prize: { id, type: 3, integral },
})
/**
 * `picture` is the bare file name, without folder or ending. The last two numbers set the stock:
 * 200 and 158 leave 42 to give, while 20 and 20 start with none left, which lets task 603 show a
 * choice with one reward gone. Task 634 has a single reward of that kind, so nobody can take it.
 */
const coupon = (id: number, couponsName: string, picture: string, rewardCount = 9999, given = 0): Reward => ({
  id,
  rewardName: couponsName,
  rewardCount,
  given,
  imageUrl: `/pictures/${picture}.svg`,
  prize: { id, type: 1, couponsName },
})
/**
 * Every draw leads to the same lottery, 8; only the stock differs. Task 603 starts with 99 of 100
 * given, so one more claim uses it up.
 */
const draw = (id: number, rewardCount: number, given: number): Reward => ({
  id,
  rewardName: '会员日幸运转盘抽奖1次',
  rewardCount,
  given,
  imageUrl: '/pictures/gift-hamper-taro.svg',
  prize: { id, type: 2, lotteryName: '会员日幸运转盘', lotteryId: 8 },
})

const everyWay = ['2', '3', '6', '4']
/**
 * Returns two fields to spread into a task, with one paragraph for each line. Tasks without
 * `activityExplainWay` are answered with 1, and 603 sets 2 and a picture by hand.
 */
const rules = (...lines: string[]) => ({ activityExplainWay: 3, activityExplainContent: `<p><b>怎么算完成</b></p>${lines.map(line => `<p>${line}</p>`).join('')}` })
const REFUNDS = '领取奖励前退款的订单不计入。'

/** Listed in sandbox/README.md. */
export const tasks: Task[] = [
  {
    id: 601,
    group: '每日任务',
    activityName: '逛逛会员商城',
    taskDescription: '浏览10秒，看看有什么新鲜好物',
    rewardName: '奖励10积分',
    taskDataPicUrl: '/pictures/gift-plush-strawberry.svg',
    activityType: 'browse',
    shareUrl: '/packageMall/pages/diyPage/diyPage?pType=2',
    previewTime: 10,
    atOnce: true,
    rewards: [points(1, 10)],
  },
  {
    id: 602,
    group: '每日任务',
    activityName: '今天的早餐',
    taskDescription: '到店、外送、商城都算',
    rewardName: '奖励鲜奶茶立减券',
    taskDataPicUrl: '/pictures/food-sandwich-egg.svg',
    sceneList: everyWay,
    rewards: [coupon(2, '鲜奶茶立减券', 'voucher')],
    ...rules('领取任务后，当天任意支付一笔订单即可领取奖励。', REFUNDS),
  },
  {
    id: 603,
    group: '每日任务',
    activityName: '本周喝满50元',
    taskDescription: '消费越多，离好礼越近',
    rewardName: '好礼3选1',
    taskDataPicUrl: '/pictures/drink-plain-milk.svg',
    activityPic: '/pictures/banner-fresh.svg',
    activityType: 'cumulative',
    addUpType: 3,
    thresholdConsumed: 50,
    days: 3,
    sceneList: everyWay,
    activityExplainWay: 2,
    activityExplainImgUrl: '/pictures/poster-pointcard.svg',
    rewards: [coupon(31, '任意饮品8折券', 'drink-strawberry-smoothie', 200, 158), draw(32, 100, 99), coupon(33, '小牛公仔兑换券', 'gift-plush-matcha', 20, 20)],
  },
  {
    id: 604,
    group: '每日任务',
    activityName: '把早餐计划分享给朋友',
    rewardName: '奖励20积分',
    taskDataPicUrl: '/pictures/set-tea-pearl-sandwich-egg.svg',
    activityType: 'share',
    shareUrl: '/packageMall/pages/diyPage/diyPage?p=301',
    atOnce: true,
    rewards: [points(3, 20)],
  },
  {
    id: 611,
    group: '下单有礼',
    activityName: '再来一单',
    taskDescription: '明天之前再下一单',
    rewardName: '奖励10积分',
    taskDataPicUrl: '/pictures/drink-matcha-latte.svg',
    sceneList: ['2'],
    days: 1,
    rewards: [points(11, 10)],
  },

  {
    id: 621,
    group: '更多任务',
    activityName: '早餐打卡5单',
    taskDescription: '一周里下满5单，鲜奶茶免费喝',
    rewardName: '奖励任意饮品兑换券',
    taskDataPicUrl: '/pictures/food-croissant-almond.svg',
    activityPic: '/pictures/banner-breakfast.svg',
    activityType: 'cumulative',
    addUpType: 1,
    thresholdConsumed: 5,
    days: 6,
    sceneList: ['2', '3', '6'],
    rewards: [coupon(21, '任意饮品兑换券', 'drink-osmanthus-foam', 1500, 1208)],
    ...rules('7天内支付5笔门店订单，自提、外送、到店都算。', REFUNDS),
  },
  {
    id: 622,
    group: '更多任务',
    activityName: '尝遍15件新品',
    taskDescription: '买多少件都算，不限口味',
    rewardName: '奖励抽奖机会',
    taskDataPicUrl: '/pictures/drink-mango-coconut-smoothie.svg',
    activityPic: '/pictures/banner-summer.svg',
    activityType: 'cumulative',
    addUpType: 2,
    thresholdConsumed: 15,
    days: 13,
    sceneList: everyWay,
    rewards: [draw(22, 300, 87)],
  },
  {
    id: 623,
    group: '更多任务',
    activityName: '翻翻早餐计划',
    taskDescription: '浏览5秒，回来领奖励',
    rewardName: '奖励10积分',
    taskDataPicUrl: '/pictures/food-toast-strawberry.svg',
    activityType: 'browse',
    shareUrl: '/packageMall/pages/diyPage/diyPage?p=301',
    previewTime: 5,
    rewards: [points(23, 10)],
  },

  // not on any page, only found by their id
  {
    id: 631,
    activityName: '冬日暖杯挑战',
    activityType: 'cumulative',
    activityStatus: 1,
    addUpType: 3,
    thresholdConsumed: 80,
    days: 9,
    rewards: [coupon(41, '热饮第二杯半价券', 'drink-cocoa-hot', 500)],
  },
  {
    id: 632,
    activityName: '酸奶周挑战',
    activityType: 'cumulative',
    activityStatus: 3,
    addUpType: 3,
    thresholdConsumed: 60,
    days: 6,
    rewards: [coupon(42, '手作酸奶兑换券', 'drink-strawberry-yoghurt', 500, 120)],
  },
  {
    id: 633,
    activityName: '国庆欢聚挑战',
    activityType: 'cumulative',
    activityStatus: 4,
    addUpType: 3,
    thresholdConsumed: 100,
    rewards: [coupon(43, '全场9折券', 'voucher', 500, 480)],
  },
  {
    id: 634,
    activityName: '限量小牛公仔挑战',
    activityType: 'cumulative',
    addUpType: 3,
    thresholdConsumed: 30,
    days: 6,
    sceneList: everyWay,
    rewards: [coupon(44, '小牛公仔兑换券', 'gift-plush-strawberry', 50, 50)],
  },
]

/**
 * Ids come as text from a path and as numbers or text from a body, so both sides are compared as
 * text. An unknown id gives undefined, and the callers choose the refusal.
 */
export const findTask = (id: unknown): Task | undefined => tasks.find(task => String(task.id) === String(id))
/**
 * Tasks completed by a visit instead of by orders. One without an `activityType`, such as 602,
 * counts as an order task.
 */
export const isVisit = ({ activityType = '' }: Task): boolean => ['browse', 'share'].includes(activityType)
