import type { LinkItem } from '../../src/api/records/decoration'
import { link } from './modules'

/** Links to campaigns and other pages, four in a row on the home tab. */
export const campaigns: LinkItem[] = [
  { ...link('gift-carton', '/packageActivity/pages/cycleBuy/cycleBuy'), name: '周期购' },
  { ...link('character-b', '/packageActivity/pages/newComer/poster/poster'), name: '福利群' },
  { ...link('gift-hamper-strawberry', '/packageIndex/pages/communityCeremony/communityCeremony?code=SQ01'), name: '社群领券' },
  { ...link('character-f', '/packageActivity/pages/vote/vote/vote'), name: '厨神投票' },
  { ...link('gift-hamper-rose', '/packageActivity/pages/giftCard/cardIndex/cardIndex'), name: '礼品卡' },
  { ...link('drink-yoghurt-mango', '/packageOrder/pages/collage/inCollage/inCollage?activityId=61&goodsId=6100&gpId=G63&shopCode=310038883'), name: '好友拼团' },
  { ...link('drink-latte-oat', '/packageOrder/pages/collage/inCollage/inCollage?qd=group&aType=7'), name: '开团省钱' },
  { ...link('gift-hamper-taro', '/packageActivity/pages/lottery/lottery/lottery?activityId=8'), name: '幸运抽奖' },
  { ...link('character-e', '/packageActivity/pages/bill/billIndex/billIndex'), name: '年度账单' },
  { ...link('gift-tin-tea', '/packageActivity/pages/couponGroup/coupon/coupon?code=901'), name: '优惠套券' },
  { ...link('capsule-closed', '/packageActivity/pages/termBegins/termBeginsIndex/termBeginsIndex'), name: '时间胶囊' },
  { ...link('character-c', '/packageActivity/pages/certificate/certificateIndex/certificateIndex?charitableCode=LOVE01'), name: '公益证书' },
  { ...link('gift-mug-matcha', '/packageActivity/pages/pointCard/pointCard?popupPointCard=51'), name: '集点卡' },
  { ...link('food-sandwich-egg', '/packageDist/pages/taskCenter/taskCenter'), name: '任务中心' },
  { ...link('character-h', '/packageActivity/pages/vipCard/vipCardIndex/vipCardIndex'), name: '会员卡定制' },
]
