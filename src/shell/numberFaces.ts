import { STATIC_HOST } from '@/config'

const faces = { DINBold: 'D-DIN-Bold', DIN: 'DIN-Regular' }

/** The faces of all figures. They load when a page first shows one; until then, and without them, the phone's own face stands in. */
export function addNumberFaces(): void {
  for (const [name, file] of Object.entries(faces)) {
    const sources = [['woff2', 'woff2'], ['woff', 'woff'], ['ttf', 'truetype']].map(([ending, format]) => `url("${STATIC_HOST()}/css-ttf/${file}.${ending}") format("${format}")`)
    // one face for every weight: the phone makes it no bolder
    document.fonts.add(new FontFace(name, sources.join(), { weight: '1 1000', display: 'swap' }))
  }
}
