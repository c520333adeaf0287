import type { App } from 'vue'
import { late, lateComponent } from '@/shell/late'
import { painted } from '@/shell/painted'

const abnor = () => import('./comp-abnor/comp-abnor.vue')

/** Components that pages can use without an import. */
export function installComponents(app: App): void {
  app.component('CompAbnor', lateComponent(abnor))
  app.component('CrowdPopup', lateComponent(() => import('./crowd-popup/crowd-popup.vue')))
  // nothing moves when a list turns out to be empty
  void painted.then(() => late(abnor))
}
