import { signedBody } from './api/sign'
import { readDataUrl } from './platform/data-url'
import type { HttpReply } from './platform/network'
import { requestWatched } from './platform/upload'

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

/** Photos of collectors, proofs of a campaign, pictures of a suggestion: the service knows them as PNG, whatever they are. */
const asPng = new Set<unknown>(['taskimage', 'collectorapply', 'shirtactivity', 'suggestion'])

/** Writes, signs and sends a request with pictures, and tells which part of it has left. */
export async function sendFileRequest(
  { url, fields, files, secretKey, ...options }: FileRequest,
  onProgress: (part: number) => void
): Promise<HttpReply> {
  const written = JSON.parse(fields) as Record<string, unknown>
  const kind = asPng.has(written.itemname) ? 'png' : 'jpeg'
  for (const [name, value] of files)
    written[name] = await (Array.isArray(value)
      ? Promise.all(value.map(file => readDataUrl(file, kind)))
      : readDataUrl(value, kind))
  return requestWatched(url, { ...options, body: signedBody(written, secretKey) }, onProgress)
}
