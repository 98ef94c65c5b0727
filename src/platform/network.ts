/** Requests to the outside, with the time-outs of a phone. */
export interface HttpReply {
  statusCode: number
  text: string
}

/** No connection, a time-out, or an HTTP status that says failure. */
export class TransportError extends Error {
  constructor(readonly errMsg: string, readonly statusCode = 0) {
    super(errMsg)
    this.name = 'TransportError'
  }
}

const defaultTimeout = 60000
/** A video takes its time on a village network. */
const fileTimeout = 300000

interface HttpRequest {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: BodyInit
  timeout?: number
}

export async function request(url: string, options?: HttpRequest): Promise<HttpReply> {
  return send(url, options, async reply => ({ statusCode: reply.status, text: await reply.text() }))
}

/** A file at an address. */
export function download(url: string): Promise<Blob> {
  return send(url, { timeout: fileTimeout }, reply => reply.blob())
}

async function send<T>(url: string, { method = 'GET', headers, body, timeout = defaultTimeout }: HttpRequest = {}, read: (reply: Response) => Promise<T>): Promise<T> {
  let reply: Response
  let content: T
  try {
    reply = await fetch(url, { method, headers, body, signal: AbortSignal.timeout(timeout) })
    content = await read(reply)
  } catch (error) {
    throw new TransportError(error instanceof DOMException && error.name === 'TimeoutError' ? 'request:fail timeout' : 'request:fail')
  }
  if (!reply.ok) throw new TransportError(`request:fail ${reply.status}`, reply.status)
  return content
}

/** Sends one file with form fields, as multipart. */
export function upload(url: string, file: { name: string; blob: Blob; fileName: string }, fields: Record<string, unknown>): Promise<HttpReply> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) {
    if (value !== undefined && value !== null) form.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value))
  }
  form.append(file.name, file.blob, file.fileName)
  return request(url, { method: 'POST', body: form, timeout: fileTimeout })
}

type NetworkType = 'none' | 'wifi' | 'ethernet' | 'mobile' | 'unknown'
interface Connection { type?: string }

/** Not every phone's browser says. A computer has no data plan to spare. */
export function getNetworkType(): NetworkType {
  if (!navigator.onLine) return 'none'
  const type = (navigator as Navigator & { connection?: Connection }).connection?.type
  if (type === 'cellular') return 'mobile'
  if (type === 'wifi' || type === 'ethernet') return type
  return /Mobi/.test(navigator.userAgent) ? 'unknown' : 'ethernet'
}
