import { signedBody } from './api/sign'
import { readDataUrl } from './platform/data-url'
import { TransportError, type HttpReply } from './platform/network'
import { requestWatched } from './platform/upload'
import type { Told } from './platform/worker'

export interface FileRequest {
  url: string
  headers: Record<string, string>
  timeout: number
  /** the other fields, as JSON */
  fields: string
  /** by field: a file, or a list of them */
  files: [name: string, value: Blob | Blob[]][]
  secretKey: string
}

/** The photos of collectors and the proofs of a campaign: the service knows them as PNG, whatever they are. */
const asPng = new Set<unknown>(['taskimage', 'collectorapply', 'shirtactivity'])

/** Writes, signs and sends a request with pictures beside the screen's thread. */
onmessage = async ({ data: { url, fields, files, secretKey, ...options } }: MessageEvent<FileRequest>) => {
  const tell = (told: Told<HttpReply | Pick<TransportError, 'errMsg' | 'statusCode'>>) => postMessage(told)
  try {
    const written = JSON.parse(fields) as Record<string, unknown>
    const kind = asPng.has(written.itemname) ? 'png' : 'jpeg'
    for (const [name, value] of files)
      written[name] = await (Array.isArray(value)
        ? Promise.all(value.map(file => readDataUrl(file, kind)))
        : readDataUrl(value, kind))
    tell({
      answer: await requestWatched(url, { ...options, body: signedBody(written, secretKey) }, part => tell({ part }))
    })
  } catch (error) {
    const { errMsg, statusCode } = error instanceof TransportError ? error : new TransportError(String(error))
    tell({ answer: { errMsg, statusCode } })
  }
}
