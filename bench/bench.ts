/*
 * Builds the system and the bench pages for production, serves both from one temporary folder and
 * measures them in a real browser. Script size and time to the first screen come first, feature by
 * feature; then the live map is set against a bare one, and the frames of the glide are counted.
 * Timings are the median of several runs, each on a newly opened page. The measurements run one
 * after another, so they do not compete for the processor.
 */
import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { type Browser, chromium, type Page } from '@playwright/test'
import { preview } from 'vite'
import { findChromium } from '../scripts/chromium.mjs'
import { features } from '../simulator/modules'
import { encodePath } from '../simulator/tracking/tracking'
import { simulatorSettings } from '../simulator/vitePlugin'

const port = process.env.PORT ?? '4174'
const address = `http://localhost:${port}`
/**
 * An odd number, so the median is the time of a real run.
 */
const RUNS = 5
/** How many times slower a cheap phone's processor is than this one. */
const SLOW = 6

export async function bench(): Promise<void> {
  const outDir = mkdtempSync(join(tmpdir(), 'bench-'))
  build('--outDir', outDir)
  // This output lies inside the first one, so a single server answers both "/index.html" and
  // "/bench/host.html".
  build('bench', '--base', '/bench/', '--outDir', join(outDir, 'bench'))
  // The address above is fixed, so a port that is taken has to be an error and not a move to the
  // next free one.
  await preview({
    logLevel: 'error',
    build: { outDir },
    preview: { port: +port, strictPort: true },
  })
  const browser = await chromium.launch({
    executablePath: findChromium(),
    // Without a GPU only the map pretends to have one, not the rest of the page.
    args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--disable-gpu-rasterization'],
  })
  await printFeatures(browser)
  await printLiveMap(browser)
  await browser.close()
  rmSync(outDir, { recursive: true })
}

/** In a process of its own, as this one has begun in development mode. */
function build(...options: string[]) {
  // NODE_ENV comes last and so wins over a value from the surrounding process or the simulator
  // settings.
  const env = { ...process.env, ...simulatorSettings(port), NODE_ENV: 'production' }
  execFileSync('node_modules/.bin/vite', ['build', '--logLevel', 'error', ...options], { env })
}

async function printFeatures(browser: Browser) {
  // What is loaded here is needed by every feature, and the sizes printed below include it.
  const start = await open(browser)
  console.log(
    `before any feature     ${`${await kilobytesOf(start.scripts)} KB`.padStart(6)} of script`,
  )
  await start.page.close()
  for (const { key } of features) {
    const { size, time } = await measure(browser, key, 1)
    const slow = await measure(browser, key, SLOW)
    console.log(
      `${key.padEnd(22)} ${`${size} KB`.padStart(6)} of script, first screen after ${time} ms, ${SLOW} times slower after ${slow.time} ms`,
    )
  }
}

async function measure(browser: Browser, key: string, slowdown: number) {
  const times: number[] = []
  let size = 0
  for (let run = 0; run < RUNS; run++) {
    // A page from browser.newPage has a context of its own, so no run finds the scripts of the run
    // before in its cache.
    const { page, scripts } = await open(browser, slowdown)
    times.push(await timeToScreen(page, key))
    // Read before the page closes, as the body of a response can no longer be fetched afterwards.
    // The size of the last run is the one that is kept.
    size = await kilobytesOf(scripts)
    await page.close()
  }
  return { size, time: median(times) }
}

/** The same data on the live map and on a bare one, and the glide with many fences and a long path. */
async function printLiveMap(browser: Browser) {
  for (const slowdown of [1, SLOW]) {
    const times: Record<'truck' | 'live' | 'bare', number[]> = { truck: [], live: [], bare: [] }
    for (let run = 0; run < RUNS; run++) {
      const live = await open(browser, slowdown)
      const { truck, all } = await timeToMap(live.page)
      times.truck.push(truck)
      times.live.push(all)
      await live.page.close()
      // Live and bare runs take turns, so a machine that grows slower meanwhile affects both sides
      // of the ratio.
      times.bare.push(await timeBareMap(browser, slowdown))
    }
    const [live, bare] = [median(times.live), median(times.bare)]
    const processor = slowdown === 1 ? 'this processor' : `${slowdown} times slower`
    console.log(`${processor.padEnd(22)} truck in sight after ${median(times.truck)} ms`)
    console.log(
      `${' '.repeat(22)} whole map after ${live} ms, a bare map after ${bare} ms (× ${(live / bare).toFixed(2)})`,
    )
  }
  console.log(`glide                  ${await framesOfGlide(browser)} frames a second`)
}

type Scripts = Map<string, Promise<number>>
type Opened = { page: Page; scripts: Scripts }

/** The simulated host with the system loaded, and the compressed size of each script that it loads. */
async function open(browser: Browser, slowdown = 1): Promise<Opened> {
  const page = await browser.newPage({ viewport: { width: 360, height: 640 } })
  const scripts: Scripts = new Map()
  // Has to listen before the page is opened, or the first scripts would be missed.
  page.on('response', response => {
    const { pathname } = new URL(response.url())
    // Counts the system's scripts alone: those of the bench pages lie under "/bench/assets/",
    // which the pattern does not match, and workers are left out.
    if (!/^\/assets\/.*\.m?js$/.test(pathname) || pathname.includes('worker')) return
    const size = response.body().then(body => gzipSync(body).length)
    scripts.set(pathname, size)
    // This only keeps a failure from going unhandled; the promise in the map still rejects for
    // whoever awaits it.
    size.catch(() => {}) // the page may be closed by now
  })
  await page.goto(`${address}/bench/host.html`)
  await page.waitForFunction(() => window.host)
  await page.evaluate(() => window.host.routeTo('')) // answered once the system has started
  // Slowed down only now, so starting the system takes no longer and is not part of what is timed.
  await slowDown(page, slowdown)
  return { page, scripts }
}

