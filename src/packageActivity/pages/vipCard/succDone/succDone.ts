import type { Query } from '@/shell'
import { HOME } from '@/pageTable'
import { Page } from '@/shell/page'

/** The card is being made; whoever leaves goes home. */
export class SuccDone extends Page {
  cardImg = ''

  onLoad({ cardImg = '' }: Query) { this.cardImg = cardImg }

  onBackPress() {
    void this.switchTab(HOME)
    return true
  }
}
