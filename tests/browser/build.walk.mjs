/*
 * Builds the app into a temporary folder and tests both the bundle's text and the running result
 * in a browser. Loading this module puts the folder into `served` before any hook runs, so the
 * server that `customer.mjs` starts previews it while it is still empty. The hook here then builds
 * twice: a first run with poor settings yields `complaint`, whose names `settings` turns into
 * values for the second run, which fills the folder. The tests share `complaint` and `files`, and
 * none of them builds again.
 */
import assert from 'node:assert/strict'
import { spawnSync } from 'node:child_process'
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import process from 'node:process'
import { afterAll, beforeAll, it } from 'vitest'
import { ask, served, walk } from './customer.mjs'

const MEMBER = '13800000001'
const MENU = 'packageOrder/pages/goodsList/goodsList?shopSn=310038883'
const folder = mkdtempSync(path.join(tmpdir(), 'build-'))
served.folder = folder
let files, complaint

/**
 * Runs Vite in a process of its own and hands back its status and messages instead of throwing.
 * The test runner's VITEST and NODE_ENV are taken out, since the child would inherit them and Vite
 * keeps a NODE_ENV that is already set.
 */
function build(settings) {
  const { VITEST, NODE_ENV, ...env } = process.env
  return spawnSync(process.execPath, ['node_modules/vite/bin/vite.js', 'build', '--outDir', folder, '--logLevel', 'error'], {
    env: { ...env, ...settings },
    encoding: 'utf8',
  })
}

/** All settings that the build asks for. The back end gets a host of its own, but not the fonts, which this server's policy would refuse. */
function settings() {
  const host = served.address.replace('127.0.0.1', 'localhost')
  // The names come from the first build's complaint, so this can't be called before that has run.
  // Only the part before "misspelt" counts, which keeps VITE_ENCRYPT_KEI out.
  const names = complaint.split('misspelt')[0].match(/VITE_\w+/g)
  const values = {
    VITE_STATIC_HOST: served.address,
    VITE_WS_ADDRESS: `${host.replace('http', 'ws')}/corvel/ws?`,
    VITE_MAP_TILES: `${host}/tiles/{z}/{x}/{y}.svg`,
    VITE_COMPANY: 'Dairy of the setting',
  }
  // A name without a value above gets one by its kind: VITE_API_HOST contains HOST and gets the
  // host, VITE_ENCRYPT_KEY fits no pattern and gets the 16 characters.
  return Object.fromEntries(names.map(name => [name, values[name] ?? (/HOST|SCRIPT|ADDRESS|URL/.test(name) ? host : '0123456789abcdef')]))
}

beforeAll(() => {
  complaint = build({
    VITE_API_HOST: '',
    VITE_FRONT_END_HOST: 'https://pages.example/',
    VITE_CHAT_ADDRESS: 'chat.example',
    VITE_ENCRYPT_KEI: '0123456789abcdef',
    VITE_ENCRYPT_IV: '0123456789abcdef',
  }).stderr
  // VITE_ENCRYPT_IV was right the first time, so the complaint doesn't name it and it has to be
  // added here. The last setting is one that the build never asked for, and a test below looks for
  // it in the output.
  const { status, stderr } = build({ ...settings(), VITE_ENCRYPT_IV: '0123456789abcdef', VITE_OF_THE_MACHINE: 'nobody else\'s business' })
  assert.equal(status, 0, stderr)
  files = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter(file => file.isFile())
    .map(({ parentPath, name }) => readFileSync(path.join(parentPath, name), 'utf8'))
}, 300000)

afterAll(() => rmSync(folder, { recursive: true }))

it('asks in one go for all that it isn\'t told of a real back end, or told wrong', () => {
  const [missing, strange] = complaint.split('misspelt')
  // The line break right after the name means that nothing else follows on its line. An empty
  // setting, as VITE_API_HOST was, is listed like an absent one.
  for (const name of ['VITE_API_HOST', 'VITE_ENCRYPT_KEY', 'VITE_MAP_TILES']) assert.match(missing, new RegExp(`${name}\n`))
  assert.doesNotMatch(missing, /VITE_ENCRYPT_IV|VITE_YEAR_MUSIC/)
  // A dot doesn't match a line break, so the advice must stand on the same line as the name.
  assert.match(missing, /VITE_FRONT_END_HOST .*without a path or a slash\n/)
  assert.match(missing, /VITE_CHAT_ADDRESS .*https:\/\/\n/)
  assert.match(strange, /VITE_ENCRYPT_KEI\n/)
})

