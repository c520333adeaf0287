/**
 * The web sign-in page. It reads `initData` from its address, signs in by a code from a text message and
 * posts `returnRegisterData` to the app. For a sign-in with another account it asks the app.
 */
export const signInPage = `<h1>手机号登录</h1>
<input id="tel" inputmode="numeric" maxlength="11" placeholder="请输入手机号">
<div class="row"><input id="code" inputmode="numeric" maxlength="6" placeholder="请输入验证码"><button id="send" class="plain">获取验证码</button></div>
<p id="told" class="note"></p>
<button id="go">登录</button>
<div id="others"><button id="apple" class="plain">Apple登录</button><button id="weixin" class="plain">微信登录</button></div>
<p class="note">登录即同意《Brenvo会员协议》与《隐私政策》</p>
<script src="/captcha/widget.js"></script>
<script>
const at = id => document.getElementById(id)
const tell = (text, bad) => { at('told').textContent = text; at('told').className = bad ? 'note bad' : 'note' }
let context = {}
try { context = JSON.parse(new URLSearchParams(location.hash.split('?')[1]).get('initData') ?? '{}') } catch {}
const binding = context.unionId || context.vxOpenId
if (binding) { at('others').remove(); document.querySelector('h1').textContent = '绑定手机号' }

const post = record => parent.postMessage({ data: { returnRegisterData: record } }, location.origin)
async function ask(path, body) {
  try {
    const answer = await fetch(path, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) })
    return await answer.json()
  } catch { return { code: 0, message: '网络不给力，请稍后重试' } }
}

at('send').onclick = () => new HumanCheck('sandbox-seamless', async ({ ticket }) => {
  const mobile = at('tel').value
  const { code, message } = await ask('/corvel/public/sms/getMobileCaptchaBySvcWeixin', { mobile, ticket, sixDigit: true })
  if (Number(code) !== 200) return tell(message, true)
  const sent = await (await fetch('/sandbox/sms?mobile=' + encodeURIComponent(mobile))).json()
  tell('模拟短信：您的验证码是 ' + sent.code)
}).show()
at('go').onclick = async () => {
  const { code, data, message } = await ask('/corvel/user/registerAutoLogin', { ...context, tel: at('tel').value, verifyCode: at('code').value })
  if (Number(code) !== 200) return tell(message, true)
  const { legacyToken, ...info } = data
  post({ token: legacyToken, isAuth: info.isAuth, cardDetailId: context.cardDetailId, inviterMobile: context.inviterMobile, info: { ...info, cardDetailId: context.cardDetailId, inviterMobile: context.inviterMobile } })
}
if (!binding) for (const type of ['apple', 'weixin']) at(type).onclick = () => post({ type })
</script>`
