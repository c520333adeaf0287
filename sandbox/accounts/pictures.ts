/*
 * Takes image uploads from signed-in members and serves them back by number. Both routes share one
 * list, in which a picture's position is its address, so entries must never be removed or
 * reordered.
 */
import { memberOf } from '.'
import { app } from '../backEnd'
import { endCall } from '../endings'
import { written } from '../forms'
import { state } from '../state'

/** Uploaded pictures. */
const album = state(() => ({ files: [] as File[] }))

const LARGEST = 10 * 1024 * 1024

app.post('/scrm/file/public/kvoImg/:operation', c => endCall(c.req, async () => {
  if (!memberOf(c.req.header('token') ?? '', true)) return written({ code: 401, message: '登录已过期，请重新登录', data: null })
  const { files: file } = await c.req.parseBody()
  if (!(file instanceof File) || !/^image\/(?:png|jpeg|gif|webp)$/.test(file.type)) return written({ code: 500, message: '请选择图片文件', data: null })
  if (file.size > LARGEST) return written({ code: 500, message: '图片不能超过10M', data: null })
  // push returns the new length, so the first upload is number 1 and the route below subtracts 1
  // to find it at index 0.
  const stored = { path: `${new URL(c.req.url).origin}/scrm/file/pictures/${album.files.push(file)}` }
  return written({ code: 200, message: 'success', data: c.req.param('operation') === 'uploadProjectImg' ? stored : [stored] })
}))

app.get('/scrm/file/pictures/:number', async c => {
  const file = album.files[Number(c.req.param('number')) - 1]
  return file ? c.body(await file.arrayBuffer(), 200, { 'content-type': file.type, 'x-content-type-options': 'nosniff' }) : c.notFound()
})
