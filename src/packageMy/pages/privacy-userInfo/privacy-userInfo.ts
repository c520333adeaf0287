import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { Page } from '@/shell/page'

/** The kinds of data that the app collects, with the reasons; `kinds` by the number that requests use. */
export const groups: { title: string, reason: string, kinds: Record<string, string> }[] = [
  {
    title: '用户基本信息',
    reason: '为了支持您创建账号及登录、验证身份、配送联系,我们将在您完善账号信息、进行身份验证、下单时,收集使用您的头像、昵称、姓名、性别、手机号码、收货地址及其他信息。',
    kinds: { 1: '头像', 2: '昵称', 3: '手机号码', 4: '姓名', 5: '出生日期' },
  },
  { title: '位置信息', reason: '为向您展示与位置相关的商品或服务,我们将在您授权访问位置权限并查看与位置相关的商品或服务时,收集使用您的位置信息。', kinds: { 6: '位置信息' } },
  { title: '交易信息', reason: '为向您提供展示订单、收藏等记录,我们将在您使用相应的产品或服务时,收集使用您的订单及收藏记录。', kinds: { 7: '收货地址', 8: '订单记录', 9: '收藏记录' } },
  { title: '设备信息', reason: '为向您提供适配的页面展示、保障账号及交易安全,我们将在您启动程序或者下单时,收集使用您的设备型号。', kinds: { 10: '硬件型号' } },
]

export class PrivacyUserInfo extends Page {
  leadsTo = ['packageMy/pages/privacy-userInfoDetail/privacy-userInfoDetail'] as const

  /** Opens the collected data; only for members. */
  openRecords(item: string, name: string) {
    if (isSignedIn()) void this.open('packageMy/pages/privacy-userInfoDetail/privacy-userInfoDetail', { item, name })
    else getLoginToken_ali()
  }
}
