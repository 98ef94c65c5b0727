import { readdirSync, readFileSync, statSync } from 'node:fs'
import basicSsl from '@vitejs/plugin-basic-ssl'
import vue from '@vitejs/plugin-vue'
import type { Plugin as PostcssPlugin } from 'postcss'
import { defineConfig, loadEnv, type Plugin } from 'vite'
import { standInService } from './service/host/plugin.ts'

/**
 * The oldest browsers that show the app: a cheap phone keeps the web view that it was sold with. These are the first
 * that keep the place of a picture by its proportions. What they lack stands in src/platform/older-browsers.ts.
 */
const oldestBrowsers = ['chrome88', 'safari15']

/** Styles measure in "rpx", 1/750 of the app's width. */
const rpx: PostcssPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    declaration.value = declaration.value.replace(/(-?[\d.]+)rpx/g, 'calc($1 * var(--rpx))')
  }
}

/** Older browsers know no "dvh", the height that is left beside their own bars. */
const wholeHeight: PostcssPlugin = {
  postcssPlugin: 'whole-height',
  OnceExit(styles) {
    styles.walkDecls(declaration => {
      if (declaration.value.includes('dvh'))
        declaration.cloneBefore({ value: declaration.value.replaceAll('dvh', 'vh') })
    })
  }
}

/** The kit's icons are in its style; their copy on a foreign host is for browsers of long ago. */
const ownFonts: PostcssPlugin = {
  postcssPlugin: 'own-fonts',
  Declaration: {
    src(declaration) {
      declaration.value = declaration.value.replace(/,\s*url\(["']?\/\/[^)]*\)\s*format\([^)]*\)/g, '')
    }
  }
}

/** A control of the kit brings its own style into the bundle, so that a screen loads no more than it uses. */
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

/** What arrives for the first view runs at once: the browser compiles it while it arrives, and not function by function. */
const compiledAtOnce: Plugin = {
  name: 'compiled-at-once',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_options, bundle) {
      for (const file of Object.values(bundle))
        // With a single page, its own script is the one that everything is put into.
        if (file.type === 'chunk' && (file.isEntry || file.name === 'start'))
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    }
  }
}

/** The oldest browsers fail at such a pattern, and nothing can be put in its place. */
const noLookbehind: Plugin = {
  name: 'no-lookbehind',
  apply: 'build',
  renderChunk(code, { name }) {
    const [found] = /.{0,60}\(\?<[=!].{0,20}/.exec(code) ?? []
    if (found) this.error(`The oldest browsers know no pattern that looks behind, as in "${name}": ${found}`)
  }
}

/** Packages ask that their licences and notices go with them. Those of the workers are bundled apart. */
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
      // Neither the app nor the kit writes components in the old style: a twentieth of the first download.
      vue({ features: { optionsAPI: false } }),
      kitStyles(),
      compiledAtOnce,
      noLookbehind,
      notePackage,
      licenses,
      // Over the network a browser gives camera, microphone, position and safe storage to https alone.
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
    // The files may lie in any folder of their host.
    base: './',
    css: { postcss: { plugins: [rpx, wholeHeight, ownFonts] } },
    worker: { plugins: () => [notePackage] },
    server: { port: 5173 },
    build: {
      target: oldestBrowsers,
      chunkSizeWarningLimit: 700,
      // It would only speed up browsers of years ago.
      modulePreload: { polyfill: false },
      rolldownOptions: {
        // Fields of classes are plain assignments for older browsers: no class here has a setter of the same name.
        transform: { assumptions: { setPublicClassFields: true } },
        // What the first view needs arrives in one piece: on a slow line each further file costs more than its bytes.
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
