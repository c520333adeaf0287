import type { DetachedWindowAPI } from 'happy-dom'
import { vi } from 'vitest'

// Frames stay empty in a test: the pages that they show belong to others.
(window as unknown as { happyDOM: DetachedWindowAPI }).happyDOM.settings.enableIframePageLoading = true
HTMLIFrameElement.prototype.setAttribute = () => {}

// Nothing leaves the test: what a back end of its own doesn't answer gets no answer.
const fetchLocal = window.fetch
window.fetch = (address, init) => /^(?:data|blob):/.test(String(address)) ? fetchLocal(address, init) : new Promise(() => {})

// One window serves many files, each of which begins with nothing of the last one.
vi.resetModules()
localStorage.clear()
sessionStorage.clear()
document.body.replaceChildren()

const [{ takePhone }, { simulatePhone }] = await Promise.all([import('@/shell/phone'), import('@/simulated/phone')])
takePhone(simulatePhone())
