import { lateComponent } from '@/shell/late'

// loaded late, since many pages have none of these; a page that mostly has them fetches them before it draws its modules
export const DiyAnchorPoint = lateComponent(() => import('./DiyAnchorPoint.vue'))
export const DiyGoodsList = lateComponent(() => import('./DiyGoodsList.vue'))
export const DiyReceiveCoupon = lateComponent(() => import('./DiyReceiveCoupon.vue'))
export const DiyTaskList = lateComponent(() => import('./DiyTaskList.vue'))
