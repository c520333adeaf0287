/*
 * Asks for the privacy policy each time the page shows.
 */
import { PrivacyPolicy } from '@/features/privacy/privacyPolicy'
import { Page } from '@/shell/page'

/** The privacy centre. */
export class PrivacySetting extends Page {
  policy = new PrivacyPolicy()

  onShow() { void this.policy.read() }
}
