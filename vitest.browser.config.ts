import { defineConfig } from 'vitest/config'

// Stories in a real browser with the built app; run the build first.
export default defineConfig({
  // each worker starts a browser and a sandbox, while the unit tests run as well
  test: { include: ['tests/browser/*.walk.mjs'], maxWorkers: '50%', testTimeout: 300000, hookTimeout: 60000 },
})
