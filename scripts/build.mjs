// Makes the page for a real host, in `dist/`.
import { installPackages } from './packages.mjs'

installPackages()
const { build } = await import('vite')
await build()
