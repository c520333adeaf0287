import { createApp } from 'vue'
import { followPhone, launch, show } from './app'
import { installComponents } from './components'
import { watchBrowseTasks } from './mixins/residenceTime'
import { askPrivacy, phone, privacyAgreed } from './shell'
import { readAddress, watchAddress } from './shell/address'
import Phone from './shell/Phone.vue'
import { relaunch } from './shell/stack'
import './styles/base.css'

const app = createApp(Phone)
installComponents(app)
app.mount('#app')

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
  followPhone()
  watchAddress()
  await relaunch(route, query).finally(() => launchScreen?.remove())
}
void start()
