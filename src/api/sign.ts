import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** Returns the signature that the service expects for a request. Empty values are not signed; 0 and false are. */
export function signFields(fields: Record<string, unknown>, secretKey: string): string {
  const pairs = Object.entries(fields)
    .map(([name, value]) => ({ name, order: name.toLowerCase(), text: signedText(value) }))
    .filter(({ text }) => text !== '')
    .sort((a, b) => (a.order < b.order ? -1 : a.order > b.order ? 1 : 0))
    .map(({ name, text }) => `${name}=${text}`)
  return bytesToHex(md5(utf8ToBytes(`${pairs.join('&')}&SecretKey=${secretKey}`))).toUpperCase()
}

/**
 * Returns the body of a request with its signature. Fields that JSON omits are not signed either. Removes the thin spaces that
 * an iPhone's Chinese keyboard puts between letters until the word is confirmed: with them, a typed code would be wrong.
 */
export function signedBody(fields: Record<string, unknown>, secretKey: string): string {
  const body = JSON.parse(JSON.stringify(fields).replaceAll('\u2006', '')) as Record<string, unknown>
  return JSON.stringify({ ...body, Sign: signFields(body, secretKey) })
}

function signedText(value: unknown): string {
  if (value === null || value === undefined || String(value) === '') return ''
  if (typeof value !== 'object') return String(value)
  const json = JSON.stringify(value)
  return json === '{}' ? '' : json
}
