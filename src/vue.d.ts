import type * as Vant from 'vant'

/** Types for `<van-popup>` and the like, which the build imports where a template uses them. */
type VantControls = { [Name in keyof typeof Vant & string as `Van${Name}`]: (typeof Vant)[Name] }

declare module 'vue' {
  interface GlobalComponents extends VantControls {
    CompAbnor: typeof import('./components/comp-abnor/comp-abnor.vue').default
    CrowdPopup: typeof import('./components/crowd-popup/crowd-popup.vue').default
  }
}
