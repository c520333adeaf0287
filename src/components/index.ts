import type { App } from 'vue'
import { lateComponent } from '@/shell/late'

/** The components that pages place without importing them. */
export function installComponents(app: App): void {
  app.component('CompAbnor', lateComponent(() => import('./comp-abnor/comp-abnor.vue')))
  app.component('CrowdPopup', lateComponent(() => import('./crowd-popup/crowd-popup.vue')))
}
