import { reactive } from 'vue'
import { phone } from './phone'
import * as storage from './storage'

/** The app's own consent prompt; drawn by `PrivacyPrompt.vue`. */
export const prompt = reactive<{ answer?: (agreed: boolean) => void }>({})

/** Whether the customer has agreed to the privacy policy; always true on iOS, which asks for each permission itself. */
export function privacyAgreed(): boolean {
  return phone.platform === 'ios' || storage.get('privacyConsent') === true
}

/** Whether the customer has ever been asked for consent. */
export function privacyAsked(): boolean {
  return phone.platform === 'ios' || storage.get('privacyConsent') !== ''
}

/** Stores consent that was given on a page. */
export function agreePrivacy(): void {
  if (!privacyAgreed()) storage.set('privacyConsent', true)
}

/** Asks for consent; true if the customer agrees. */
export async function askPrivacy(): Promise<boolean> {
  const agreed = await new Promise<boolean>(resolve => { prompt.answer = resolve })
  prompt.answer = undefined
  storage.set('privacyConsent', agreed)
  return agreed
}
