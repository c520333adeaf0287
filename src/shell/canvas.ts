/** Reads a picture for drawing, turned upright; rejects if the phone can't show it. */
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

/** A canvas as a picture file: PNG, or JPEG if `quality` is given (0 to 1). */
export function printCanvas(canvas: HTMLCanvasElement, quality?: number): Promise<Blob> {
  return new Promise((resolve, reject) =>
    canvas.toBlob(picture => (picture ? resolve(picture) : reject(new Error('The canvas gave no picture'))), quality ? 'image/jpeg' : 'image/png', quality),
  )
}

/** px; a shorter side up to this length isn't reduced, so that words on a screenshot stay sharp */
const SHARP = 1440
/** px in all; the canvas of every phone can hold that */
const LARGEST = 16000000

async function draw(file: Blob): Promise<File> {
  const image = await readPicture(file)
  const { width, height } = image
  const scale = Math.min(1, SHARP / Math.min(width, height), Math.sqrt(LARGEST / (width * height)))
  const canvas = Object.assign(document.createElement('canvas'), { width: Math.floor(width * scale), height: Math.floor(height * scale) })
  const pen = canvas.getContext('2d')!
  // a JPEG has no transparency
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(image, 0, 0, canvas.width, canvas.height)
  try {
    return new File([await printCanvas(canvas, 0.9)], 'picture.jpg', { type: 'image/jpeg' })
  } finally {
    // frees its memory, which some phones keep for long otherwise
    canvas.width = 0
  }
}

let drawing: (file: Blob) => Promise<Blob> = draw

/** For tests, which have no canvas. */
export function setDrawing(replacement = draw as typeof drawing): void { drawing = replacement }

let last: Promise<unknown> = Promise.resolve()

/** Draws a picture anew: upright, no larger than needed, and without the place, time and phone that the file names. Rejects if it can't. */
export function redraw(file: Blob): Promise<Blob> {
  // one after another, since several large ones are too much for a phone's memory
  const drawn = last.then(() => drawing(file))
  last = drawn.catch(() => {})
  return drawn
}
