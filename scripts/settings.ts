import type { Plugin } from 'vite'
import { readFileSync } from 'node:fs'

/** Their defaults in `src/config.ts` also work with a real back end. */
const WITH_DEFAULT = ['VITE_GIFT_CARD_PICTURE', 'VITE_YEAR_MUSIC', 'VITE_SCHOOL_MUSIC']

const HERE = /^(?:http|ws):\/\/(?:localhost|127\.0\.0\.1)[:/]/

/** What is wrong with a setting. Never says its value, which can be a secret. */
function fault(name: string, value: string): string | undefined {
  if (/_ENCRYPT_/.test(name)) return value.length === 16 ? undefined : 'has to have 16 characters'
  if (!/_(?:HOST|URL|ADDRESS|SCRIPT|PICTURE|MUSIC|TILES)$/.test(name)) return
  const scheme = name === 'VITE_WS_ADDRESS' ? 'wss' : 'https'
  if (!URL.canParse(value) || !(value.startsWith(`${scheme}://`) || HERE.test(value))) return `has to begin with ${scheme}://`
  if (name === 'VITE_WS_ADDRESS' && !/[/?=]$/.test(value)) return 'has to end with /, ? or =, since the token follows'
  if (name.endsWith('_HOST') && value !== new URL(value).origin) return 'has to end with its host, without a path or a slash'
  if (name.endsWith('_URL') && value.endsWith('/')) return 'has to end without a slash'
  if (name.endsWith('_TILES') && !['{x}', '{y}', '{z}'].every(part => value.includes(part))) return 'has to contain {x}, {y} and {z}'
}

const lines = (title: string, names: string[]) => names.length ? `\n${[title, ...names].join('\n  ')}\n` : ''

/** Fails a build with only some of the settings, since the missing ones would lead to the sandbox, and one with settings that can't work. */
export const checkSettings: Plugin = {
  name: 'settings',
  apply: 'build',
  configResolved({ env, mode, logger }) {
    const known = Array.from(readFileSync('src/config.ts', 'utf8').matchAll(/env\.(VITE_\w+)/g), ([, name]) => name!)
    const set = known.filter(name => env[name])
    const strange = Object.keys(env).filter(name => name.startsWith('VITE_') && !known.includes(name) && name !== 'VITE_TEST_BUILD')
    const hint = lines('Nothing reads these, which may be misspelt:', strange)
    // another mode has a file of settings, which may have the wrong name
    if (!set.length && mode === 'production') return logger.info(`A build for the sandbox: no setting names another back end.${hint}`)
    const missing = known.filter(name => !env[name] && !WITH_DEFAULT.includes(name))
    const wrong = set.flatMap(name => fault(name, env[name]) ? `${name} ${fault(name, env[name])}` : [])
    const complaint
      = lines('A build for a real back end needs these settings, which src/config.ts explains:', missing) + lines('These settings can\'t work:', wrong)
    if (complaint) throw new Error(complaint + hint)
  },
}
