/** A WebSocket. After `close` nothing of it reaches the app any more. */
export interface Socket {
  /** Lost without notice while the socket is not open. */
  send: (text: string) => void
  close: () => void
}

interface SocketHandlers {
  open: () => void
  message: (text: string) => void
  /** It ended by itself, or never came up. */
  close: () => void
}

const connectTimeout = 60000

export function openSocket(url: string, protocol: string, handlers: SocketHandlers): Socket {
  const socket = new WebSocket(url, protocol)
  const listening = new AbortController()
  const { signal } = listening
  socket.addEventListener('open', handlers.open, { signal })
  socket.addEventListener('message', ({ data }) => handlers.message(String(data)), { signal })
  socket.addEventListener('close', handlers.close, { signal })
  setTimeout(() => {
    if (socket.readyState === WebSocket.CONNECTING) socket.close()
  }, connectTimeout)
  return {
    send(text) {
      if (socket.readyState === WebSocket.OPEN) socket.send(text)
    },
    close() {
      listening.abort()
      socket.close()
    }
  }
}
