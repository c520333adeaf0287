/** Where a button of the dialog leads; `stay` only closes it. */
export type Way = 'use' | 'coupons' | 'group' | 'home' | 'stay'

type Choice = readonly [text: string, way: Way]

/** The dialog after a claim. */
export interface ClaimAnswer {
  picture?: string
  /** one or two lines */
  title: string
  content?: string
  confirm: Choice
  cancel?: Choice
}

const done = '/pictures/voucher.svg'
const group = '/pictures/character-b.svg'
const over = '/pictures/character-i.svg'
const claimed = '/pictures/character-d.svg'

const ended: ClaimAnswer = { picture: over, title: '哎呀,活动结束了！', confirm: ['去首页逛逛', 'home'], cancel: ['我知道了', 'stay'] }
const refused = (content: string): ClaimAnswer => ({ picture: group, title: '领取失败', content, confirm: ['我知道了', 'home'] })

/** The dialogs by the back end's message; other messages are shown as they are. */
export type Answers = Record<string, ClaimAnswer | undefined>

/** The message only decides among refusals, since it can be any text. */
export const answerTo = ({ success, ...refusals }: Answers, { ok, message }: { ok: boolean, message: string }): ClaimAnswer | undefined =>
  ok ? success : refusals[message]

const refusals: Answers = {
  '用户未加入社群': { picture: group, title: '你还未加入门店专享福利群,\n请入群后再领取奖励', confirm: ['立即入群', 'group'] },
  '哎呀,您来晚了,券已经被领完啦！': ended,
  '哎呀,活动结束了！': ended,
  '您已经领取过了,不能重复领取': { picture: claimed, title: '您已经领取过了,\n不能重复领取！', confirm: ['去首页逛逛', 'home'], cancel: ['查看优惠券', 'coupons'] },
}

const RECEIVED = { title: '领取成功', content: '优惠券已经放入账户中,赶紧去使用吧。' }

export const claimAnswers: Answers & { success: ClaimAnswer } = {
  ...refusals,
  success: { picture: done, ...RECEIVED, confirm: ['去使用', 'use'], cancel: ['查看优惠券', 'coupons'] },
}

export const photoAnswers: Answers & { success: ClaimAnswer } = {
  ...refusals,
  用户不满足活动参与条件: refused('不符合活动参与条件,无法参加本次活动。'),
  用户未加入社群或进群时间超过24小时: refused('你已经是社群老用户,暂时无法参加本次活动。'),
  success: { picture: done, title: '上传成功', content: '系统审核成功后,将自动发券至当前账户', confirm: ['去首页逛逛', 'home'] },
}

const notIn: ClaimAnswer = { title: '领取失败', content: '当前你还未加入社群,请进群后再领取奖励。', confirm: ['加入福利群', 'group'], cancel: ['我知道了', 'stay'] }

export const newcomerAnswers: Answers & { success: ClaimAnswer } = {
  用户未加入社群: notIn,
  用户尚未在微信注册: notIn,
  用户未加入社群或进群时间超过24小时: { title: '领取失败', content: '你已经是社群老用户,暂时无法参加本次活动。', confirm: ['我知道了', 'stay'] },
  已领取过社群新人礼: { title: '领取失败', content: '你已经领取过奖品了,请给其他伙伴留点吧。', confirm: ['我知道了', 'stay'] },
  success: { ...RECEIVED, confirm: ['去首页逛逛', 'home'], cancel: ['查看卡包', 'coupons'] },
}
