import { setClock } from './clock'

/** Requests to the outside, with the time-outs of a phone. */
export interface HttpReply {
  statusCode: number
  text: string
}

/** No connection, a time-out, or an HTTP status that says failure. */
export class TransportError extends Error {
  /** nothing would have changed if it had arrived */
  isHarmless = false

  constructor(
    readonly errMsg: string,
    readonly statusCode = 0
  ) {
    super(errMsg)
    this.name = 'TransportError'
  }

  /** The request had gone out, and nobody knows what came of it. */
  get mayHaveArrived(): boolean {
    return this.errMsg !== offline && !(this.statusCode >= 400 && this.statusCode < 500)
  }
}

/** Nothing has gone out. */
export const offline = 'request:fail offline'
export const timedOut = 'request:fail timeout'

export const defaultTimeout = 60000
/** A video takes its time on a village network. */
export const fileTimeout = 300000

export interface HttpRequest {
  method?: 'GET' | 'HEAD' | 'POST'
  headers?: Record<string, string>
  body?: BodyInit
  timeout?: number
  cache?: RequestCache
}

export async function request(url: string, options?: HttpRequest): Promise<HttpReply> {
  return send(url, options, async reply => ({ statusCode: reply.status, text: await reply.text() }))
}

/** A file at an address. */
export function download(url: string): Promise<Blob> {
  return send(url, { timeout: fileTimeout }, reply => reply.blob())
}

async function send<T>(
  url: string,
  { timeout = defaultTimeout, ...options }: HttpRequest = {},
  read: (reply: Response) => Promise<T>
): Promise<T> {
  const isOnline = navigator.onLine
  const ending = new AbortController()
  const timer = setTimeout(() => ending.abort(), timeout)
  let reply: Response
  let content: T
  try {
    reply = await fetch(url, { ...options, signal: ending.signal })
    // A file may come from a store on the way, which kept the time with it.
    if (options.method === 'POST') setClock(reply.headers.get('date'))
    content = await read(reply)
  } catch {
    if (!isOnline) throw new TransportError(offline)
    throw new TransportError(ending.signal.aborted ? timedOut : 'request:fail')
  } finally {
    clearTimeout(timer)
  }
  if (!reply.ok) throw new TransportError(`request:fail ${reply.status}`, reply.status)
  return content
}

/** True if the browser reports a mobile network. Some browsers, such as those of iPhones, never name the network. */
export function isOnMobileData(): boolean {
  const { connection } = navigator as Navigator & { connection?: { type?: string } }
  return connection?.type === 'cellular'
}