async function slowDown(page: Page, rate: number) {
  const browser = await page.context().newCDPSession(page)
  await browser.send('Emulation.setCPUThrottlingRate', { rate })
}

/** From the feature key until the module shows more than that it is loading. */
function timeToScreen(page: Page, key: string) {
  return page.evaluate(async key => {
    const { contentDocument } = document.querySelector('iframe')!
    const start = performance.now()
    // Not awaited, because the screen is what counts. The loop looks once a frame, so a time can
    // be late by about one frame.
    void window.host.routeTo(key)
    while (!contentDocument!.querySelector('#app :is(h1, h2, p, button)'))
      await new Promise(requestAnimationFrame)
    return performance.now() - start
  }, key)
}

/** From the feature key until the truck is in sight, and until the map has nothing more to draw. */
function timeToMap(page: Page) {
  return page.evaluate(async () => {
    const { contentWindow, contentDocument } = document.querySelector('iframe')!
    // The page and the iframe each count from their own timeOrigin, so both times are made
    // absolute before they are subtracted. With a start of 1500, a frame origin of 1200 and a mark
    // at 900, the map took 1200 + 900 - 1500 = 600 ms.
    const start = performance.timeOrigin + performance.now()
    void window.host.routeTo('gps_route')
    let truck = 0
    for (;;) {
      const now = performance.timeOrigin + performance.now() - start
      // Keeps the first time at which the marker was found; later rounds leave it alone.
      if (contentDocument!.querySelector('[data-marker]')) truck ||= now
      const [drawn] = contentWindow!.performance.getEntriesByName('map drawn')
      if (truck && drawn)
        return { truck, all: contentWindow!.performance.timeOrigin + drawn.startTime - start }
      await new Promise(requestAnimationFrame)
    }
  })
}

async function timeBareMap(browser: Browser, slowdown: number) {
  const session = Math.random().toString(36).slice(2)
  const page = await browser.newPage({ viewport: { width: 360, height: 640 } })
  await page.goto(`${address}/bench/bareMap.html`)
  await slowDown(page, slowdown)
  const time = await page.evaluate(
    async ([services, token, style]) => {
      const start = performance.now()
      // The page's own script is loaded by now, but the map library is imported inside this call
      // and so counts as part of the time.
      await window.drawBareMap(services, token, style)
      return performance.now() - start
    },
    [
      `${address}/services/${session}`,
      `token-${session}`,
      simulatorSettings(port).VITE_MAP_STYLE,
    ] as const,
  )
  await page.close()
  return time
}

async function framesOfGlide(browser: Browser) {
  const { page } = await open(browser)
  const path = Array.from({ length: 10_000 }, (_, i) => ({
    lat: 25.4 + i * 1e-4,
    lng: 74.6 + Math.sin(i / 50) / 100,
    time: 1_798_675_200 + i * 5,
    speed: 50,
  }))
  const geofences = Array.from({ length: 4000 }, (_, i) => ({
    name: `Yard ${i}`,
    centerLocation: [74.1 + (i % 63) / 60, 25 + Math.floor(i / 63) / 60],
    radius: 500,
    type: 'Yard',
  }))
  await page.evaluate(
    async ([followedPolyLine, geofences]) => {
      const answer = (data: unknown) => ({ body: { success: true, data } })
      const { services } = window.host
      // Both answers have to be in place before timeToMap opens the module that asks for them.
      await services.answer('/v2/vehicle/getPathDetail', answer({ followedPolyLine }))
      await services.answer(
        '/rest/orvane/geofences/list',
        answer({ geofences, totalCount: geofences.length }),
      )
    },
    [encodePath(path), geofences] as const,
  )
  await timeToMap(page)
  await page.waitForTimeout(3000)
  const frames = await page.evaluate(async () => {
    const { requests } = window.host.services
    const calls = () => requests.filter(({ path }) => path.endsWith('getCurrentLocation')).length
    const before = calls()
    // Counting begins at a new request for the truck's place, so each bench run starts at the same
    // point of the glide.
    while (calls() === before) await new Promise(requestAnimationFrame)
    const start = performance.now()
    let frames = 0
    // One pass lasts one frame, so 240 passes in the 4 seconds give 60 frames a second.
    for (; performance.now() - start < 4000; frames++) await new Promise(requestAnimationFrame)
    return frames / 4
  })
  await page.close()
  return Math.round(frames)
}

async function kilobytesOf(scripts: Scripts): Promise<number> {
  const sizes = await Promise.all(scripts.values())
  return Math.round(sizes.reduce((sum, size) => sum + size, 0) / 1024)
}

/**
 * Sorts a copy, and by number, as the default order would be that of text. Of 90, 95, 100, 120 and
 * 310 it gives 100, so one slow run does not count.
 */
const median = (times: number[]) =>
  Math.round(times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)]!)

declare global {
  interface Window {
    drawBareMap: (services: string, token: string, style: string) => Promise<void>
  }
}
