import type * as Vant from 'vant'

/** `<van-popup>` and its siblings: the build imports them where a template names them. */
type VantControls = { [Name in keyof typeof Vant & string as `Van${Name}`]: (typeof Vant)[Name] }

declare module 'vue' {
  interface GlobalComponents extends VantControls {
    CompAbnor: typeof import('./components/comp-abnor/comp-abnor.vue').default
    CrowdPopup: typeof import('./components/crowd-popup/crowd-popup.vue').default
  }
}
