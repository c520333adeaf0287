import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Shows the register gift over the page on which the customer has registered. */
export class RegisterGiftPopup extends Page {
  showRegisterGiftPopup = true

  closeRegisterGiftPopup() {
    this.showRegisterGiftPopup = false
    // a link in the gift may have opened another page already
    if (shell.pages().at(-1)?.page === this) void this.back()
  }
}
