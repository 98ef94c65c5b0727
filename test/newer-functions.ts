import { createRequire } from 'node:module'
import type { CompatData, CompatStatement, Identifier } from '@mdn/browser-compat-data'

/** Not imported, because the test runner takes seconds to turn such a large JSON file into a module. */
const data = createRequire(import.meta.url)('@mdn/browser-compat-data') as CompatData

/** The names of the build's target browsers in the compatibility data. Phones often show the app in a web view. */
const browsers = { chrome: 'webview_android', safari: 'safari_ios' } as const

/** Returns the functions that the target browsers, such as "chrome88", do not have: "Array.at", "OffscreenCanvas"… */
export function newerFunctions(target: string[]): string[] {
  const oldest = target.map(text => {
    const [, name, version] = /^([a-z]+)([\d.]+)$/.exec(text)!
    return { name: browsers[name as keyof typeof browsers], version: Number(version) }
  })
  const isNewer = (known?: CompatStatement) =>
    oldest.some(({ name, version }) => {
      const support = known?.support[name]
      return (
        support &&
        ![support]
          .flat()
          .some(since => !since.flags && parseFloat(String(since.version_added).replace('≤', '')) <= version)
      )
    })
  const membersOf = ([owner, { __compat, ...members }]: [string, Identifier]) =>
    isNewer(__compat)
      ? [owner]
      : Object.entries(members as Record<string, Identifier>)
          .filter(([, { __compat: known }]) => isNewer(known))
          .map(([name]) => `${owner}.${name.replace(/_static$/, '')}`)
  return [data.api, data.javascript.builtins].flatMap(kind =>
    Object.entries(kind as Record<string, Identifier>).flatMap(membersOf)
  )
}
