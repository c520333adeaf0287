import type { App } from 'vue'
import { defineAsyncComponent } from 'vue'

/** The components that pages place without importing them. */
export function installComponents(app: App): void {
  app.component('CompAbnor', defineAsyncComponent(() => import('./comp-abnor/comp-abnor.vue')))
  app.component('CrowdPopup', defineAsyncComponent(() => import('./crowd-popup/crowd-popup.vue')))
}
