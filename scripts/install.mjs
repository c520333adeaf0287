import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, linkSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import process from 'node:process'
import { fileURLToPath } from 'node:url'
import { parseArgs } from 'node:util'
import { brotliDecompressSync } from 'node:zlib'

export const root = fileURLToPath(new URL('..', import.meta.url))
process.chdir(root)

const [major, minor] = process.versions.node.split('.').map(Number)
if (!(major === 20 && minor >= 19) && !(major === 22 && minor >= 13) && major < 24) {
  console.error(`This needs Node 20.19 or later, 22.13 or later, or from 24 on; here runs ${process.versions.node}.`)
  process.exit(1)
}

/** Parses the command line; unknown options end with a message in place of a stack trace. */
export function readOptions(config) {
  try {
    return parseArgs(config)
  } catch (error) {
    console.error(error.message)
    process.exit(1)
  }
}

/** Installs the packages, unless those of the lock file are installed already. */
export function installPackages() {
  const done = 'node_modules/.package-lock.json'
  if (existsSync(done) && statSync(done).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  console.log('Installing packages …')
  execFileSync('npm', ['ci', '--no-audit', '--no-fund'], { stdio: 'inherit' })
}

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
const onPath = () => names.flatMap(name => (process.env.PATH ?? '').split(':').map(folder => `${folder}/${name}`)).find(existsSync)
const runs = (command, args) => spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0

/** The path of a Chromium on this machine; if there is none, installs it with a font for Chinese. */
export async function findChromium() {
  const found = process.env.CHROMIUM_PATH || onPath()
  if (found) return found
  const { chromium } = await import('playwright-core')
  if (existsSync(chromium.executablePath())) return chromium.executablePath()

  console.log('Installing Chromium …')
  const sudo = process.getuid?.() === 0 ? [] : ['sudo', '-n']
  const apt = (...args) => runs([...sudo, 'apt-get', ...args][0], [...sudo, 'apt-get', ...args].slice(1))
  if (existsSync('/usr/bin/apt-get') && apt('update') && apt('install', '-y', '--no-install-recommends', 'chromium', 'fonts-noto-cjk') && onPath())
    return onPath()
  const cli = createRequire(import.meta.url).resolve('playwright-core/cli.js')
  if (runs(process.execPath, [cli, 'install', 'chromium'])) return chromium.executablePath()
  throw new Error('No Chromium: install one, or name it in the variable CHROMIUM_PATH.')
}

/** The path of the oldest Chromium that the app supports. A package brings it, compressed, for Linux on x64. */
export function oldestChromium() {
  const file = `${root}node_modules/@sparticuz/chromium/bin/chromium`
  if (!existsSync(file)) {
    const mine = `${file}-${process.pid}`
    writeFileSync(mine, brotliDecompressSync(readFileSync(`${file}.br`)), { mode: 0o755 })
    // several walks may begin at once; the first file stays, since a running browser starts further processes from it
    try { linkSync(mine, file) } catch {}
    rmSync(mine)
  }
  return file
}
