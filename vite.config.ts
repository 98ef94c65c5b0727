import { readdirSync, readFileSync, statSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import basicSsl from '@vitejs/plugin-basic-ssl'
import vue from '@vitejs/plugin-vue'
import type { Plugin as PostcssPlugin } from 'postcss'
import { defineConfig, loadEnv, type Plugin } from 'vite'
import { standInService } from './service/host/plugin.ts'

/**
 * The oldest supported browsers. Cheap phones never update their web view. These versions are the first that know
 * `aspect-ratio`; src/platform/older-browsers.ts replaces other missing functions.
 */
const oldestBrowsers = ['chrome88', 'safari15']

/** Converts the unit "rpx", 1/750 of the app's width. */
const rpx: PostcssPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    declaration.value = declaration.value.replace(/(-?[\d.]+)rpx/g, 'calc($1 * var(--rpx))')
  }
}

/** Removes the web addresses of Vant's icon font. The font itself is part of Vant's styles. */
const ownFonts: PostcssPlugin = {
  postcssPlugin: 'own-fonts',
  Declaration: {
    src(declaration) {
      declaration.value = declaration.value.replace(/,\s*url\(["']?\/\/[^)]*\)\s*format\([^)]*\)/g, '')
    }
  }
}

/** Imports the styles of each Vant component where the component is imported, so that a screen loads only what it uses. */
function kitStyles(): Plugin {
  return {
    name: 'kit-styles',
    transform: {
      filter: { id: /\/src\/.*\.(vue|ts)/, code: 'vant' },
      handler(code, id) {
        if (id.includes('type=style')) return
        const names = [...code.matchAll(/import\s*\{([^}]*)\}\s*from\s*['"]vant['"]/g)].flatMap(([, list]) =>
          list!.split(',')
        )
        const controls = names.map(name => name.trim().split(/\s/)[0]!).filter(name => /^[A-Z]\w+$/.test(name))
        const styles = controls.map(
          name => `import 'vant/es/${name.replace(/\B[A-Z]/g, '-$&').toLowerCase()}/style/index'`
        )
        return styles.length ? { code: `${code}\n${styles.join('\n')}`, map: null } : undefined
      }
    }
  }
}

/** Lets the browser compile the code of the first view while it is loading, instead of function by function later. */
const compiledAtOnce: Plugin = {
  name: 'compiled-at-once',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_options, bundle) {
      for (const file of Object.values(bundle))
        // In the tests, the entry imports this code from a chunk named "start".
        if (file.type === 'chunk' && (file.isEntry || file.name === 'start'))
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    }
  }
}

/** Stops the build at a regular expression with lookbehind, which the oldest browsers cannot parse. */
const noLookbehind: Plugin = {
  name: 'no-lookbehind',
  apply: 'build',
  renderChunk(code, { name }) {
    const [found] = /.{0,60}\(\?<[=!].{0,20}/.exec(code) ?? []
    if (found) this.error(`The oldest browsers know no pattern that looks behind, as in "${name}": ${found}`)
  }
}

/**
 * Loads the files of an `import()` with `src/platform/imports.ts`. The browser must keep them until it imports them, so the
 * preview sends them as the README demands of a real server.
 */
const ownImports: Plugin = {
  name: 'own-imports',
  enforce: 'pre',
  resolveId: {
    filter: { id: /vite\/preload-helper/ },
    handler: () => fileURLToPath(new URL('src/platform/imports.ts', import.meta.url))
  },
  configurePreviewServer({ middlewares }) {
    middlewares.use('/assets/', (_request, response, next) => {
      response.setHeader('cache-control', 'max-age=31536000, immutable')
      response.removeHeader('vary')
      next()
    })
  }
}

/** Collects the bundled packages, whose licences must be delivered with the app. Workers are bundled separately. */
const packages = new Set<string>()
const notePackage: Plugin = {
  name: 'note-package',
  moduleParsed({ id }) {
    const [folder] = /^.*\/node_modules\/(@[^/]+\/)?[^/]+/.exec(id) ?? []
    if (folder) packages.add(folder)
  }
}
const licenses: Plugin = {
  name: 'licenses',
  apply: 'build',
  generateBundle() {
    const texts = [...packages].sort().map(folder => {
      const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
        .filter(file => /^(licenses.)?(licen[cs]e|copying|notice)[^/\\]*$/i.test(file))
        .map(file => `${folder}/${file}`)
        .filter(file => statSync(file).isFile())
      const name = folder.split('/node_modules/').pop()
      return [`## ${name}`, ...files.map(file => readFileSync(file, 'utf8').trim())].join('\n\n')
    })
    this.emitFile({ type: 'asset', fileName: 'licenses.txt', source: texts.join('\n\n\n') })
  }
}

export default defineConfig(({ mode }) => {
  const env = loadEnv(mode, process.cwd())
  return {
    plugins: [
      // Neither the app nor Vant needs the options API. Without it the first download is 2 % smaller.
      vue({ features: { optionsAPI: false } }),
      kitStyles(),
      compiledAtOnce,
      noLookbehind,
      ownImports,
      notePackage,
      licenses,
      // On other devices, browsers allow camera, microphone, position and encrypted storage only with https.
      {
        ...basicSsl(),
        apply: ({ server, preview }, { command }) => command === 'serve' && Boolean(server?.host ?? preview?.host)
      },
      standInService({
        secretKey: env.VITE_SECRET_KEY!,
        businessId: Number(env.VITE_BUSINESS_ID),
        systemId: Number(env.VITE_SYSTEM_ID)
      })
    ],
    // Relative addresses, so that the app can be served from any folder.
    base: './',
    css: { postcss: { plugins: [rpx, ownFonts] } },
    worker: { plugins: () => [notePackage] },
    server: { port: 5173 },
    build: {
      target: oldestBrowsers,
      chunkSizeWarningLimit: 700,
      modulePreload: {
        // Not needed, because `imports.ts` loads the files itself.
        polyfill: false,
        // Vite leaves out the imported file itself if it needs no others.
        resolveDependencies: (file, files, { hostType }) => (hostType === 'js' ? [...new Set([file, ...files])] : files)
      },
      rolldownOptions: {
        // Allows shorter code for class fields in older browsers. Safe because no class has a setter with a field's name.
        transform: { assumptions: { setPublicClassFields: true } },
        // One file for the first view, because on a slow network each additional request takes longer than its bytes.
        output: { codeSplitting: { groups: [{ name: 'start', tags: ['$initial'] }] } }
      }
    },
    optimizeDeps: {
      noDiscovery: true,
      include: [
        'vue',
        'vant',
        'dompurify',
        'gcoord',
        '@noble/hashes/legacy.js',
        '@noble/hashes/utils.js',
        'echarts/core',
        'echarts/charts',
        'echarts/components',
        'echarts/renderers'
      ]
    }
  }
})
