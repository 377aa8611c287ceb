/*
 * While developing, requests pass two handlers: the first answers the service paths itself, the
 * second turns the bare root into the simulator's page and passes it on. The dev server asks for
 * the services module at each service request, while a preview loads it once at its start. The
 * settings are put in only for a dev server outside test mode.
 */
import { getRequestListener } from '@hono/node-server'
import { type Connect, loadEnv, type Plugin, runnerImport } from 'vite'

/** Serves the simulated host at "/" and the stand-in services beside the system. */
export function simulator(): Plugin {
  return {
    name: 'simulator',

    config(config, { command, mode, isPreview }) {
      if (command !== 'serve' || isPreview || mode === 'test') return
      const port = config.server?.port ?? process.env.PORT ?? 5173
      // Later entries win, so a VITE_ value from the environment or its files replaces the
      // simulator's own.
      const settings = {
        ...simulatorSettings(port),
        ...loadEnv(mode, config.root ?? process.cwd()),
      }
      const define = Object.entries(settings).map(([name, value]) => {
        return [`import.meta.env.${name}`, JSON.stringify(value)]
      })
      return { define: Object.fromEntries(define) }
    },

    configureServer(server) {
      const load = () => server.ssrLoadModule('/simulator/services/index.ts') as Promise<Services>
      server.middlewares.use(answerWith(load))
      server.middlewares.use(simulatorAtRoot)
    },

    async configurePreviewServer({ middlewares }) {
      const { module } = await runnerImport<Services>('./simulator/services/index.ts')
      middlewares.use(answerWith(async () => module))
      middlewares.use(simulatorAtRoot)
    },
  }
}

/** Where a build finds what the simulator serves. */
export function simulatorSettings(port: number | string) {
  const address = `http://localhost:${port}`
  return {
    VITE_CRASH_REPORTS: `http://simulator@localhost:${port}/1`,
    VITE_STATIC_CONTENT_HOST: address,
    VITE_SHARE_LINK_HOST: address,
    VITE_SUPPORT_NUMBER: '9000012345',
    VITE_INSTALLER_VISIT: 'on',
    VITE_MAP_STYLE: `${address}/map/style.json`,
    VITE_MAP_SATELLITE_STYLE: `${address}/map/satellite.json`,
    VITE_MAP_TRAFFIC_TILES: `${address}/map/traffic/{z}/{x}/{y}.png`,
  }
}

type Services = typeof import('./services')

const ofServices = /^\/(services|rest\/palvex|control|api|static-content|map)\//

/** An edit of the services makes them anew, with new fleets. */
function answerWith(load: () => Promise<Services>): Connect.NextHandleFunction {
  let running: Services['createServices'] | undefined
  let listener: ReturnType<typeof getRequestListener>
  return async (request, response, next) => {
    if (!ofServices.test(request.url!)) return next()
    const { createServices } = await load()
    // The function's identity tells whether the module was loaded anew. Nothing is awaited between
    // this check and the new listener, so requests that arrive together share one set of services.
    if (createServices !== running) {
      running = createServices
      listener = getRequestListener(createServices().fetch)
    }
    listener(request, response)
  }
}

const simulatorAtRoot: Connect.NextHandleFunction = (request, _response, next) => {
  // The query stays: "/?a=1" becomes "/simulator/index.html?a=1", and "/src/x.ts" is left alone.
  request.url = request.url!.replace(/^\/(?=\?|$)/, '/simulator/index.html')
  next()
}
