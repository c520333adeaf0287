/*
 * Registers the routes for the web pages, the fonts and the music on the shared `app`; it exports
 * nothing, so importing it is what makes them available. The legal texts are turned into complete
 * HTML once at load and then served unchanged, some under several addresses. The referral site,
 * the sign-in page and the chat are wrapped in the same frame when they are requested, and their
 * scripts do the rest in the browser.
 */
import { readFile } from 'node:fs/promises'
import { app } from '../backEnd'
import { play } from './music'
import { referralSite } from './referralSite'
import { signInPage } from './signIn'

/** The web pages of the chain's front end, which the app shows in web views. */
const style = `body{margin:0;padding:24px 20px 48px;font:16px/1.7 -apple-system,"PingFang SC","Noto Sans CJK SC",sans-serif;color:#2c2420;background:#fff}
h1{font-size:24px;margin:8px 0 16px}h2{font-size:18px;margin:24px 0 4px}p{margin:0 0 12px;color:#6e635c}
input{box-sizing:border-box;width:100%;height:48px;padding:0 16px;margin:0 0 12px;font:inherit;background:#f6f3ee;border:0;border-radius:12px;outline:none}
button{width:100%;height:48px;margin:0 0 12px;font:inherit;font-weight:600;color:#2c2420;background:#ffd24a;border:0;border-radius:24px}
button.plain{background:#f6f3ee;font-weight:400}.row{display:flex;gap:12px}.row button{flex:none;width:120px}.note{font-size:13px}.bad{color:#d93a2f}dt{font-size:13px;color:#a39a93}dd{margin:0 0 12px;overflow-wrap:anywhere}`

/**
 * Both arguments go into the page as markup, without escaping, so callers must pass constants or
 * text that is already escaped. The common style stands before the body, which lets a page
 * override it with a style element of its own, as the referral site does for the background.
 */
function webPage(title: string, body: string): string {
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1"><title>${title}</title><style>${style}</style><body>${body}</body></html>`
}

/**
 * The title is used twice, as the title of the document and as its main heading. Headings and
 * texts are inserted as markup too.
 */
const sections = (title: string, parts: [heading: string, text: string][]): string =>
  webPage(title, `<h1>${title}</h1>${parts.map(([heading, text]) => `<h2>${heading}</h2><p>${text}</p>`).join('')}`)

const agreement = sections('Brenvo会员协议', [
  ['一、成为会员', '使用手机号登录即成为会员，可在任一门店和本应用中享受会员权益。'],
  ['二、积分与余额', '积分按实付金额累计，余额可用于门店与外送订单，不可提现。'],
  ['三、注销', '您可以随时在“我的-设置”中注销帐号。'],
])
const privacy = sections('隐私政策', [
  ['我们收集什么', '手机号用于登录，位置用于查找附近门店，均在您同意后收集。'],
  ['我们如何使用', '仅用于完成点单、配送与客户服务，不会出售给第三方。'],
  ['您的权利', '您可以查询、更正、删除信息，或撤回授权。'],
])

const partners = sections('三方信息共享清单', [
  ['地图服务', '用于查找附近门店与展示骑手位置，收集位置信息与设备型号。'],
  ['支付服务', '用于完成付款，收集订单号与付款金额。'],
  ['推送服务', '用于取餐与余额变动通知，收集设备标识。'],
])
const cardAgreement = sections('储值卡购卡协议', [
  ['一、购卡', '储值卡为单用途预付卡，购买后可绑定到会员帐号使用。'],
  ['二、使用', '储值卡可用于门店与外送订单，不找零、不兑现。'],
  ['三、退卡', '未使用的储值卡可联系客服办理退款，原路退回。'],
])
const packAgreement = sections('预付费券包购买协议', [
  ['一、券包', '券包内的券自购买之日起生效，有效期以券面为准。'],
  ['二、退款', '未使用的券可申请退款，已使用的券按原价扣除。'],
])
const cardRules = sections('预付卡章程', [
  ['一、适用范围', '本章程适用于本品牌发行的全部单用途预付卡。'],
  ['二、有效期', '记名卡不设有效期；不记名卡有效期不少于三年。'],
])

