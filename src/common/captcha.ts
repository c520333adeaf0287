import { FAILED } from '@/api/request'
import { CAPTCHA_CHECKS, CAPTCHA_SCRIPT } from '@/config'
import { toast } from '@/shell/messages'

/** The answer of the captcha service; `ret` 0: passed, and only then there is a ticket. */
interface HumanResult { ret: number, ticket?: string, randstr?: string }

declare global {
  /** set by the script of the service */
  interface Window { HumanCheck?: new (appId: string, told: (result: HumanResult) => void, options?: { loading?: boolean }) => { show: () => void } }
}

let loading: Promise<void> | undefined

function loadWidget(): Promise<void> {
  loading ??= new Promise<void>((resolve, reject) => {
    const script = Object.assign(document.createElement('script'), { src: CAPTCHA_SCRIPT(), onload: () => resolve(), onerror: reject })
    document.head.append(script)
  })
  return loading
}

/** Lets the captcha service check that the customer is human; the check without a puzzle asks him nothing. */
export async function checkHuman(check: keyof typeof CAPTCHA_CHECKS): Promise<HumanResult> {
  try {
    if (!window.HumanCheck) await loadWidget()
  } catch {
    loading = undefined
    void toast(FAILED)
    return { ret: -1 }
  }
  return new Promise(resolve => new window.HumanCheck!(CAPTCHA_CHECKS[check](), resolve, check === 'seamless' ? { loading: false } : undefined).show())
}
