import type { DetachedWindowAPI } from 'happy-dom'
import { vi } from 'vitest'

// Frames stay empty in tests.
(window as unknown as { happyDOM: DetachedWindowAPI }).happyDOM.settings.enableIframePageLoading = true
HTMLIFrameElement.prototype.setAttribute = () => {}

// Requests that no sandbox answers get no answer, so that nothing leaves the test.
const fetchLocal = window.fetch
window.fetch = (address, init) => /^(?:data|blob):/.test(String(address)) ? fetchLocal(address, init) : new Promise(() => {})

// The test files share a window, so all that the last one has left is removed.
vi.resetModules()
localStorage.clear()
sessionStorage.clear()
document.body.replaceChildren()

const [{ takePhone }, { simulatePhone }] = await Promise.all([import('@/shell/phone'), import('@/simulated/phone')])
takePhone(simulatePhone())
