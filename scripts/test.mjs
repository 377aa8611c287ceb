// Checks everything and ends with one line that sums it up.
import { spawnSync } from 'node:child_process'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { installChromium } from './chromium.mjs'
import { installPackages } from './packages.mjs'

installPackages()
await installChromium()

const reports = mkdtempSync(join(tmpdir(), 'test-reports-'))
const unitReport = join(reports, 'unit.json')
const browserReport = join(reports, 'browser.json')
// The browser tests' JSON reporter takes its file from this variable, which the child process
// inherits.
process.env.PLAYWRIGHT_JSON_OUTPUT_FILE = browserReport

/**
 * Each check runs to its end before the next starts, and a failed one doesn't stop the others.
 */
const checks = [
  run('biome', 'check'),
  run('tsc', '--noEmit'),
  run('vitest', 'run', '--reporter=default', '--reporter=json', `--outputFile.json=${unitReport}`),
  run('playwright', 'test', '--reporter=list,json'),
]

/**
 * A tool that ended before writing its report leaves undefined here, and its counts become 0
 * below.
 */
const unit = read(unitReport)
const browser = read(browserReport)?.stats
rmSync(reports, { recursive: true })
/**
 * A flaky test failed first and passed when tried again, so it counts as passed.
 */
const passed = (unit?.numPassedTests ?? 0) + (browser?.expected ?? 0) + (browser?.flaky ?? 0)
const failedTests = (unit?.numFailedTests ?? 0) + (browser?.unexpected ?? 0)
const failedChecks = checks.filter(succeeded => !succeeded).length // a check can fail without a test
/**
 * Failed tests also fail their check, so adding both would count them twice. Three failed tests in
 * one check give 3; a failed type check alone gives 1.
 */
const failed = Math.max(failedTests, failedChecks)
console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = failed ? 1 : 0

function run(tool, ...options) {
  console.log(`\n> ${tool}`)
  return spawnSync(`node_modules/.bin/${tool}`, options, { stdio: 'inherit' }).status === 0
}

function read(report) {
  return existsSync(report) ? JSON.parse(readFileSync(report, 'utf8')) : undefined
}
