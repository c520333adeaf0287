import { reactive } from 'vue'
import { phone } from './phone'
import * as storage from './storage'

/** The app's own consent prompt; drawn by `PrivacyPrompt.vue`. */
export const prompt = reactive<{ answer?: (agreed: boolean) => void }>({})

/** Consent to the privacy policy; iOS asks in its own way. */
export function privacyAgreed(): boolean {
  return phone.platform === 'ios' || storage.get('privacyConsent') === true
}

/** Whether the person has ever been asked. */
export function privacyAsked(): boolean {
  return phone.platform === 'ios' || storage.get('privacyConsent') !== ''
}

/** Notes consent that a page has asked for. */
export function agreePrivacy(): void {
  if (!privacyAgreed()) storage.set('privacyConsent', true)
}

/** Asks for consent; resolves with code 1 when the person agrees. */
export async function askPrivacy(): Promise<{ code: number }> {
  const agreed = await new Promise<boolean>(resolve => { prompt.answer = resolve })
  prompt.answer = undefined
  storage.set('privacyConsent', agreed)
  return { code: agreed ? 1 : 0 }
}
