/*
 * Compares the lock file with npm's record of what is in `node_modules`, and runs a clean install
 * only when a needed package is absent or has another version.
 */
import { execFileSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'

/** Installs the packages of the lock file unless they are there. */
export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19)) {
    console.error(`Node ${process.versions.node} is too old: 20.19 or newer is needed`)
    process.exit(1)
  }
  const installed = packagesIn('node_modules/.package-lock.json')
  // The project's own entry has an empty path and is passed over. Optional packages may be absent
  // on this kind of machine, so they don't count either.
  const isMissing = ([path, { version, optional }]) =>
    path && !optional && installed[path]?.version !== version
  if (!Object.entries(packagesIn('package-lock.json')).some(isMissing)) return
  console.log('Installing packages …')
  execFileSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], { stdio: 'inherit' })
}

function packagesIn(file) {
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {}
}
