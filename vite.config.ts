import tailwindcss from '@tailwindcss/vite'
import { defineConfig, type Plugin } from 'vite'
import { simulator } from './simulator/vitePlugin.ts'

export default defineConfig({
  base: './', // a host may keep the page in any folder
  build: {
    modulePreload: { polyfill: false }, // web views know it
    chunkSizeWarningLimit: 1100, // the map library's
  },
  plugins: [tailwindcss(), simulator(), scriptLoader()],
  server: { port: Number(process.env.PORT ?? 5173), strictPort: true },
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
})

/** Puts `loadScript` in place of Vite's own helper, under the names that it gives to every `import()`. */
function scriptLoader(): Plugin {
  return {
    name: 'script-loader',
    enforce: 'pre',
    load(id) {
      if (id !== '\0vite/preload-helper.js') return
      return `
        import { loadScript } from '/src/toolkit/loadScript.ts'
        export const __vitePreload = loadScript
        export const __vitePreloadThunk = async (...args) => (await loadScript(...args))()`
    },
  }
}
