/** A picture as the phone shows it, upright; rejects for what it can't show. */
export async function readPicture(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(file)
  try {
    const image = new Image()
    image.src = address
    await image.decode()
    return image
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** What stands on a canvas, as a file: a PNG, or a JPEG of some quality, from 0 to 1. */
export function printCanvas(canvas: HTMLCanvasElement, quality?: number): Promise<Blob> {
  return new Promise((resolve, reject) => canvas.toBlob(picture => picture ? resolve(picture) : reject(new Error('The canvas gave no picture')), quality ? 'image/jpeg' : 'image/png', quality))
}

/** px of the shorter side: the words on a screenshot stay as sharp as they are */
const SHARP = 1440
/** px in all, that the canvas of any phone can hold */
const LARGEST = 16000000

async function draw(file: Blob): Promise<File> {
  const image = await readPicture(file)
  const { width, height } = image
  const scale = Math.min(1, SHARP / Math.min(width, height), Math.sqrt(LARGEST / (width * height)))
  const canvas = Object.assign(document.createElement('canvas'), { width: Math.floor(width * scale), height: Math.floor(height * scale) })
  const pen = canvas.getContext('2d')!
  // a JPEG has nothing to see through
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(image, 0, 0, canvas.width, canvas.height)
  try {
    return new File([await printCanvas(canvas, 0.9)], 'picture.jpg', { type: 'image/jpeg' })
  } finally {
    // some phones keep its memory for long otherwise
    canvas.width = 0
  }
}

let drawing: (file: Blob) => Promise<Blob> = draw

/** Lets pictures be drawn by something else, where there is no canvas. */
export function setDrawing(replacement = draw as typeof drawing): void { drawing = replacement }

let last: Promise<unknown> = Promise.resolve()

/** The same picture, drawn anew: upright, no larger than needed, and without anything that the file said of its place, time or phone. Rejects for what can't be drawn. */
export function redraw(file: Blob): Promise<Blob> {
  // several large ones at once are too much for a phone's memory
  const drawn = last.then(() => drawing(file))
  last = drawn.catch(() => {})
  return drawn
}
