// Prints script sizes and times of the production build.
import { installChromium } from './chromium.mjs'
import { installPackages } from './packages.mjs'

installPackages()
await installChromium()
const { runnerImport } = await import('vite')
await (await runnerImport('./bench/bench.ts')).module.bench()
process.exit() // the servers would go on
