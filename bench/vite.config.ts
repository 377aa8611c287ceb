/*
 * Builds the two bench pages, each from its own HTML entry.
 */
import { defineConfig } from 'vite'

export default defineConfig({
  build: { rolldownOptions: { input: ['bench/host.html', 'bench/bareMap.html'] } },
})
