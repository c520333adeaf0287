import type { Plugin } from 'vite'
import { readFileSync } from 'node:fs'

/** Their defaults in `src/config.ts` also work with a real back end. */
const WITH_DEFAULT = ['VITE_GIFT_CARD_PICTURE', 'VITE_YEAR_MUSIC', 'VITE_SCHOOL_MUSIC']

const lines = (title: string, names: string[]) => names.length ? `\n${[title, ...names].join('\n  ')}\n` : ''

/** Fails a build with only some of the settings, since the missing ones would lead to the sandbox. */
export const checkSettings: Plugin = {
  name: 'settings',
  apply: 'build',
  configResolved({ env, logger }) {
    const known = Array.from(readFileSync('src/config.ts', 'utf8').matchAll(/env\.(VITE_\w+)/g), ([, name]) => name!)
    const needed = known.filter(name => !WITH_DEFAULT.includes(name))
    const missing = needed.filter(name => !env[name])
    const strange = Object.keys(env).filter(name => name.startsWith('VITE_') && !known.includes(name) && name !== 'VITE_TEST_BUILD')
    const hint = lines('Nothing reads these, which may be misspelt:', strange)
    if (missing.length === needed.length) logger.info(`A build for the sandbox: no setting names another back end.${hint}`)
    else if (missing.length) throw new Error(`${lines('A build for a real back end needs these settings, which src/config.ts explains:', missing)}${hint}`)
  },
}