it('takes the settings along, and nothing else of the machine that builds', () => {
  assert.ok(files.some(file => file.includes('Dairy of the setting')))
  assert.ok(!files.some(file => /VITE_OF_THE_MACHINE|nobody else's business/.test(file)))
})

it('names the commit that it was built from', () => {
  const commit = spawnSync('git', ['rev-parse', '--short', 'HEAD'], { encoding: 'utf8' }).stdout.trim()
  // The quotes make sure that the hash is a whole string and not a part of a longer one. Both
  // kinds count, because minifiers may write strings with backticks.
  assert.ok(files.some(file => file.includes(`"${commit}"`) || file.includes(`\`${commit}\``)), commit)
})

it('has nothing of the phone and the back end that stand in for real ones', () => {
  // "sandbox" alone is also an attribute of frames
  const left = files.flatMap(file => file.match(/\/sandbox\/|sandbox-|模拟手机|simNumber|确认付款/g) ?? [])
  // Comparing lists rather than a count makes a failure show the words that were found.
  assert.deepEqual(left, [])
})

it('brings the licence of whatever is bundled', () => {
  const licences = readFileSync(path.join(folder, 'licences.md'), 'utf8')
  // The heading is matched up to the dash, so a package whose name merely begins with "vant"
  // wouldn't do.
  for (const name of ['@vue/runtime-dom', 'vant', 'leaflet', 'dompurify']) assert.ok(licences.includes(`\n## ${name} - `), name)
})

/** Orders a glass of milk and pays with Alipay. */
async function buyMilk(customer) {
  // The button's label changes from 添加 to 增加 once one glass is in the cart, which proves that the
  // tap counted.
  await customer.insists(/^添加今日鲜牛奶/, /^增加今日鲜牛奶/)
  await customer.insists('去结算', '应付')
  await customer.taps(/^支付宝/)
  await customer.taps('立即下单')
}

const newestOrder = async () => (await ask(MEMBER, '/corvel/mallOrder/queryInfo', { pageNum: 1, pageSize: 1, orderType: 0 })).list[0]

it('runs on a phone of its own, which takes the payment', () => walk(MENU, async customer => {
  await buyMilk(customer)
  await customer.sees('支付成功')
  await customer.sees('等待门店接单')
  assert.equal((await newestOrder()).orderStatus, 1)
  await customer.taps(/^复制$/)
  await customer.sees('内容已复制')
}, {
  as: MEMBER,
  // Playwright runs this function inside the page before the app's own scripts, so it can't use
  // variables of this module.
  shell: () => {
    // as Android's web views do
    navigator.clipboard.writeText = async () => { throw new Error('refused') }
    window.phone = {
      platform: 'ios',
      model: 'iPhone 13',
      appVersion: '3.7.4',
      versionCode: 1,
      locationService: false,
      permissions: {},
      setUpOneClick() {},
      startPush: async () => 'this phone',
      // as a payment service does, this reports the payment to the back end
      requestPayment: async (app, order) => {
        // The error would reach the app if it passed on another way to pay than the one tapped.
        if (app !== 'alipay') throw new Error(app)
        await fetch('/sandbox/payment', {
          method: 'POST',
          headers: { 'content-type': 'application/json' },
          body: JSON.stringify({ payment: order, end: 'paid' }),
        })
      },
    }
  },
}))

// Without `shell` the window gets no phone object. The order is still made, but its status stays
// 0, where the paid one above has 1.
it('says in a plain browser that this can\'t pay, and keeps the order', () => walk(MENU, async customer => {
  await buyMilk(customer)
  await customer.sees('浏览器中无法使用支付宝')
  await customer.sees('支付失败')
  await customer.sees('立即付款')
  assert.equal((await newestOrder()).orderStatus, 0)
}, { as: MEMBER }))
