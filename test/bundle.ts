import type { Plugin } from 'vite'

const registry = 'virtual:modules'

/** Lets tests import a module of the running app by the path of its source, such as "/src/store.ts". */
export function modulesByPath(): Plugin {
  let root = ''
  return {
    name: 'modules-by-path',
    config: () => ({
      build: {
        rolldownOptions: { input: { app: 'index.html', modules: registry }, preserveEntrySignatures: 'exports-only' }
      }
    }),
    // Keeps the app's start out of the shared chunk, so that importing a module does not start the app.
    configResolved({ build, root: folder }) {
      root = folder
      const { codeSplitting } = [build.rolldownOptions.output!].flat()[0]!
      if (typeof codeSplitting === 'object')
        for (const group of codeSplitting.groups!) group.test = id => !/\/(index\.html|src\/main\.ts)$/.test(id)
    },
    resolveId: id => (id === registry ? `/${registry}` : undefined),
    load: id =>
      id === `/${registry}`
        ? `export const modules = import.meta.glob(['/src/**/*.ts', '/src/**/*.fixture.vue', '!/src/main.ts', '!/src/**/*.test.ts', '!/src/**/*.d.ts'])`
        : undefined,
    generateBundle(_, bundle) {
      // "*" stands for all exports of the imported modules. Superfluous names do no harm.
      const exportsOf = (id: string): string[] => {
        const info = this.getModuleInfo(id)
        return info?.exports?.flatMap(name => (name === '*' ? info.importedIds.flatMap(exportsOf) : name)) ?? []
      }
      const registryFile = Object.values(bundle).find(
        file => file.type === 'chunk' && file.name === 'modules'
      )!.fileName
      for (const id of this.getModuleIds()) {
        const path = id.slice(root.length)
        if (!id.startsWith(`${root}/src/`) || path.includes('?')) continue
        const exported = [...new Set(exportsOf(id))]
        const source = [
          `import { modules } from '/${registryFile}'`,
          `const found = await modules['${path}']()`,
          ...exported.map(
            (name, place) => `const value${place} = found['${name}']\nexport { value${place} as ${name} }`
          )
        ]
        this.emitFile({ type: 'asset', fileName: path.slice(1), source: source.join('\n') })
      }
    }
  }
}
