import { defineConfig } from 'vitest/config'
import { workers } from './scripts/workers.ts'

// A test that draws or touches the page starts with `// @vitest-environment jsdom`.
export default defineConfig({
  test: {
    include: ['{src,simulator,scripts}/**/*.test.{ts,tsx}'],
    setupFiles: ['./vitest.setup.ts'],
    maxWorkers: workers,
    restoreMocks: true,
    unstubGlobals: true,
  },
})
