import type { Phone, Position } from './phone'
import { version } from '../../package.json'
import { pickPictures, saveFile } from './files'
import { toGcj02 } from './gcj02'
import { modal, toast } from './messages'

const cannot = (what: string): Promise<void> => toast(`浏览器中无法${what}，请使用手机App`, { duration: 3000 })

/** ms */
const PATIENCE = 15000

async function getPosition(): Promise<Position> {
  const { coords } = await new Promise<GeolocationPosition>((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, { timeout: PATIENCE, maximumAge: 60000 }))
  return toGcj02(coords)
}

/**
 * Whoever opens the app in a plain browser looks around, orders, and pays with what he has in his account. What a browser
 * can't do it says, and nothing comes of it. It asks for consent and explains its questions itself, as on Android.
 */
export const browserPhone: Phone = {
  platform: 'android',
  brand: '',
  model: '浏览器',
  network: 'wifi',
  appVersion: version,
  versionCode: 0,

  // it asks for the others by itself, where it has to
  permissions: { location: 'ask', phone: 'granted', camera: 'granted', album: 'granted', notification: 'denied' },
  async askPermission(permission) {
    // it remembers a refusal, until its owner changes his mind in its settings
    if (await getPosition().then(() => true, ({ code }) => code !== GeolocationPositionError.PERMISSION_DENIED)) browserPhone.permissions[permission] = 'granted'
  },
  openSettings: async what => void await modal({ content: what === 'notification' ? '浏览器中收不到通知，请使用手机App' : '请在浏览器的设置中开启', showCancel: false }),

  locationService: true,
  getPosition,
  openMap: () => cannot('打开地图'),

  async requestPayment(provider) {
    void cannot({ wxpay: '使用微信支付', alipay: '使用支付宝' }[provider])
    throw new Error('no payment app in a browser')
  },

  setUpOneClick() {},
  // the front end's sign-in page takes its place
  getNumberToken: async () => ({ code: 'failed' }),
  signInWithApple: async () => void cannot('使用Apple登录'),
  signInWithWechat: async () => void cannot('使用微信登录'),

  async startPush() { throw new Error('no push client in a browser') },
  setBadge() {},

  async shareCard() {
    void cannot('分享到微信')
    return false
  },
  openApp: async target => /^https?:/.test(target) ? void open(target, '_blank', 'noopener') : cannot('打开其他应用'),
  openMiniProgram: () => cannot('打开小程序'),

  choosePictures: pickPictures,
  savePicture: async (picture, name) => saveFile(picture, name),

  // to where he was before
  quit: () => history.go(-2),
}
