import type { AppleAccount } from './phone'
import { toast } from './messages'
import { phone } from './phone'

export const signInWithApple = (): Promise<AppleAccount | undefined> => phone.signInWithApple()

/** Resolves with a code that the back end exchanges for the account. */
export async function signInWithWechat(): Promise<string | undefined> {
  return phone.wechatInstalled === false ? void toast('请先安装微信') : phone.signInWithWechat()
}
