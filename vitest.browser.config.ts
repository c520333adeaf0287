import { defineConfig } from 'vitest/config'

// Walks through the built app in a real browser: build first.
export default defineConfig({
  // each worker brings a browser and a back end, and the unit tests run beside them
  test: { include: ['tests/browser/*.walk.mjs'], maxWorkers: '50%', testTimeout: 300000, hookTimeout: 60000 },
})
