import { createApp } from 'vue'
import { enter, followPhone, start } from './app'
import { installComponents } from './components'
import { watchBrowseTasks } from './features/task/residenceTime'
import { askPrivacy, privacyAsked } from './shell'
import { readAddress, watchAddress } from './shell/address'
import { setNetwork } from './shell/network'
import { addNumberFaces } from './shell/numberFaces'
import { painted } from './shell/painted'
import { takePhone } from './shell/phone'
import Phone from './shell/Phone.vue'
import { replaceMissingPictures } from './shell/pictures'
import { simulatePhone } from './simulated/phone'
import Surroundings from './simulated/Surroundings.vue'
import './styles/base.css'

// the first page is painted before its answers keep the phone busy
setNetwork(async (url, init) => {
  await painted
  return fetch(url, init)
})

/** A build for a real back end has nothing of the phone that talks to the sandbox. */
const simulates = import.meta.env.DEV || !import.meta.env.VITE_API_HOST

/**
 * The first start on Android waits for an answer to the privacy policy; without consent the app runs
 * for browsing only.
 */
async function startApp() {
  takePhone(window.phone ?? (simulates ? simulatePhone() : (await import('./shell/browserPhone')).browserPhone))
  replaceMissingPictures()
  const app = createApp(Phone, simulates && !window.phone ? { around: Surroundings } : undefined)
  installComponents(app)
  app.mount('#app')
  void painted.then(addNumberFaces)

  const { route, query } = readAddress()
  const launchScreen = document.getElementById('launch')
  if (!privacyAsked()) {
    launchScreen?.remove()
    await askPrivacy()
  }
  watchBrowseTasks()
  await start(route, query).finally(() => launchScreen?.remove())
  await painted
  followPhone()
  watchAddress(enter)
}
void startApp()
