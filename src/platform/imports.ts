import { download } from './network'

// Chrome before version 154 does not repeat an `import()` that has failed: a screen whose script was lost once could not be
// opened until the page is loaded again. So each script is first loaded into the browser's cache, from where `import()` takes
// it. `vite.config.ts` puts this file in the place of Vite's own `__vitePreload`.

/** The files that have been loaded or are being loaded, by address. */
const files = new Map<string, Promise<unknown>>()
for (const { src, href } of document.querySelectorAll<HTMLScriptElement & HTMLLinkElement>('script, link'))
  files.set(src || href, Promise.resolve())

function loadStyles(href: string): Promise<unknown> {
  return new Promise((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', crossOrigin: '', href })
    link.onload = resolve
    link.onerror = () => {
      link.remove()
      reject(new Error(href))
    }
    document.head.append(link)
  })
}

function load(address: string): Promise<unknown> {
  const loading = files.get(address) ?? (address.endsWith('.css') ? loadStyles : download)(address)
  files.set(address, loading)
  loading.catch(() => files.delete(address))
  return loading
}

/** Runs an `import()` after its files have been loaded. */
async function importLoaded<Module>(
  begin: () => Promise<Module>,
  names: string[] = [],
  base?: string
): Promise<Module> {
  await Promise.all(names.map(name => load(new URL(name, base).href)))
  return begin()
}
export { importLoaded as __vitePreload }
