export interface Socket {
  /** Does nothing if the socket is not open. */
  send: (text: string) => void
  /** No handler is called afterwards. */
  close: () => void
}

interface SocketHandlers {
  open: () => void
  message: (text: string) => void
  /** The connection has ended or could not be opened. */
  close: () => void
}

const connectTimeout = 60000

export function openSocket(url: string, protocol: string, handlers: SocketHandlers): Socket {
  const socket = new WebSocket(url, protocol)
  socket.onopen = handlers.open
  socket.onmessage = ({ data }) => handlers.message(String(data))
  socket.onclose = handlers.close
  setTimeout(() => {
    if (socket.readyState === WebSocket.CONNECTING) socket.close()
  }, connectTimeout)
  return {
    send(text) {
      if (socket.readyState === WebSocket.OPEN) socket.send(text)
    },
    close() {
      socket.onopen = socket.onmessage = socket.onclose = null
      socket.close()
    }
  }
}
