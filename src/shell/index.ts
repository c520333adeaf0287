/**
 * The phone shell: everything that pages ask of the phone that they run on. Import it whole,
 * `import * as shell from '@/shell'`, so that `shell.open(…)` and `shell.toast(…)` say what they are.
 */
export { choosePicture, choosePictures, savePicture } from './album'
export { type AudioPlayer, createAudio } from './audio'
export { printCanvas, readPicture, redraw } from './canvas'
export * from './device'
export { block, modal, say, showMessage, shownByPage, toast, waiting } from './messages'
export { answers, download, request, upload } from './network'
export { type OrderInfo, type PaymentProvider, phone, type Position, type PushNotification } from './phone'
export { getLocation, locationServiceOn, openLocation, openLocationSettings } from './position'
export { agreePrivacy, askPrivacy, privacyAgreed, privacyAsked } from './privacy'
export { push } from './push'
export type { Query, QueryInput } from './route'
export { isCalm, letters, scrollTo, setTitle, stopPullDown } from './screen'
export { shareCard } from './share'
export { sheetOpen } from './sheets'
export { openSocket } from './socket'
export { back, open, type OpenPage, pages, readLink, relaunch, switchTab, watchPages } from './stack'
export * as storage from './storage'
