// Replacements for functions that the oldest supported browsers do not have. Must run before all other code.

function fillIn(owner: object, functions: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(functions))
    if (!(name in owner)) Object.defineProperty(owner, name, { value, configurable: true, writable: true })
}

function at<T>(this: ArrayLike<T>, place: number): T | undefined {
  return this[place < 0 ? this.length + place : place]
}

fillIn(String.prototype, { at })
fillIn(Array.prototype, {
  at,
  findLast<T>(this: T[], isWanted: (entry: T, place: number, all: T[]) => unknown): T | undefined {
    return this[this.findLastIndex(isWanted)]
  },
  findLastIndex<T>(this: T[], isWanted: (entry: T, place: number, all: T[]) => unknown): number {
    let place = this.length - 1
    while (place >= 0 && !isWanted(this[place]!, place, this)) place--
    return place
  }
})
// JSON is enough here, because the app only copies plain records.
fillIn(globalThis, {
  structuredClone: <T>(value: T): T => (value === undefined ? value : JSON.parse(JSON.stringify(value)))
})

// Replaces the unit "dvh". With "vh", the height would include the browser's own bars.
if (!CSS.supports('height: 1dvh')) {
  const fit = () => document.documentElement.style.setProperty('--app-height', `${innerHeight}px`)
  fit()
  addEventListener('resize', fit)
}
