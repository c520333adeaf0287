import { defineConfig } from 'vitest/config'

// Walks through the built app in a real browser: build first.
export default defineConfig({
  test: { include: ['tests/browser/*.walk.mjs'], testTimeout: 120000, hookTimeout: 60000 },
})
