import process from 'node:process'
import { parseArgs } from 'node:util'
import { installPackages } from './install.mjs'

const { values: { host } } = parseArgs({ options: { host: { type: 'boolean' } } })

installPackages()
const { createServer } = await import('vite')
const server = await createServer({ server: { port: Number(process.env.PORT) || undefined, host } })
// a fault in the sandbox is told now and not at the first tap
await server.ssrLoadModule('/sandbox/index.ts')
await server.listen()
console.log('\n  BrenvoLarkmoor is open:\n')
server.printUrls()
server.bindCLIShortcuts({ print: true })
