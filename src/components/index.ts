import type { App } from 'vue'
import { lateComponent } from '@/shell/late'
import CompAbnor from './comp-abnor/comp-abnor.vue'

/** Components that pages can use without an import. */
export function installComponents(app: App): void {
  app.component('CompAbnor', CompAbnor)
  app.component('CrowdPopup', lateComponent(() => import('./crowd-popup/crowd-popup.vue')))
}
