import type { App } from 'vue'
import { defineAsyncComponent } from 'vue'
import { late } from '@/shell/painted'

/** The components that pages place without importing them. */
export function installComponents(app: App): void {
  app.component('CompAbnor', defineAsyncComponent(() => late(() => import('./comp-abnor/comp-abnor.vue'))))
  app.component('CrowdPopup', defineAsyncComponent(() => late(() => import('./crowd-popup/crowd-popup.vue'))))
}
