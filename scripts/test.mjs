/*
 * Runs lint, type check, unit tests and build side by side, starts the browser tests once the
 * build has passed, and exits with 1 if any step failed.
 */
import { spawn } from 'node:child_process'
import process from 'node:process'
import { findChromium, installPackages } from './install.mjs'

installPackages()
await findChromium()

/** Runs a command and prints its output at the end, so that several can run at the same time. */
function run(name, command, ...args) {
  const started = Date.now()
  return new Promise(resolve => {
    // The child writes to a pipe and cannot see whether a terminal shows its output, so the
    // environment tells it whether to use colours.
    const child = spawn(command, args, { env: { ...process.env, [process.stdout.isTTY ? 'FORCE_COLOR' : 'NO_COLOR']: '1' } })
    let said = ''
    child.stdout.on('data', data => { said += data })
    child.stderr.on('data', data => { said += data })
    // `close` comes after both streams have ended, so `said` is complete. A failed command
    // resolves to false instead of rejecting, so `Promise.all` still waits for the other reports.
    child.on('close', code => {
      console.log(`\n=== ${name}: ${code === 0 ? 'passed' : 'FAILED'} in ${((Date.now() - started) / 1000).toFixed(1)} s`)
      console.log(said.trim())
      resolve(code === 0)
    })
  })
}

/**
 * A failed build yields false in place of the browser tests, which counts as a failure below.
 */
const checks = await Promise.all([
  run('lint', 'npm', 'run', '-s', 'lint'),
  run('types', 'npm', 'run', '-s', 'types'),
  run('unit tests and flows', 'npx', 'vitest', 'run'),
  run('build', 'npx', 'vite', 'build').then(built => built && run('walks in a browser', 'npx', 'vitest', 'run', '--config', 'vitest.browser.config.ts')),
])
const passed = checks.every(Boolean)
console.log(`\n=== ${passed ? 'Everything passed' : 'FAILED: see the steps above'}`)
process.exit(passed ? 0 : 1)
