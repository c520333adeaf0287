import type { Phone, Position } from './phone'
import { version } from '../../package.json'
import { pickPictures, saveFile } from './files'
import { modal, toast } from './messages'

const cannot = (what: string): Promise<void> => toast(`浏览器中无法${what}，请使用手机App`, { duration: 3000 })

async function getPosition(): Promise<Position> {
  const { coords } = await new Promise<GeolocationPosition>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(resolve, reject, { maximumAge: 60000 }),
  )
  const { default: { GCJ02, transform, WGS84 } } = await import('gcoord')
  const [longitude, latitude] = transform([coords.longitude, coords.latitude], WGS84, GCJ02)
  return { latitude, longitude }
}

/**
 * The phone of a plain browser: the customer can look around, order, and pay from his balance. For anything that a browser
 * can't do it says so. It asks for consent and explains permissions as on Android.
 */
export const browserPhone: Phone = {
  platform: 'android',
  model: '浏览器',
  network: 'wifi',
  appVersion: version,
  versionCode: 0,

  // location is the only permission that the app asks a browser for; it asks for the others by itself
  permissions: { location: 'ask', phone: 'granted', camera: 'granted', album: 'granted', notification: 'denied' },
  // the browser asks when the position is read
  async askPermission(permission) { browserPhone.permissions[permission] = 'granted' },
  openSettings: async what => void await modal({ content: what === 'notification' ? '浏览器中收不到通知，请使用手机App' : '请在浏览器的设置中开启这项权限', showCancel: false }),

  locationService: true,
  getPosition,
  openMap: () => cannot('打开地图'),

  async requestPayment(provider) {
    void cannot({ wxpay: '使用微信支付', alipay: '使用支付宝' }[provider])
    throw new Error('no payment app in a browser')
  },

  setUpOneClick() {},
  // "failed" opens the web sign-in page instead
  getNumberToken: async () => ({ code: 'failed' }),
  signInWithApple: async () => void cannot('使用Apple登录'),
  signInWithWechat: async () => void cannot('使用微信登录'),

  async startPush() { throw new Error('no push client in a browser') },
  clearBadge() {},

  async shareCard() {
    void cannot('分享到微信')
    return false
  },
  openApp: async target => /^https?:/.test(target) ? void open(target, '_blank', 'noopener') : cannot('打开其他应用'),
  openMiniProgram: () => cannot('打开小程序'),

  choosePictures: pickPictures,
  savePicture: async (picture, name) => saveFile(picture, name),

  // to the page before the app, whose entries in the history are numbered from 0
  quit: () => history.go(-1 - history.state),
}
