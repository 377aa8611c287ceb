import { defineConfig } from 'vitest/config'

// A test that draws or touches the page starts with `// @vitest-environment jsdom`.
export default defineConfig({
  test: {
    include: ['{src,simulator,scripts}/**/*.test.{ts,tsx}'],
    setupFiles: ['./vitest.setup.ts'],
    restoreMocks: true,
    unstubGlobals: true,
  },
})
