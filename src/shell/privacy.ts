import { reactive } from 'vue'
import { phone } from './phone'

/** The runtime's own consent prompt; drawn by `PrivacyPrompt.vue`. */
export const prompt = reactive<{ answer?: (agreed: boolean) => void }>({})

/** Consent to the privacy policy as the runtime knows it; iOS asks in its own way. */
export function privacyAgreed(): boolean {
  return phone.platform === 'ios' || phone.privacyAgreed
}

/** Notes consent that the app itself has asked for. */
export function agreePrivacy(): void {
  if (!privacyAgreed()) Object.assign(phone, { privacyAsked: true, privacyAgreed: true })
}

/** Asks for consent; resolves with code 1 when the person agrees. */
export async function askPrivacy(): Promise<{ code: number }> {
  const agreed = await new Promise<boolean>(resolve => { prompt.answer = resolve })
  prompt.answer = undefined
  Object.assign(phone, { privacyAsked: true, privacyAgreed: agreed })
  return { code: agreed ? 1 : 0 }
}
