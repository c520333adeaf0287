import { TIMEOUT } from './network'

/** What a connection to the back end says of itself. It closes once, whether it ever opened or not. */
export interface SocketEvents {
  opened?: () => void
  message: (text: string) => void
  closed?: () => void
}

/** Opens a connection and answers the way to end it, after which it says nothing more. */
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

/** Lets connections end elsewhere, in a back end of the same process for example. */
export function setSockets(replacement?: Connect): void {
  connect = replacement ?? browser
}

export const openSocket: Connect = (url, events) => {
  try {
    return connect(url, events)
  } catch (error) {
    // the browser makes none to such an address
    console.warn(error)
    const told = setTimeout(() => events.closed?.())
    return () => clearTimeout(told)
  }
}
