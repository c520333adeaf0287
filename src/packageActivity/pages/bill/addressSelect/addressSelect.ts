import type { DeliveryAddress } from '@/api/records/address'
import type { Query } from '@/shell'
import { getAddressList } from '@/api'
import { addressLine } from '@/features/address/address'
import { Addresses, ungrouped } from '@/features/address/addresses'
import { PrizeAddress } from '@/features/address/prizeAddress'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const FORM = 'packageMy/pages/addressAdd/addressAdd'

/** Lets the member choose the delivery address for a lottery prize, a member card, or the prize of the energy bill. */
export class AddressSelect extends Page {
  private query: Query = {}
  prize: PrizeAddress | undefined = undefined
  addresses = new Addresses<DeliveryAddress>(this, () => ungrouped(getAddressList({ isVerified: 1, isHeader: true })))

  /** the address that the prize has already */
  readonly given = derived(() => {
    const { lotteryAddr, lotteryAddrName } = this.query
    return this.prize && lotteryAddr && lotteryAddrName ? { lotteryAddr, lotteryAddrName } : undefined
  })

  onLoad(query: Query) {
    this.query = query
    if (query.from !== 'lotteryRecord') return
    this.prize = new PrizeAddress(this, query.lotteryRecordId ?? '')
    shell.setTitle('收货地址', this)
  }

  onShow() { if (!this.given) void this.addresses.load() }

  choose(address: DeliveryAddress) {
    const { name, mobile } = address
    if (this.prize) return this.prize.ask(address)
    if (this.query.from === 'vipCard') {
      return this.open('packageActivity/pages/vipCard/selectAddr/selectAddr', {
        from: 'AddressSelect',
        vipAddr: addressLine(address),
        vipName: name,
        addrPhone: mobile,
        cardImg: this.query.cardImg,
      })
    }
    return this.open('packageActivity/pages/bill/billEnergy/billEnergy', { from: 'AddressSelect', addrInfo: [addressLine(address), name, mobile].join(' ') })
  }

  edit(id: number) { void this.open(FORM, { id }) }

  /** Adds an address. For a prize the form itself sets it as the prize's address. */
  add() {
    const { lotteryRecordId } = this.query
    void (lotteryRecordId ? this.redirect(FORM, { lotteryRecordId }) : this.open(FORM))
  }
}
