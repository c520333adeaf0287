/**
 * Build settings. Each reads the environment variable that it names; the defaults are for the sandbox, which serves
 * everything on the app's own port. `scripts/settings.ts` lists which settings a build for a real back end can leave out.
 * Variables must be read by their full name: using `env` as a whole would copy all variables of the building machine
 * into the app.
 */
const origin = () => location.origin

/** Address of the back end, without a path. The app's own is best: from another host each request takes two round trips. */
export const JAVA_HTTP_REQUEST_URL = () => import.meta.env.VITE_API_HOST || origin()
/** Address of the web socket; the sign-in token is appended to it. */
export const JAVA_WS_REQUEST_URL = () => import.meta.env.VITE_WS_ADDRESS || `${origin().replace(/^http/, 'ws')}/corvel/ws?`
/** Host of the front end's web pages, the only one that may hand over a sign-in. */
export const FRONT_END_HOST = () => import.meta.env.VITE_FRONT_END_HOST || origin()
/** Host of the front end's static files, such as fonts and music. Fonts need `access-control-allow-origin` there. */
export const STATIC_HOST = () => import.meta.env.VITE_STATIC_HOST || origin()
/** Base address of the older back end, with its path: https://pages.example/webKvo. */
export const LEGACY_BASE_URL = () => import.meta.env.VITE_LEGACY_BASE_URL || `${origin()}/webKvo`

/** Whether an address belongs to the chain, by these settings; not the chat's, on whose host others have chats of their own. */
export const isOurs = (address: string) =>
  [origin, JAVA_HTTP_REQUEST_URL, FRONT_END_HOST, STATIC_HOST, LEGACY_BASE_URL].some(
    ours => new URL(ours()).origin === new URL(address, origin()).origin,
  )

export const LOGIN_HTML_URL = () => `${FRONT_END_HOST()}/kvo-login-h5/prod4/#/`
export const PRIVATE_HTML_URL = () => `${FRONT_END_HOST()}/kvoPrivateNewProd.html`
export const USER_AGREEMENT_URL = () => `${FRONT_END_HOST()}/agreement.html`
/** Shown if the text of the privacy policy can't be loaded. */
export const FORMER_PRIVACY_URL = () => `${FRONT_END_HOST()}/kvoPrivate.html`
export const UPLOAD_AGREEMENT_URL = () => `${FRONT_END_HOST()}/uploadImage.html`
/** The list of partners who get data about members. */
export const PARTNERS_URL = () => `${FRONT_END_HOST()}/kvoThirdSdkList.html`
export const BUSINESS_LICENCES_URL = () => `${FRONT_END_HOST()}/scrm-h5/prod/businessPublicity.html`
export const PACK_AGREEMENT_URL = () => `${FRONT_END_HOST()}/packagreement.html`
export const CARD_AGREEMENT_URL = () => `${FRONT_END_HOST()}/cardagreement.html`
export const CARD_RULES_URL = () => `${FRONT_END_HOST()}/cardrules.html`
/** The picture that explains gift cards. */
export const GIFT_CARD_PICTURE = () => import.meta.env.VITE_GIFT_CARD_PICTURE || `${origin()}/pictures/strip-giftcard.svg`
export const MEMBER_AGREEMENT_URL = () => `${LEGACY_BASE_URL()}/index/agreement.html`
/** The web site where distributors see their earnings. */
export const REFERRAL_SITE = () => `${FRONT_END_HOST()}/distribution-h5/prod/index.html`
export const DISTRIBUTION_LINK = () => `${REFERRAL_SITE()}#/personManageData`
export const CLOUD_STORE_LINK = () => `${REFERRAL_SITE()}#/shopManageData`

/** Background music: of the yearly bill, and of the time capsules. */
export const YEAR_MUSIC = () => import.meta.env.VITE_YEAR_MUSIC || `${STATIC_HOST()}/music/year.wav`
export const SCHOOL_MUSIC = () => import.meta.env.VITE_SCHOOL_MUSIC || `${STATIC_HOST()}/music/school.wav`

/** Signature of requests: AES key and initialisation vector, 16 characters each. */
export const ENCRYPT_KEY = () => import.meta.env.VITE_ENCRYPT_KEY || 'sandbox-key-0001'
export const ENCRYPT_IV = () => import.meta.env.VITE_ENCRYPT_IV || 'sandbox-iv-00001'

/** Keys for the one-click sign-in, by system. */
export const ONE_CLICK_AUTH = {
  ios: () => import.meta.env.VITE_ONE_CLICK_IOS || 'sandbox-ios',
  android: () => import.meta.env.VITE_ONE_CLICK_ANDROID || 'sandbox-android',
}

/** The captcha service: the script of its widget, and the ids of the app's two checks. */
export const CAPTCHA_SCRIPT = () => import.meta.env.VITE_CAPTCHA_SCRIPT || `${origin()}/captcha/widget.js`
export const CAPTCHA_CHECKS = {
  seamless: () => import.meta.env.VITE_CAPTCHA_SEAMLESS || 'sandbox-seamless',
  puzzle: () => import.meta.env.VITE_CAPTCHA_PUZZLE || 'sandbox-puzzle',
}

/** The test number of the app stores, which needs no picture captcha. */
export const REVIEW_NUMBER = () => import.meta.env.VITE_REVIEW_NUMBER || '13800000000'

/** The company that issues the stored-value cards. */
export const COMPANY = () => import.meta.env.VITE_COMPANY || 'BrenvoLarkmoor餐饮管理有限公司'
/** The mini-program for people who want to open a store of the chain. */
export const FRANCHISE_APP_ID = () => import.meta.env.VITE_FRANCHISE_APP_ID || 'sandbox-franchise'

/** The customer service: hotline, and web chat with a channel for each place in the app. */
export const SERVICE_HOTLINE = () => import.meta.env.VITE_SERVICE_HOTLINE || '4000000000'
/** The hotline as it is read: 400-000-0000. */
export const SERVICE_HOTLINE_TEXT = () => SERVICE_HOTLINE().replace(/^(\d{3})(\d{3})(\d{4})$/, '$1-$2-$3')
export const CHAT_ADDRESS = () => import.meta.env.VITE_CHAT_ADDRESS || `${origin()}/chat/`
export const CHAT_CHANNELS = {
  service: () => import.meta.env.VITE_CHAT_SERVICE || '00000000-0000-4000-8000-000000000001',
  launcher: () => import.meta.env.VITE_CHAT_LAUNCHER || '00000000-0000-4000-8000-000000000002',
  order: () => import.meta.env.VITE_CHAT_ORDER || '00000000-0000-4000-8000-000000000003',
  mall: () => import.meta.env.VITE_CHAT_MALL || '00000000-0000-4000-8000-000000000004',
  mallOrder: () => import.meta.env.VITE_CHAT_MALL_ORDER || '00000000-0000-4000-8000-000000000005',
  link: () => import.meta.env.VITE_CHAT_LINK || '00000000-0000-4000-8000-000000000006',
}

/** Map tiles in GCJ-02, with {x}, {y} and {z}. */
export const MAP_TILES = () => import.meta.env.VITE_MAP_TILES || `${origin()}/tiles/{z}/{x}/{y}.svg`

/** Name of the store shown on the map if none is near the customer. */
export const FALLBACK_STORE = () => import.meta.env.VITE_FALLBACK_STORE || 'Brenvo鲜奶吧(曙光路店)'

/** The headers of all requests; filled in by the request client. */
export const HEADER: Record<string, string> = { 'content-type': 'application/json' }
