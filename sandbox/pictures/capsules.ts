/*
 * Draws a time capsule, shut or open, and a large sheet for a written wish, from a few shared
 * fragments. Glass, shell and papers are drawn around one origin where the two halves meet, so a
 * single placement moves, scales and tilts the shut capsule as a whole. The open one places glass
 * and shell separately.
 */
import { at, badge, BOLD, box, fade, lark, line, MIDDLE, oval, path, picture, shadow, spark, strewn, within, words } from './drawing'

/**
 * The dome rises from 0 to -170: 60 of straight side and a half circle of radius 110. The lower
 * half goes down to 200 with the same width, so the edges match at y = 0.
 */
const upper = 'M-110 0V-60A110 110 0 0 1 110-60V0z'
const lower = 'M-110 0H110V90A110 110 0 0 1-110 90z'
/**
 * The paper is centred on its own origin, so it turns around its middle.
 */
const note = (x: number, y: number, turn: number, paper: string) => at(x, y, box(-34, -24, 68, 48, 5, paper) + line('M-20-8H20M-20 6H8', '#c9a06a', 4), 1, turn)

/**
 * The fill is translucent to let the papers show through; the outline is a second path, as it has
 * no fill of its own.
 */
const glass = [
  path(upper, fade('right', '#b5dcee70', '#ffffff30', '#a3d0e670')) + path(upper, 'none', 'stroke="#ffffff" stroke-width="6"'),
  line('M-80-30V-64A80 80 0 0 1-40-130', '#ffffff', 12),
].join('')
/**
 * The band runs from -16 to 18 and covers the seam at 0, which is why the shell is painted after
 * the glass.
 */
const shell
  = path(lower, fade('right', '#f5b81f', '#ffe28a', '#ffd24a', '#e9a514'))
    + box(-118, -16, 236, 34, 14, fade('down', '#ffffff', '#e6dccd'))
    + at(0, 96, badge('#ffffff', '#ffc93c'), 1.05)
/**
 * Placed to lie inside the dome, and painted before the glass so that they appear behind it.
 */
const wishes
  = note(-44, -40, -18, '#fff6d9')
    + note(42, -56, 14, '#ffe0dc')
    + note(-6, -96, -4, '#dff0d8')
    + spark(-64, -92, '#ffd24a', 1.6)
    + spark(66, -104, '#ffd24a', 1.3)

/**
 * The entries are functions, so a picture is put together only when it is asked for, while the
 * fragments above are built once on loading.
 */
const capsules: Record<string, () => string> = {
  closed: () =>
    picture(
      600,
      600,
      shadow(300, 560, 170),
      strewn(9, [60, 60, 480, 380], (x, y, i) => spark(x, y, '#ffd24a', 1 + (i % 3) * 0.7)),
      at(300, 300, wishes + glass + shell, 1.28, 8),
    ),
  // The shell comes last: its rim starts at about 350 - 16 * 1.04 = 333 and hides the lower end of
  // the beam of light at 350.
  open: () =>
    picture(
      600,
      600,
      shadow(300, 560, 170),
      path('M190 350 60 30H540L410 350z', fade('down', '#ffe28a00', '#ffe28ab0')),
      strewn(12, [90, 40, 420, 300], (x, y, i) => spark(x, y, i % 2 ? '#ffd24a' : '#f58a80', 1 + (i % 3) * 0.7)),
      at(452, 164, glass, 0.86, 36),
      at(
        290,
        214,
        box(-92, -120, 184, 240, 10, '#fffdf8', 'stroke="#f0dfc0" stroke-width="3"')
        + at(0, -64, lark('#ffe9b0'), 0.6)
        + line('M-60-10H60M-60 20H60M-60 50H30', '#d9c19a', 6),
        1,
        -7,
      ),
      note(166, 240, -28, '#ffe0dc') + note(392, 312, 20, '#dff0d8'),
      at(300, 350, shell, 1.04),
    ),
  /** 1480 by 2944: the wish is written on the tilted paper; the white area at 550, 2380 is for a QR code of 395 by 400 */
  wishes: () =>
    picture(
      1480,
      2944,
      path('M0 0H1480V2944H0z', fade('down', '#bfe6cf', '#e9f7e4', '#ffe9ae')),
      strewn(34, [40, 60, 1400, 2200], (x, y, i) => spark(x, y, i % 2 ? '#ffffff' : '#ffd24a', 1.6 + (i % 4))),
      at(740, 250, badge(), 1.7),
      words(740, 520, 170, '#22563c', '我的心愿单', `${BOLD} ${MIDDLE}`) + words(740, 630, 56, '#22563c', '写给下个学期的自己', MIDDLE),
      at(
        0,
        0,
        [
          box(74, 924, 980, 1030, 30, '#3f8a6638') + box(60, 900, 980, 1030, 30, '#fffdf6'),
          line('M100 990H1000', '#f0d9a6', 5, 'stroke-dasharray="4 18"') + line('M100 1880H1000', '#f0d9a6', 5, 'stroke-dasharray="4 18"'),
          box(420, 870, 240, 62, 8, '#ffd24ac0'),
        ].join(''),
        1,
        -7.2,
      ),
      within('M0 1900H1480V2944H0z', oval(300, 2860, 900, 640, '#8fcf9c'), oval(1280, 2920, 800, 640, '#7cc08c')),
      at(1180, 2230, wishes + glass + shell, 1.25, 12),
      box(515, 2345, 465, 470, 40, '#ffffff'),
      words(747, 2884, 50, '#1f4a34', '扫码 埋下你的时间胶囊', `font-weight="600" ${MIDDLE}`),
    ),
}

/** A time capsule, 600 by 600: "closed" or "open"; and the paper for "wishes". */
export const capsule = (name: string): string | undefined => Object.hasOwn(capsules, name) ? capsules[name]!() : undefined
