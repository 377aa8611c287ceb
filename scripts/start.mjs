// Serves the system in its simulated host. `--still` ignores edits, so that none disturbs a test.
import { installPackages } from './packages.mjs'

installPackages()
const { createServer } = await import('vite')

const port = Number(process.env.PORT || 5173)
const still = process.argv.includes('--still')
const server = await createServer({
  cacheDir: `node_modules/.vite/${port}`, // two servers would disturb each other's packages
  optimizeDeps: { entries: ['{.,simulator}/index.html', 'src/**/!(*.test).{ts,tsx}'] },
  server: { port, strictPort: true, ...(still && { hmr: false, watch: null }) },
})
await server.listen()
console.log(`The simulated host runs at http://localhost:${port}/`)
