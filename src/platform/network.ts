import { setClock } from './clock'

export interface HttpReply {
  statusCode: number
  text: string
}

/**
 * No connection, a timeout, or an HTTP status that means failure. `request.ts` also throws it for an unreadable reply,
 * an ended session and a cancelled upload.
 */
export class TransportError extends Error {
  /** the action can be sent twice without harm */
  isHarmless = false

  constructor(
    readonly errMsg: string,
    readonly statusCode = 0
  ) {
    super(errMsg)
    this.name = 'TransportError'
  }

  /** True if the request was sent and its result is unknown. */
  get mayHaveArrived(): boolean {
    return this.errMsg !== offline && !(this.statusCode >= 400 && this.statusCode < 500)
  }
}

/** The phone had no network: the request was not sent. */
export const offline = 'request:fail offline'
export const timedOut = 'request:fail timeout'

export const defaultTimeout = 60000
/** Long enough for a video on a slow network. */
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

export function download(url: string, timeout = fileTimeout): Promise<Blob> {
  return send(url, { timeout }, reply => reply.blob())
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
    // Only replies to POST requests have the current time: files may come from a cache.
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
