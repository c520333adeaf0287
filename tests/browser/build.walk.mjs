import assert from 'node:assert/strict'
import { spawnSync } from 'node:child_process'
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import process from 'node:process'
import { afterAll, beforeAll, it } from 'vitest'

let folder, files

beforeAll(() => {
  folder = mkdtempSync(path.join(tmpdir(), 'build-'))
  const { VITEST, NODE_ENV, ...env } = process.env
  const { status, stderr } = spawnSync(process.execPath, ['node_modules/vite/bin/vite.js', 'build', '--outDir', folder, '--logLevel', 'error'], { env: { ...env, VITE_COMPANY: 'Dairy of the setting', VITE_OF_THE_MACHINE: 'nobody else\'s business' } })
  assert.equal(status, 0, String(stderr))
  files = readdirSync(folder, { recursive: true, withFileTypes: true }).filter(file => file.isFile()).map(({ parentPath, name }) => readFileSync(path.join(parentPath, name), 'utf8'))
}, 300000)

afterAll(() => rmSync(folder, { recursive: true }))

it('takes the settings along, and nothing else of the machine that builds', () => {
  assert.ok(files.some(file => file.includes('Dairy of the setting')))
  assert.ok(!files.some(file => /VITE_OF_THE_MACHINE|nobody else's business/.test(file)))
})

it('brings the licence of whatever is bundled', () => {
  const licences = readFileSync(path.join(folder, 'licences.md'), 'utf8')
  for (const name of ['@vue/runtime-dom', 'vant', 'leaflet', 'dompurify']) assert.ok(licences.includes(`\n## ${name} - `), name)
})
