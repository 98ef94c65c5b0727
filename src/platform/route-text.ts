/** A screen's query, as its load hook receives it: name to text. */
export type Query = Record<string, string>
/** Input for a query. Records and lists become JSON text, `undefined` and `null` are left out. */
export type QueryInput = Record<string, unknown>

/** Returns "/route?name=value…" with encoded values. */
export function routeText(route: string, query: QueryInput = {}): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(
      ([name, value]) =>
        `${encodeURIComponent(name)}=${encodeURIComponent(typeof value === 'object' ? JSON.stringify(value) : String(value))}`
    )
  return `/${route.replace(/^\//, '')}${pairs.length ? `?${pairs.join('&')}` : ''}`
}

function readJson(text = ''): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
/** Returns the list that a query holds as JSON text, or an empty list if the text is no such thing. */
export function readList<Entry>(text?: string): Entry[] {
  const read = readJson(text)
  return Array.isArray(read) ? (read as Entry[]) : []
}
/** Returns the record that a query holds as JSON text, or an empty record. */
export function readRecord<Fields extends object = Record<string, unknown>>(text?: string): Partial<Fields> {
  const read = readJson(text)
  return read && typeof read === 'object' && !Array.isArray(read) ? (read as Partial<Fields>) : {}
}

/**
 * Splits a route text into route and query. Texts from push messages and the service's links may contain JSON that is not
 * encoded, with "&" and "=" in it. So a piece belongs to the value before it if that value is unfinished JSON, or if the
 * piece has no name.
 */
export function parseRoute(text: string): { route: string; query: Query } {
  const mark = text.indexOf('?')
  const route = (mark < 0 ? text : text.slice(0, mark)).replace(/^\/+/, '')
  const raw: [string, string][] = []
  for (const piece of mark < 0 ? [] : text.slice(mark + 1).split('&')) {
    const last = raw.at(-1)
    const equals = piece.indexOf('=')
    if (last && (equals < 1 || isUnfinishedJson(last[1]))) last[1] += `&${piece}`
    else if (equals > 0) raw.push([piece.slice(0, equals), piece.slice(equals + 1)])
  }
  return { route, query: Object.fromEntries(raw.map(([name, value]) => [decode(name), decode(value)])) }
}

function isUnfinishedJson(value: string): boolean {
  if (!/^[[{]/.test(value)) return false
  try {
    JSON.parse(decode(value))
    return false
  } catch {
    return true
  }
}

/** Decodes a text, and keeps invalid escapes as they are. */
function decode(text: string): string {
  return text.replace(/(%[0-9a-f]{2})+/gi, escapes => {
    try {
      return decodeURIComponent(escapes)
    } catch {
      return escapes
    }
  })
}
