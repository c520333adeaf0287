import type { Query } from '@/shell'
import { HOME } from '@/pageTable'
import { Page } from '@/shell/page'

/** The card is ordered. Going back leads to the home tab. */
export class SuccDone extends Page {
  cardImg = ''

  onLoad({ cardImg = '' }: Query) { this.cardImg = cardImg }

  onBackPress() {
    void this.switchTab(HOME)
    return true
  }
}
