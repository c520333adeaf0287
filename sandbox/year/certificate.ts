/*
 * Hands out certificates for donations, each found by its code. A donation starts free, is bound
 * to a member by `bindCode` and gets its number from `receiveCertificate`; later steps look at the
 * fields that earlier ones filled. Receiving and querying are open to the bound member alone,
 * while `getByIdCode` answers for any existing code.
 */
import type * as api from '../../src/api/activ'
import type { Member } from '../accounts'
import { get, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { state } from '../state'

interface Donation { userId?: number, nickName?: string, certificateNo?: string, receiveTime?: string }

const first = 20260001

const kept = state(() => ({
  /** by the code of the donation */
  donations: {
    LOVE01: {},
    LOVE02: {},
    LOVE03: { userId: 4, nickName: '周末' },
    LOVE04: { userId: 1, nickName: '林小满', certificateNo: `GY${first}`, receiveTime: '2026-06-14 10:20:30' },
  } as Record<string, Donation>,
  /** number of issued certificates */
  issued: 1,
}))

/**
 * `hasOwn` keeps inherited names such as "constructor" from passing as codes; a missing code
 * becomes "undefined" and is refused too.
 */
const donationOf = (code: unknown) => Object.hasOwn(kept.donations, String(code)) ? kept.donations[String(code)]! : refuse(500, '捐赠码不存在')

function ownDonation(member: Member, code: unknown): Donation {
  const donation = donationOf(code)
  return donation.userId === member.id ? donation : refuse(500, '该捐赠码不属于您')
}

const path = '/corvel/market/marketCharitableActivityCode'

get<typeof api.bindCode>(`${path}/bindCode`, ({ member, body }) => {
  const donation = donationOf(body.charitableCode)
  if (donation.userId) refuse(500, '你来晚了,证书已经被领取了')
  Object.assign(donation, { userId: member.id, nickName: member.nickName })
})
get<typeof api.getByIdCode>(`${path}/getByIdCode`, ({ body }) => {
  const { userId, nickName, certificateNo } = donationOf(body.charitableCode)
  return { userId, nickName, status: certificateNo ? 2 : 1 }
})
get<typeof api.receiveCertificate>(`${path}/receiveCertificate`, ({ member, body }) => {
  const donation = ownDonation(member, body.charitableCode)
  if (donation.certificateNo) refuse(500, '您已经领取过证书了')
  if (!body.nickName) refuse(500, '请填写昵称')
  // The seeded certificate has `first` itself, so with `issued` at 1 the next one is GY20260002,
  // and `issued` becomes 2. The name given here replaces the one from binding.
  Object.assign(donation, { nickName: body.nickName, certificateNo: `GY${first + kept.issued++}`, receiveTime: clock.text() })
})
post<typeof api.certificateData>(`${path}/query`, ({ member, body }) => {
  const { certificateNo, receiveTime } = ownDonation(member, body.charitableCode)
  return certificateNo ? [{ certificateNo, receiveTime }] : []
})
