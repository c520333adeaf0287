import type { DetachedWindowAPI } from 'happy-dom'

// Frames stay empty in a test: the pages that they show belong to others.
(window as unknown as { happyDOM: DetachedWindowAPI }).happyDOM.settings.enableIframePageLoading = true
HTMLIFrameElement.prototype.setAttribute = () => {}
