/** px; the screen shows it smaller than it is kept */
export const POSTER = { width: 1320, height: 1440 }

const RED = '#D42A2A'

/** What lies on the paper, from back to front. */
const parts = (card: number): [picture: string, x: number, y: number, width: number, height: number][] => [
  ['omen-paper', 0, 0, POSTER.width, POSTER.height],
  [`omen-${card}`, 92, 656, 1040, 492],
  ['omen-code', 480, 480, 440, 254],
  ['omen-milk', 816, 440, 500, 760],
]

async function load(name: string): Promise<HTMLImageElement> {
  const image = new Image()
  image.src = `/pictures/${name}.svg`
  await image.decode()
  return image
}

/** Draws the card for a member's coming year. Nothing is drawn before all of it is there. */
export async function drawPoster(canvas: HTMLCanvasElement, card: number, year: number, [month = '', day = '']: string[]): Promise<void> {
  const pictures = await Promise.all(parts(card).map(async ([name, ...place]) => ({ image: await load(name), place })))
  const pen = canvas.getContext('2d')!
  for (const { image, place } of pictures) pen.drawImage(image, ...place as [number, number, number, number])
  pen.font = '600 48px "DIN Alternate", sans-serif'
  pen.fillStyle = RED
  pen.fillText(String(year), 116, 548)
  pen.fillText(month, 280, 548)
  pen.fillText(day, 380, 548)
}

export function toPicture(canvas: HTMLCanvasElement): Promise<Blob> {
  return new Promise((resolve, reject) => canvas.toBlob(blob => blob ? resolve(blob) : reject(new Error('The canvas gave no picture'))))
}
