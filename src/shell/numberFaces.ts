import { STATIC_HOST } from '@/config'

const faces = { DINBold: 'D-DIN-Bold', DIN: 'DIN-Regular' }

/** The fonts for figures, loaded when a page first uses one; until then the phone's own font is shown. */
export function addNumberFaces(): void {
  for (const [name, file] of Object.entries(faces)) {
    const sources = [
      ['woff2', 'woff2'],
      ['woff', 'woff'],
      ['ttf', 'truetype'],
    ].map(([ending, format]) => `url("${STATIC_HOST()}/css-ttf/${file}.${ending}") format("${format}")`)
    // one file for all weights, so that the phone doesn't embolden it itself
    document.fonts.add(new FontFace(name, sources.join(), { weight: '1 1000', display: 'swap' }))
  }
}
