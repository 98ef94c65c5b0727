/** A screen's query, as its load hook receives it: name to text. */
export type Query = Record<string, string>
/** What a caller may put into a query; a record or list travels as JSON text, an absent value is left out. */
export type QueryInput = Record<string, unknown>

/** "/route?name=value…" with every value encoded. */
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
/** A list that travelled as JSON text, which anybody may have written; what is none gives an empty one. */
export function readList<Entry>(text?: string): Entry[] {
  const read = readJson(text)
  return Array.isArray(read) ? (read as Entry[]) : []
}
/** The same for a record. */
export function readRecord<Fields extends object = Record<string, unknown>>(text?: string): Partial<Fields> {
  const read = readJson(text)
  return read && typeof read === 'object' && !Array.isArray(read) ? (read as Partial<Fields>) : {}
}

/**
 * Takes a route text apart. Texts of our own are encoded; one that arrives as data (a push message, a link of the
 * service) may hold raw JSON with "&" and "=" in it, so a piece belongs to the value before it as long as that value
 * is unfinished JSON, or when it has no name of its own.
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

/** A bad escape stays as it is. */
function decode(text: string): string {
  return text.replace(/(%[0-9a-f]{2})+/gi, escapes => {
    try {
      return decodeURIComponent(escapes)
    } catch {
      return escapes
    }
  })
}
