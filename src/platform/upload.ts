import {
  defaultTimeout,
  fileTimeout,
  offline,
  request,
  timedOut,
  TransportError,
  type HttpReply,
  type HttpRequest
} from './network'

/**
 * Like `request`, but reports the progress of sending, from 0 to 1. The timeout restarts with each progress, so that a slow
 * upload is not cancelled. `signal` cancels it.
 */
export function requestWatched(
  url: string,
  { headers = {}, body, timeout = defaultTimeout }: HttpRequest & { body: string | FormData },
  onProgress: (part: number) => void,
  signal?: AbortSignal
): Promise<HttpReply> {
  return new Promise((resolve, reject) => {
    const isOnline = navigator.onLine
    const call = new XMLHttpRequest()
    call.open('POST', url)
    for (const [name, value] of Object.entries(headers)) call.setRequestHeader(name, value)
    const began = performance.now()
    call.timeout = timeout
    call.upload.onprogress = ({ loaded, total }) => {
      call.timeout = performance.now() - began + timeout
      onProgress(loaded / total)
    }
    call.onload = () => {
      if (call.status >= 200 && call.status < 300) resolve({ statusCode: call.status, text: call.responseText })
      else reject(new TransportError(`request:fail ${call.status}`, call.status))
    }
    call.onerror = () => reject(new TransportError(isOnline ? 'request:fail' : offline))
    call.ontimeout = () => reject(new TransportError(timedOut))
    call.onabort = () => reject(new TransportError('request:fail abort'))
    signal?.addEventListener('abort', () => call.abort())
    call.send(body)
  })
}

/** Reports the progress of an upload and lets the user cancel it. */
export interface UploadWatch {
  onProgress: (part: number) => void
  signal: AbortSignal
}

/** Sends one file with form fields as a multipart request. */
export function upload(
  url: string,
  file: { name: string; blob: Blob; fileName: string },
  fields: Record<string, unknown>,
  watch?: UploadWatch
): Promise<HttpReply> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) {
    if (value !== undefined && value !== null)
      form.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value))
  }
  form.append(file.name, file.blob, file.fileName)
  return watch
    ? requestWatched(url, { body: form, timeout: fileTimeout }, watch.onProgress, watch.signal)
    : request(url, { method: 'POST', body: form, timeout: fileTimeout })
}
