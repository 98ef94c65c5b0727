import { signedBody } from './api/sign'
import { readDataUrl } from './platform/data-url'
import type { HttpReply } from './platform/network'
import { requestWatched } from './platform/upload'

export interface FileRequest {
  url: string
  headers: Record<string, string>
  timeout: number
  /** the fields without files, as JSON */
  fields: string
  /** the fields with files */
  files: [name: string, value: Blob | Blob[]][]
  secretKey: string
}

/** For these uploads the service expects PNG as the pictures' type, whatever they are. */
const asPng = new Set<unknown>(['taskimage', 'collectorapply', 'shirtactivity', 'suggestion'])

/** Signs and sends a request with pictures, and reports its progress from 0 to 1. */
export async function sendFileRequest(
  { url, fields, files, secretKey, ...options }: FileRequest,
  onProgress: (part: number) => void
): Promise<HttpReply> {
  const body = JSON.parse(fields) as Record<string, unknown>
  const kind = asPng.has(body.itemname) ? 'png' : 'jpeg'
  for (const [name, value] of files)
    body[name] = await (Array.isArray(value)
      ? Promise.all(value.map(file => readDataUrl(file, kind)))
      : readDataUrl(value, kind))
  return requestWatched(url, { ...options, body: signedBody(body, secretKey) }, onProgress)
}
