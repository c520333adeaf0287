/**
 * The distributors' site. Its routes contain the member's token. Pages of the app open by
 * `parent.postMessage({ open: { route, query } })`.
 */
export const referralSite = `<style>
body{background:#f6f3ee}main>*{margin:0 0 16px}.sum{padding:24px 20px;color:#2c2420;background:linear-gradient(120deg,#ffe08a,#ffd24a);border-radius:16px}
.sum p{margin:0;color:#574d46;font-size:14px}.sum b{display:block;font-size:36px;line-height:1.3}.sum button{width:120px;height:40px;margin:12px 0 0;color:#fff;background:#2c2420}
nav{display:flex;gap:12px}nav button{height:72px;margin:0;background:#fff;border-radius:16px}section{padding:16px;background:#fff;border-radius:16px}h2{margin:0 0 8px;font-size:17px}
li{display:flex;gap:12px;align-items:center;padding:10px 0;list-style:none}ul{margin:0;padding:0}li img{width:56px;height:56px;border-radius:10px}li span{flex:1;min-width:0}li small{display:block;color:#776d66}li button{width:72px;height:36px;margin:0;font-size:14px}
</style><main></main>
<script>
const [route, query] = location.hash.slice(2).split('?')
const token = new URLSearchParams(query).get('token') ?? ''
const main = document.querySelector('main')
const yuan = fen => (fen / 100).toFixed(2)
const open = (route, query) => parent.postMessage({ open: { route: 'packageDist/pages/' + route, query } }, location.origin)
const add = (to, name, textContent = '', more = {}) => to.appendChild(Object.assign(document.createElement(name), { textContent, ...more }))
const button = (to, text, ...way) => add(to, 'button', text, { onclick: () => open(...way) })

function goodsList({ goods }) {
  const list = add(main, 'section')
  add(list, 'h2', '分享商品')
  const rows = add(list, 'ul')
  for (const { itemId, itemName, itemImage, itemPriceMin } of goods) {
    const row = add(rows, 'li')
    add(row, 'img', '', { src: itemImage, alt: '' })
    add(add(row, 'span', itemName), 'small', '¥' + yuan(itemPriceMin) + '起')
    button(row, '分享', 'share/index', { itemId })
  }
}

function home({ settledAmount, entries }) {
  const sum = add(main, 'div', '', { className: 'sum' })
  add(sum, 'p', '可提现收益（元）')
  add(sum, 'b', yuan(settledAmount))
  button(sum, '提现', 'withdraw/withdraw', { token, settledAmount })
  const ways = add(main, 'nav')
  button(ways, '邀请客户', 'invite/index', { type: 1 })
  button(ways, '推广云店', 'invite/index', { type: 2 })
  button(ways, '分享商品', 'h5/index', { pathH5: 'goodsList', token })
  const list = add(main, 'section')
  add(list, 'h2', '收益明细')
  const rows = add(list, 'ul')
  if (!entries.length) add(rows, 'li', '还没有收益，邀请客户下单就会有')
  for (const { kind, time, amount } of entries) {
    const row = add(rows, 'li')
    add(add(row, 'span', kind === 'withdrawal' ? '提现' : '客户下单'), 'small', time)
    add(row, 'strong', (amount > 0 ? '+' : '') + yuan(amount))
  }
}

fetch('/corvel/api/dist/user/overview', { headers: { token } }).then(answer => answer.json()).then(({ code, data, message }) => {
  if (Number(code) !== 200) add(main, 'p', message)
  else (route === 'goodsList' ? goodsList : home)(data)
}).catch(() => add(main, 'p', '网络不给力，请稍后重试'))
</script>`
