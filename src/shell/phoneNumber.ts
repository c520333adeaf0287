import { markRaw } from 'vue'
import { lateComponent } from './late'
import { ask } from './messages'
import { phone } from './phone'

let authorised = false
let signIn: (token: string) => Promise<void>

const screen = markRaw(lateComponent(() => import('./SignInSheet.vue')))

/** How a one-click sign-in ended: with a token for the phone's own number, or in another way. */
type NumberToken = { code: '600000', token: string } | { code: 'closed' | 'other' | 'failed' }

const tokenOf = (number: string) => `sim:${number}`

/** The one-click phone-number client. It knows a phone by its SIM card and draws its own screen. */
export const phoneNumber = {
  /** Says how the app signs in with a token. */
  onToken(act: typeof signIn): void { signIn = act },
  /** The owner of another SIM card takes the phone and signs in. */
  async handTo(number: string): Promise<void> {
    phone.simNumber = number
    await signIn(tokenOf(number))
  },
  setAuthSDKInfo(secret: string): void { authorised = !!secret },
  async getLoginToken(): Promise<NumberToken> {
    if (!authorised || !/^1\d{10}$/.test(phone.simNumber)) return { code: 'failed' }
    const number = phone.simNumber
    const choice = await ask<'sign in' | 'other' | 'closed'>({
      title: 'hello,欢迎加入BrenvoLarkmoor',
      text: `${number.slice(0, 3)}****${number.slice(7)}`,
      choices: [{ text: '暂不登录', value: 'closed' }],
      screen,
    })
    return choice === 'sign in' ? { code: '600000', token: tokenOf(number) } : { code: choice }
  },
}
