import { TIMEOUT } from './network'

/** Events of a connection to the back end; `closed` comes once, also if it never opened. */
export interface SocketEvents {
  opened?: () => void
  message: (text: string) => void
  closed?: () => void
}

/** Opens a connection. Returns a function that closes it, after which no events come. */
type Connect = (url: string, events: SocketEvents) => () => void

const browser: Connect = (url, { opened, message, closed }) => {
  const socket = new WebSocket(url)
  const late = setTimeout(() => socket.close(), TIMEOUT)
  socket.onopen = () => {
    clearTimeout(late)
    opened?.()
  }
  socket.onmessage = ({ data }) => message(String(data))
  socket.onclose = () => closed?.()
  return () => {
    clearTimeout(late)
    socket.onopen = socket.onmessage = socket.onclose = null
    socket.close()
  }
}

let connect = browser

/** Makes connections elsewhere, for example to a back end in the same process. */
export function setSockets(replacement?: Connect): void {
  connect = replacement ?? browser
}

export const openSocket: Connect = (url, events) => {
  try {
    return connect(url, events)
  } catch (error) {
    // the browser throws for an address that it can't use
    console.warn(error)
    const told = setTimeout(() => events.closed?.())
    return () => clearTimeout(told)
  }
}
