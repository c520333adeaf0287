import process from 'node:process'
import { installPackages, readOptions } from './install.mjs'

const { values: { host, port = process.env.PORT } } = readOptions({ options: { host: { type: 'boolean' }, port: { type: 'string' } } })

installPackages()
const { createServer } = await import('vite')
const server = await createServer({ server: { port: Number(port) || undefined, host } })
// loads the sandbox now, so that an error in it shows at once
await server.ssrLoadModule('/sandbox/index.ts')
await server.listen()
console.log('\n  BrenvoLarkmoor is open:\n')
server.printUrls()
server.bindCLIShortcuts({ print: true })
