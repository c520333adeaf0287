import process from 'node:process'
import { defineConfig } from 'vitest/config'

/** walks that try the build and the back end, and can do so in any browser */
const NOT_OF_BROWSER = ['build', 'mallRefused', 'mallUnanswered'].map(name => `tests/browser/${name}.walk.mjs`)

const test = { include: ['tests/browser/*.walk.mjs'], testTimeout: 300000, hookTimeout: 60000 }

// Stories in a real browser with the built app; run the build first.
export default defineConfig({
  test: {
    // each worker starts a browser and a sandbox, while the unit tests run as well
    maxWorkers: '50%',
    projects: [
      { test: { ...test, name: 'today' } },
      // the oldest Chromium that the app supports, of which there is a package for these machines only
      ...process.platform === 'linux' && process.arch === 'x64' ? [{ test: { ...test, name: 'oldest', provide: { oldest: true }, exclude: NOT_OF_BROWSER } }] : [],
    ],
  },
})
