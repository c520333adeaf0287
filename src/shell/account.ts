import { ask, toast } from './messages'
import { phone } from './phone'

/** What the phone says of the Apple account that its owner signs in with. */
interface AppleAccount { openId: string, identityToken: string }

function agree(provider: string): Promise<boolean> {
  return ask<boolean>({
    title: `使用${provider}登录BrenvoLarkmoor`,
    text: `${provider}帐号 · 模拟手机的机主`,
    choices: [{ text: '继续', value: true, kind: 'primary' }, { text: '取消', value: false }],
  })
}

export async function signInWithApple(): Promise<AppleAccount | undefined> {
  return await agree('Apple') ? { openId: 'apple-owner', identityToken: 'sandbox' } : undefined
}

/** Resolves with the code that the back end exchanges for the account. */
export async function signInWithWechat(): Promise<string | undefined> {
  if (!phone.wechatInstalled) return void toast('请先安装微信')
  return await agree('微信') ? 'wechat-owner' : undefined
}
