import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** The service's signature over a request's fields. Empty values do not count; 0 and false do. */
export function signFields(fields: Record<string, unknown>, secretKey: string): string {
  const pairs = Object.entries(fields)
    .map(([name, value]) => ({ name, order: name.toLowerCase(), text: signedText(value) }))
    .filter(({ text }) => text !== '')
    .sort((a, b) => (a.order < b.order ? -1 : a.order > b.order ? 1 : 0))
    .map(({ name, text }) => `${name}=${text}`)
  return bytesToHex(md5(utf8ToBytes(`${pairs.join('&')}&SecretKey=${secretKey}`))).toUpperCase()
}

/** A request's body, with its signature. What JSON leaves out is not signed either. */
export function signedBody(fields: Record<string, unknown>, secretKey: string): string {
  const body = JSON.parse(JSON.stringify(fields)) as Record<string, unknown>
  return JSON.stringify({ ...body, Sign: signFields(body, secretKey) })
}

function signedText(value: unknown): string {
  if (value === null || value === undefined || String(value) === '') return ''
  if (typeof value !== 'object') return String(value)
  const json = JSON.stringify(value)
  return json === '{}' ? '' : json
}
