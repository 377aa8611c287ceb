import tailwindcss from '@tailwindcss/vite'
import { defineConfig } from 'vite'
import { simulator } from './simulator/vitePlugin.ts'

export default defineConfig({
  base: './', // a host may keep the page in any folder
  build: {
    modulePreload: { polyfill: false }, // web views know it
    chunkSizeWarningLimit: 1100, // the map library's
  },
  plugins: [tailwindcss(), simulator()],
  server: { port: Number(process.env.PORT ?? 5173), strictPort: true },
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
})
