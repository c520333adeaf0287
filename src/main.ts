import { createApp } from 'vue'
import { followPhone, launch, show } from './app'
import { installComponents } from './components'
import { watchBrowseTasks } from './mixins/residenceTime'
import { HOME } from './pageTable'
import { askPrivacy, phone, privacyAgreed } from './shell'
import { readAddress, watchAddress } from './shell/address'
import { setNetwork } from './shell/network'
import { addNumberFaces } from './shell/numberFaces'
import Phone from './shell/Phone.vue'
import { replaceMissingPictures } from './shell/pictures'
import { relaunch } from './shell/stack'
import './styles/base.css'

// the first page is painted before its answers keep the phone busy; a page out of sight is never painted
const painted = new Promise(resolve => {
  requestAnimationFrame(() => setTimeout(resolve))
  setTimeout(resolve, 300)
})
setNetwork(async (url, init) => {
  await painted
  return fetch(url, init)
})

replaceMissingPictures()
const app = createApp(Phone)
installComponents(app)
app.mount('#app')
addNumberFaces()

/**
 * The first start on Android waits for an answer to the privacy policy; without consent the app runs
 * for browsing only.
 */
async function start() {
  const { route, query } = readAddress()
  const launchScreen = document.getElementById('launch')
  if (!privacyAgreed() && !phone.privacyAsked) {
    launchScreen?.remove()
    await askPrivacy()
  }
  launch()
  show(query)
  watchBrowseTasks()
  await relaunch(route, query).catch(() => relaunch(HOME))
  launchScreen?.remove()
  followPhone()
  watchAddress()
}
void start()
