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

export interface HttpRequest {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: BodyInit
  timeout?: number
}

export async function request(url: string, { method = 'GET', headers, body, timeout = defaultTimeout }: HttpRequest = {}): Promise<HttpReply> {
  let reply: Response
  let text: string
  try {
    reply = await fetch(url, { method, headers, body, signal: AbortSignal.timeout(timeout) })
    text = await reply.text()
  } catch (error) {
    throw new TransportError(error instanceof DOMException && error.name === 'TimeoutError' ? 'request:fail timeout' : 'request:fail')
  }
  if (!reply.ok) throw new TransportError(`request:fail ${reply.status}`, reply.status)
  return { statusCode: reply.status, text }
}

/** Sends one file with form fields, as multipart. */
export function upload(url: string, file: { name: string; blob: Blob; fileName: string }, fields: Record<string, unknown>): Promise<HttpReply> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) {
    if (value !== undefined && value !== null) form.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value))
  }
  form.append(file.name, file.blob, file.fileName)
  return request(url, { method: 'POST', body: form })
}

export type NetworkType = 'none' | 'wifi' | 'mobile' | 'unknown'
interface Connection extends EventTarget { type?: string }

export function getNetworkType(): NetworkType {
  if (!navigator.onLine) return 'none'
  const type = (navigator as Navigator & { connection?: Connection }).connection?.type
  if (type === 'cellular') return 'mobile'
  return type === 'wifi' || type === 'ethernet' ? 'wifi' : 'unknown'
}

