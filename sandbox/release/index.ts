/*
 * Offers a new version of the app and serves its package. `publishRelease` sets the version, the
 * settings endpoint compares it with the one the phone reports, and the download route streams the
 * file. Both build the package from the version alone, so the size and hash that are announced fit
 * the bytes that are sent.
 */
import type * as api from '../../src/api'
import { Buffer } from 'node:buffer'
import { createHash } from 'node:crypto'
import { app, open } from '../backEnd'
import { endCall } from '../endings'
import { state } from '../state'

/** A new version of the app. `forced`: older versions can't be used any more. */
interface Release { version?: string, forced?: boolean }

const latest = state(() => ({ version: '', forced: false }))

export function publishRelease({ version = '', forced = false }: Release): void {
  // Changes the kept object in place, since the endpoint and the reset hold on to that same
  // object. Without a version there is no update to offer.
  Object.assign(latest, { version, forced })
}

/** The package of a version; the simulated phone reads its first line. */
const packageOf = (version: string) => Buffer.concat([Buffer.from(`BrenvoLarkmoor ${version}\n`), Buffer.alloc(800_000)])

open.post<typeof api.compressAppVersionSettingInfo>('/corvel/app/version/setting/info/compressAppVersionSettingInfo', ({ body }) => {
  const { version, forced } = latest
  if (!version || version === body.versionNumber)
    return { needUpdate: false, showPrompt: false, forceVersion: 0, status: 1, description: '', fileInfo: '{"size":0}', apkUrl: '' }
  const file = packageOf(version)
  return {
    needUpdate: true,
    showPrompt: true,
    forceVersion: forced ? 1 : 0,
    status: forced ? 2 : 1,
    description: '早餐点单更快\n修复了一些问题',
    fileInfo: JSON.stringify({ size: file.length, sha256: createHash('sha256').update(file).digest('hex') }),
    apkUrl: `${body.type === 'ios' ? 'https://apps.example/brenvolarkmoor' : `/scrm/release/${version}.apk`}`,
  }
})

const PARTS = 10

/** Sent slowly, as over a mobile network. */
app.get('/scrm/release/:name', c => endCall(c.req, async () => {
  const file = packageOf(c.req.param('name').replace('.apk', ''))
  const size = Math.ceil(file.length / PARTS)
  let part = 0
  const stream = new ReadableStream({
    async pull(controller) {
      // Runs on the pull after the tenth part and ends the stream.
      if (part === PARTS) return controller.close()
      await new Promise(resolve => setTimeout(resolve, 60))
      // `++part` takes effect between the two arguments, so they are the start and end of one
      // part. 800021 bytes give nine parts of 80003 and a last one of 79994.
      controller.enqueue(new Uint8Array(file.subarray(part * size, ++part * size)))
    },
  })
  return c.body(stream, 200, { 'content-type': 'application/vnd.android.package-archive', 'content-length': String(file.length) })
}))
