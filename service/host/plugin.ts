import type { Server } from 'node:http'
import { createServer, type Plugin, type ViteDevServer } from 'vite'
import type { ServiceSettings } from './server'

// The service and its members are in one time zone, whatever that of the machine is. Otherwise "today" could differ.
process.env.TZ = 'Asia/Shanghai'

/**
 * Serves the stand-in service on the app's own port: in development, in tests and in the preview of a build. Vite loads
 * its source files, so that the next request already uses an edited one.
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
          // The socket is destroyed if the app has cancelled the request, such as an upload: nobody waits for an
          // answer.
          if (!request.socket.destroyed) next(error)
        })
    })
    httpServer?.on('upgrade', (request, socket, head) => {
      if (request.url?.startsWith('/service/')) void host().then(({ connect }) => connect(request, socket, head))
      // Close a socket that no other listener takes: until then the browser opens no further socket to this host.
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
