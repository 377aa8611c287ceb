// Serves the built system, its simulated host and the pages of the browser tests.
import { mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

const port = Number(process.env.PORT)
// Set before Vite is loaded, so that it and its plugins find the mode from the start.
process.env.NODE_ENV = 'production'
const { build, preview, runnerImport } = await import('vite')
const { simulatorSettings } = (await runnerImport('./simulator/vitePlugin.ts')).module
Object.assign(process.env, simulatorSettings(port))

const outDir = mkdtempSync(join(tmpdir(), 'browser-tests-'))
// Only synchronous work still runs at exit, hence the synchronous removal.
process.on('exit', () => rmSync(outDir, { recursive: true, force: true }))
// A signal by itself ends Node without the exit event, and the built folder would stay behind.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit())

const filesIn = (folder, ending) =>
  readdirSync(folder)
    .filter(name => name.endsWith(ending))
    .map(name => join(folder, name))
/** Scripts that a test loads into the running system, under their own names. */
const inSystem = filesIn('e2e/inSystem', '')
await build({
  logLevel: 'error',
  build: {
    outDir,
    minify: false,
    rolldownOptions: {
      input: ['index.html', 'simulator/index.html', ...filesIn('e2e/pages', '.html'), ...inSystem],
      preserveEntrySignatures: 'exports-only',
      output: {
        // Tests import these scripts by a fixed address, so `e2e/inSystem/uploadFile.ts` becomes
        // `e2e/inSystem/uploadFile.js` without a hash. Module ids are full paths, so the relative
        // ones are compared with their ends.
        entryFileNames: ({ facadeModuleId }) =>
          inSystem.some(path => facadeModuleId?.endsWith(path))
            ? 'e2e/inSystem/[name].js'
            : 'assets/[name]-[hash].js',
      },
    },
  },
})
// A taken port must fail here: the tests look for the server at this one.
await preview({ build: { outDir }, preview: { port, strictPort: true } })
