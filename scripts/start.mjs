import process from 'node:process'
import { installPackages } from './install.mjs'

installPackages()
const { createServer } = await import('vite')
const server = await createServer({ server: { port: Number(process.env.PORT) || undefined } })
await server.listen()
console.log('\n  BrenvoLarkmoor is open:\n')
server.printUrls()
server.bindCLIShortcuts({ print: true })
