import { createApp } from 'vue'
import { enter, followPhone, start } from './app'
import { installComponents } from './components'
import { watchBrowseTasks } from './features/task/residenceTime'
import { askPrivacy, privacyAsked } from './shell'
import { readAddress, watchAddress } from './shell/address'
import { lateComponent } from './shell/late'
import { overLine, setNetwork } from './shell/network'
import { addNumberFaces } from './shell/numberFaces'
import { painted } from './shell/painted'
import { takePhone } from './shell/phone'
import Phone from './shell/Phone.vue'
import { replaceMissingPictures } from './shell/pictures'
import { simulatePhone } from './simulated/phone'
import './styles/base.css'

// requests wait until the first page is on the screen, so that their answers don't delay it
setNetwork(async (...request) => {
  await painted
  return overLine(...request)
})

/** a build for a real back end doesn't contain the simulated phone */
const simulates = import.meta.env.DEV || !import.meta.env.VITE_API_HOST

/**
 * Starts the app. On Android the first start waits for an answer to the privacy policy; without consent the app only
 * lets the customer look around.
 */
async function startApp() {
  takePhone(window.phone ?? (simulates ? simulatePhone() : (await import('./shell/browserPhone')).browserPhone))
  replaceMissingPictures()
  const app = createApp(
    Phone,
    simulates && !window.phone ? { around: lateComponent(() => painted.then(() => import('./simulated/Surroundings.vue'))) } : undefined,
  )
  installComponents(app)
  app.mount('#app')
  void painted.then(addNumberFaces)

  const { route, query, reloaded } = readAddress()
  const launchScreen = document.getElementById('launch')
  if (!privacyAsked()) {
    launchScreen?.remove()
    await askPrivacy()
  }
  watchBrowseTasks()
  await start(route, query, reloaded).finally(() => launchScreen?.remove())
  await painted
  followPhone()
  watchAddress(enter)
}
void startApp()
