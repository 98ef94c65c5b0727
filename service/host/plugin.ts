import type { Server } from 'node:http'
import { createServer, type Plugin, type ViteDevServer } from 'vite'
import type { ServiceSettings } from './server'

// The service lives in one time zone, on whatever machine it is tried: "today" is the same day for it and its members.
process.env.TZ = 'Asia/Shanghai'

/**
 * Serves the stand-in beside the app, on the same port, for development, tests and the preview of a build. Vite runs
 * its sources as they are, so that a change in them holds from the next request on.
 */
export function standInService(settings: ServiceSettings): Plugin {
  const attach = (
    runner: ViteDevServer,
    { middlewares, httpServer }: { middlewares: ViteDevServer['middlewares']; httpServer: Server | null }
  ) => {
    const host = () => runner.ssrLoadModule('/service/host/server.ts') as Promise<typeof import('./server')>
    middlewares.use((request, response, next) => {
      if (!request.url?.startsWith('/service/')) return next()
      host()
        .then(({ serve }) => serve(request, response, settings))
        .catch((error: unknown) => {
          // Who has given up an upload waits for no answer.
          if (!request.socket.destroyed) next(error)
        })
    })
    httpServer?.on('upgrade', (request, socket, head) => {
      if (request.url?.startsWith('/service/')) void host().then(({ connect }) => connect(request, socket, head))
      // A browser connects its sockets to a host one after the other, so one that nobody takes must not wait.
      else if (httpServer.listenerCount('upgrade') === 1) socket.destroy()
    })
  }
  return {
    name: 'stand-in-service',
    configureServer: server =>
      attach(server, { middlewares: server.middlewares, httpServer: server.httpServer as Server | null }),
    async configurePreviewServer(preview) {
      const runner = await createServer({
        configFile: false,
        server: { middlewareMode: true, watch: null, hmr: false, ws: false },
        appType: 'custom',
        optimizeDeps: { noDiscovery: true }
      })
      attach(runner, { middlewares: preview.middlewares, httpServer: preview.httpServer as Server })
    }
  }
}
