import { createServer } from 'node:net'
import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'
import { workers } from './scripts/workers'

// Workers read this file again and inherit the port, and the time zone.
process.env.PORT ??= String(await freePort(4173).catch(() => freePort(0)))
if (!process.env.TEST_WORKER_INDEX) process.env.TZ = zoneOfAfternoon()
const address = `http://localhost:${process.env.PORT}`

export default defineConfig({
  testDir: 'e2e',
  outputDir: `test-results/${process.env.PORT}`, // a run clears its own folder only
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers,
  retries: 1, // the list tells which tests needed it
  reporter: 'list',
  timeout: 120_000,
  expect: { timeout: 20_000 }, // busy machines are slow
  use: {
    baseURL: address,
    viewport: { width: 1280, height: 900 },
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: findChromium(),
      args: [
        ...['--use-angle=swiftshader', '--enable-unsafe-swiftshader'], // maps without a GPU
        '--disable-gpu-compositing', // or each moving thing takes several cores
      ],
    },
  },
  webServer: {
    command: 'node scripts/testServer.mjs',
    url: address,
    stdout: 'ignore',
    gracefulShutdown: { signal: 'SIGTERM', timeout: 5000 }, // it removes what it has built
  },
})

/** Where it is two in the afternoon now: whenever the tests run, the trucks have driven and stopped today. */
function zoneOfAfternoon(): string {
  const hoursWest = new Date().getUTCHours() - 14
  return `Etc/GMT${hoursWest < 0 ? '' : '+'}${hoursWest}`
}

function freePort(wanted: number): Promise<number> {
  return new Promise((resolve, reject) => {
    const server = createServer()
      .on('error', reject)
      .listen(wanted, () => {
        const { port } = server.address() as { port: number }
        server.close(() => resolve(port))
      })
  })
}