const uploadAgreement = sections('图片上传协议', [
  ['一、您上传的图片', '请上传您拥有版权或已获授权的图片，不得含有违法、侵权或他人隐私的内容。'],
  ['二、我们如何使用', '图片仅用于制作您的会员卡卡面，不会用于其他用途。'],
  ['三、审核', '图片不符合要求时，我们会联系您更换。'],
])

const licences = sections('经营公示', [
  ['营业执照', 'BrenvoLarkmoor餐饮管理有限公司，统一社会信用代码可在各门店查看。'],
  ['食品经营许可证', '各门店的许可证均在店内醒目处公示。'],
])

// a free font takes the place of both number fonts
app.get('/css-ttf/:face', async c => {
  // The test is case-sensitive: a face with "Bold" in its name, such as "SemiBold", gets weight
  // 600, and anything else gets 400. The requested name only chooses between the two and never
  // becomes part of the path below.
  const weight = c.req.param('face').includes('Bold') ? 600 : 400
  // The path is relative to the working directory, so the process has to run from the directory
  // that holds node_modules.
  const font = await readFile(`node_modules/@fontsource/barlow-semi-condensed/files/barlow-semi-condensed-latin-${weight}-normal.woff2`)
  return c.body(font, 200, { 'content-type': 'font/woff2', 'cache-control': 'max-age=86400' })
})

app.get('/music/:tune', c => {
  // The ending is optional: `year.wav` and `year` both play the tune `year`.
  const sound = play(c.req.param('tune').replace(/\.wav$/, ''))
  // `play` returns undefined for a tune that it doesn't have, which becomes a 404. A known one is
  // computed at its first request and kept, and clients may cache it for 86400 seconds, which is
  // one day.
  return sound ? c.body(sound, 200, { 'content-type': 'audio/wav', 'cache-control': 'max-age=86400' }) : c.notFound()
})

app.get('/agreement.html', c => c.html(agreement))
app.get('/kvoThirdSdkList.html', c => c.html(partners))
app.get('/scrm-h5/prod/businessPublicity.html', c => c.html(licences))
app.get('/cardagreement.html', c => c.html(cardAgreement))
app.get('/packagreement.html', c => c.html(packAgreement))
app.get('/uploadImage.html', c => c.html(uploadAgreement))
app.get('/cardrules.html', c => c.html(cardRules))
app.get('/kvoPrivate.html', c => c.html(privacy))
app.get('/webKvo/index/agreement.html', c => c.html(agreement))
app.get('/kvoPrivateNewProd.html', c => c.html(privacy))
app.get('/kvoPrivateNewTest.html', c => c.html(privacy))
// The site reads its route and token from the part of the address after `#`, which browsers don't
// send. So this one route serves both the home page and the list of goods.
app.get('/distribution-h5/prod/index.html', c => c.html(webPage('分享中心', referralSite)))
// Here too the input, `initData`, comes after the `#`. The page posts its result to the parent
// window with its own origin as the target, so the embedding page must have the same origin to
// receive it.
app.get('/kvo-login-h5/prod4/', c => c.html(webPage('登录', signInPage)))

// The chat shows the member data that it gets; inserted as text, never as HTML.
app.get('/chat/', c => c.html(webPage('在线客服', `<h1>在线客服</h1><p>您好，我是小鲜，请问有什么可以帮您？</p><dl></dl><script>
const query = new URLSearchParams(location.search), list = document.querySelector('dl')
let fields = {}
try { fields = JSON.parse(query.get('customerFields') ?? '{}') } catch {}
for (const [name, value] of Object.entries({ ...fields, 联系电话: query.get('tel') ?? '-' })) {
  list.append(Object.assign(document.createElement('dt'), { textContent: name }), Object.assign(document.createElement('dd'), { textContent: value }))
}
</script>`)))
