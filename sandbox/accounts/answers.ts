import type { Member } from '.'
import type * as api from '../../src/api'
import type * as activApi from '../../src/api/activ'
import type * as couponApi from '../../src/api/coupon'
import { signOut } from '.'
import { toYuan, yuanText } from '../../src/common/money'
import { get, open, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { usableCoupons } from '../wallet/coupons'
import { collect } from './privacy'

const profile = ({ id, mobile, nickName, memberName = '', mailbox = '', regularAddress = '', headPortrait, birthday, gender }: Member) =>
  ({ id, mobile, nickName, memberName, mailbox, regularAddress, headPortrait, birthday, gender, unionId: `union-${id}`, vxOpenId: `open-${id}` })

// --- who somebody is ---

open.get<typeof api.getbaseUserInfo>('/corvel/user/get', ({ member }) => member ? profile(member) : {})
post<typeof api.getRedisByUserInfo>('/corvel/user/getRedisByUserInfo', ({ member }) => profile(member))
open.post<typeof api.getUserInfo>('/corvel/user/getUserInfo/V2', ({ member }) =>
  member
    ? {
        user: profile(member),
        balanceResult: member.balance === null ? undefined : { balance: toYuan(member.balance) },
        memberIntegralDTO: { integral: member.points },
        couponSum: usableCoupons(member).length,
      }
    : { user: {} })
get<typeof api.getUserInfoSetting>('/corvel/user/getUserInfoSetting', ({ member }) => ({ user: profile(member), modifyBirthday: !member.birthday }))
/** The numbers of the fields in the list of collected data. */
const collected: Record<string, number> = { headPortrait: 1, nickName: 2, memberName: 4, birthday: 5 }
post<typeof api.userInfoEdit>('/corvel/user/update', ({ member, body }) => {
  if (member.birthday && body.birthday && body.birthday !== member.birthday) refuse(500, '生日设置后不可修改')
  for (const field of ['nickName', 'memberName', 'mailbox', 'regularAddress', 'birthday', 'gender', 'headPortrait'] as const) {
    if (body[field] === undefined || body[field] === member[field]) continue
    Object.assign(member, { [field]: body[field] })
    if (field in collected) collect(member, collected[field], body[field])
  }
})
post<typeof api.unBind>('/corvel/user/unbindMobile', ({ member }) => {
  signOut(member)
  Object.assign(member, { mobile: '', appleId: undefined, wechatId: undefined })
})
get<typeof api.getUserInfoAPI>('/corvel/user/service/getUserInfo', ({ member, body }) => {
  if (body.mobile !== member.mobile) refuse(500, '用户不存在')
  return {
    memberId: member.id,
    userNickName: member.nickName,
    availablePoints: member.points,
    balance: toYuan(member.balance ?? 0),
    memberLevel: member.level,
    memberFrozenStatus: true,
    recentlyConsumeDate: '',
  }
})

// --- what a member has ---

// 402 for a guest, too
open.get<typeof api.getBalance>('/corvel/user/balance/getBalance', ({ member }) =>
  !member || member.balance === null ? refuse(402, '未开通余额账户') : { balance: yuanText(member.balance) })
get<typeof api.getUserLogOnBalanceAPI>('/corvel/user/getUserLogOnBalance', ({ member }) => ({ balance: toYuan(member.balance ?? 0) }))
get<typeof api.getIntegral>('/corvel/user/integral/getIntegral', ({ member }) => ({ integral: member.points, integralAble: member.points }))
get<typeof couponApi.getUserCouponSumPointsAPI>('/corvel/coupon/getUserCouponSumPoints', ({ member }) => {
  const coupons = usableCoupons(member)
  const soon = clock.text(7 * DAY)
  return {
    availablePoints: member.points,
    balance: member.balance === null ? '' : toYuan(member.balance),
    sum: coupons.length,
    couponSum: coupons.length,
    toExpireCount: coupons.filter(coupon => coupon.validTo < soon).length,
  }
})
/** days since the registration */
const REGISTERED = 1286

/** The coupons for a member's birthday; face value in yuan, or the factor paid. */
const birthdayCoupons = (member: Member) =>
  member.coupons
    .filter(({ name }) => name.startsWith('生日礼'))
    .map(({ name, couponType, faceValue, validTo, usedBy }) => ({
      name,
      couponType,
      faceValue: faceValue / 100,
      useScope: '全部门店',
      validTime: `至${validTo.slice(0, 10)}`,
      usedBy,
    }))

get<typeof api.getUserInfoBar>('/corvel/user/getHomePageUserData/V2', ({ member }) => ({
  headPortrait: member.headPortrait,
  nickName: member.nickName,
  birthday: member.birthday,
  timeDeviceRegister: clock.text(-REGISTERED * DAY),
  register2Today: REGISTERED,
  unusableCouponReturnList: birthdayCoupons(member).filter(({ usedBy }) => !usedBy),
  usableCouponReturnList: birthdayCoupons(member).filter(({ usedBy }) => usedBy),
}))
open.get<typeof activApi.getHomePageUserData>('/corvel/user/getHomePageUserData', ({ member }) =>
  member ? { birthday: member.birthday, balance: toYuan(member.balance ?? 0), integralAble: member.points } : { birthday: '' })
open.get<typeof api.getShowMember>('/corvel/member/showMember', () => 1)

open.get<typeof api.getGrayscaleResultByIP>('/corvel/grayscaleCheck/getGrayscaleResultByIP', () => true)
