import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Holds the register gift over the page on which somebody became a member. */
export class RegisterGiftPopup extends Page {
  showRegisterGiftPopup = true

  closeRegisterGiftPopup() {
    this.showRegisterGiftPopup = false
    // following the gift's link may have left this page already
    if (shell.pages().at(-1)?.page === this) void this.back()
  }
}
