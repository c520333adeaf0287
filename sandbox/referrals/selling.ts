/*
 * Lets a distributor share links that tie new customers to him, and shows him the goods he can
 * sell. A link carries his id; it comes back either with a registration or through the binding
 * endpoint, and both go through `bind`. The same link builder serves the personal code and the
 * code of a single item. Earnings are read from the ledger and not changed here.
 */
import type * as api from '../../src/api'
import type { DistGoods } from '../../src/api/records/invitation'
import type * as referralApi from '../../src/api/referral'
import type { Member } from '../accounts'
import { linkTo } from '../../src/common/query'
import { memberById } from '../accounts'
import { get, post, refuse } from '../backEnd'
import { on } from '../events'
import { amountOf, entriesOf } from '../ledger'
import { catalogue } from '../mall/catalogue'

/** Ids of mall goods that distributors sell. */
const sold = [7001, 7002, 7010, 7019]

/**
 * Refuses an id that isn't in `sold` or has left the catalogue. The highest price adds the largest
 * extra of each specification: a price of 1000 with extras [0, 200] and [0, 100, 300] gives 1500.
 */
function goodsOf(id: unknown): DistGoods & { itemId: number } {
  const goods = sold.includes(Number(id)) && catalogue.find(one => one.id === Number(id))
  if (!goods) refuse(500, '商品已下架')
  const dearest = goods.specs.reduce((price, { extra = [0] }) => price + Math.max(...extra), goods.price)
  return { itemId: goods.id, itemName: goods.goodsName, itemImage: `/pictures/${goods.pictures[0]}.svg`, itemPriceMin: goods.price, itemPriceMax: dearest }
}

const DISTRIBUTOR = '13800000004'
post<typeof api.distUserInfo>('/corvel/api/dist/user/distUserInfo', ({ member }) => member.mobile === DISTRIBUTOR ? { shopAdminFlag: true } : null)

/** Binds a member to a distributor, which can't be changed; returns why that is refused. */
function bind(member: Member, distributorId: unknown): string | undefined {
  // Returns the reason instead of throwing, so that a registration with a bad inviter still
  // succeeds.
  const distributor = memberById(distributorId)
  if (distributor?.mobile !== DISTRIBUTOR) return '邀请人不存在'
  if (distributor === member) return '不能绑定自己'
  if (member.distributor) return '已绑定过邀请人'
  member.distributor = distributor.id
}
// The result is dropped on purpose of the flow: the member simply stays unbound. The endpoint
// below turns the same result into a refusal.
on('registered', member => { bind(member, member.registration?.distributionInviteUserId) })
post<typeof api.userBindingInvitation>('/corvel/api/invitation/userBindingInvitation', ({ member, body }) => {
  const refusal = bind(member, body.invitationId)
  return refusal ? refuse(500, refusal) : null
})

/** A link that opens the app with the distributor's id. */
const linkOf = ({ id }: Member, more = {}) => linkTo('', { distributionInviteUserId: id, ...more })
const codeOf = (link: string) => ({ qrCode: `/pictures/code-${encodeURIComponent(link)}.svg`, url: `https://app.brenvolarkmoor.example/${link}` })

post<typeof referralApi.getInviteInfo>('/corvel/api/invitation/queryUserInvitation', ({ member, body }) => ({
  name: Number(body.roleType) === 2 ? `${member.nickName}的云店` : member.nickName,
  picture: member.headPortrait,
  ...codeOf(linkOf(member)),
}))

post<typeof referralApi.getDistGoodsInfo>('/corvel/api/distItem/queryByItemId', ({ body }) => goodsOf(body.itemId))
// Adds the item as `g` to the distributor's link, so one code carries both.
post<typeof referralApi.getDistItemQRcode>('/corvel/api/distItem/QRCode', ({ member, body }) => codeOf(linkOf(member, { g: body.itemId })))

/** Only used by the distributors' site. */
get('/corvel/api/dist/user/overview', ({ member }) => ({
  settledAmount: amountOf(member, 'earnings') ?? 0,
  entries: entriesOf(member, 'earnings').slice(0, 6),
  goods: sold.map(goodsOf),
}))
