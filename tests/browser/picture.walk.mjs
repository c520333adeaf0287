import assert from 'node:assert/strict'
import { Buffer } from 'node:buffer'
import { it } from 'vitest'
import { walk } from './customer.mjs'

/** The EXIF data of a photo taken at 30° 15′ 30″ N, whose pixels must be turned by a quarter. */
function exif() {
  const entry = (tag, type, count, value) => {
    const bytes = Buffer.alloc(12)
    bytes.writeUInt16BE(tag, 0)
    bytes.writeUInt16BE(type, 2)
    bytes.writeUInt32BE(count, 4)
    if (type === 3) bytes.writeUInt16BE(value, 8)
    else if (type === 2) bytes.write(value, 8)
    else bytes.writeUInt32BE(value, 8)
    return bytes
  }
  const folder = (...entries) => Buffer.concat([Buffer.from([0, entries.length]), ...entries, Buffer.alloc(4)])
  const latitude = Buffer.alloc(24)
  for (const [index, number] of [30, 1, 15, 1, 30, 1].entries()) latitude.writeUInt32BE(number, index * 4)
  // both folders are 30 bytes long; the first one begins at 8
  const data = Buffer.concat([
    Buffer.from('Exif\0\0MM\0*\0\0\0\b', 'latin1'),
    folder(entry(0x0112, 3, 1, 6), entry(0x8825, 4, 1, 38)),
    folder(entry(1, 2, 2, 'N'), entry(2, 5, 3, 68)),
    latitude,
  ])
  return Buffer.concat([Buffer.from([0xFF, 0xE1, 0, data.length + 2]), data])
}

/** A photo that is red on the left and blue on the right. */
async function photo(page, width, height) {
  const url = await page.evaluate(([width, height]) => {
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    const pen = canvas.getContext('2d')
    for (const [index, colour] of ['#f00', '#00f'].entries()) {
      pen.fillStyle = colour
      pen.fillRect(index * width / 2, 0, width / 2, height)
    }
    return canvas.toDataURL('image/jpeg')
  }, [width, height])
  const plain = Buffer.from(url.split(',')[1], 'base64')
  return Buffer.concat([plain.subarray(0, 2), exif(), plain.subarray(2)])
}

/** The published picture with its data. */
async function published(page, number) {
  const { bytes, ...seen } = await page.evaluate(async number => {
    const file = await (await fetch(`/scrm/file/pictures/${number}`)).blob()
    // the pixels as they are stored, without turning them
    const image = await createImageBitmap(file, { imageOrientation: 'none' })
    const pen = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height }).getContext('2d')
    pen.drawImage(image, 0, 0)
    const colour = (x, y) => { const [red, , blue] = pen.getImageData(x, y, 1, 1).data; return red > 200 ? 'red' : blue > 200 ? 'blue' : 'another' }
    return {
      size: [image.width, image.height],
      top: colour(image.width / 2, 9),
      bottom: colour(image.width / 2, image.height - 9),
      bytes: [...new Uint8Array(await file.arrayBuffer())],
    }
  }, number)
  return { ...seen, tellsMore: Buffer.from(bytes).includes('Exif') }
}

it('shows others a picture without its place, upright and no larger than needed', async () => {
  await walk('packageMy/pages/my-set/my-set', async customer => {
    const { page } = customer
    const sends = async (buffer, last = '从手机相册选择') => {
      await customer.taps('头像')
      // the first time the app explains why it needs the album
      if (last !== '从手机相册选择') await customer.taps('从手机相册选择')
      const [chooser] = await Promise.all([page.waitForEvent('filechooser'), customer.taps(last)])
      await chooser.setFiles({ name: 'IMG_2026.jpg', mimeType: 'image/jpeg', buffer })
    }
    await customer.sees('林小满')
    const taken = await photo(page, 4032, 3024)
    assert.ok(taken.includes('Exif'))
    await sends(taken, '下一步')
    await customer.sees('修改成功')
    assert.deepEqual(await published(page, 1), { size: [1440, 1920], top: 'red', bottom: 'blue', tellsMore: false })

    await customer.pass(3000)
    // a screenshot keeps its size, so that its text stays sharp
    await sends(await photo(page, 2532, 1170))
    await customer.sees('修改成功')
    assert.deepEqual((await published(page, 2)).size, [1170, 2532])

    await customer.pass(3000)
    await sends(Buffer.from('no picture'))
    await customer.sees('图片无法打开，请重新选择')
    // there is no third picture
    const third = await page.request.get(new URL('/scrm/file/pictures/3', page.url()).href)
    assert.doesNotMatch(third.headers()['content-type'], /image|octet/)
  }, { as: '13800000001' })
})
