/** Notes with their octave, each half a beat long; "-" is a pause, "+" joins two notes. */
const tunes: Record<string, { beat: number, notes: string }> = {
  year: { beat: 0.62, notes: 'C4+E5 G5 C6 G5 A3+A5 G5 E5 - F3+A5 C6 A5 F5 G3+G5 - D5 - C4+E5 G5 C6 D6 A3+E6 D6 C6 - F3+A5 C6 G3+B5 D6 C4+C6 - G4 -' },
  school: { beat: 0.5, notes: 'G3+D5 G5 B5 G5 E3+E5 G5 B5 - C4+E5 G5 C6 G5 D4+F#5 A5 D6 - G3+D5 G5 B5 D6 E3+E6 B5 G5 - C4+C6 B5 A5 G5 D4+A5 F#5 G3+G5 -' },
}

/** samples for each second */
const RATE = 16000
const steps: Record<string, number> = { 'C': -9, 'D': -7, 'E': -5, 'F': -4, 'F#': -3, 'G': -2, 'A': 0, 'B': 2 }

/** The frequency of a note in Hz. */
function pitch(note: string): number {
  const [, name = '', octave] = note.match(/^(\D+)(\d)$/)!
  return 440 * 2 ** (steps[name]! / 12 + Number(octave) - 4)
}

const tongue = (hertz: number, time: number) => 2 * Math.PI * hertz * time
const ring = (hertz: number, time: number) =>
  Math.sin(tongue(hertz, time)) * Math.exp(-2.4 * time)
  + 0.3 * Math.sin(tongue(2 * hertz, time)) * Math.exp(-4.5 * time)
  + 0.12 * Math.sin(tongue(5.4 * hertz, time)) * Math.exp(-14 * time)

function wave(samples: Float32Array): ArrayBuffer {
  const file = new DataView(new ArrayBuffer(44 + 2 * samples.length))
  const write = (at: number, text: string) => [...text].forEach((letter, i) => file.setUint8(at + i, letter.charCodeAt(0)))
  write(0, 'RIFF')
  file.setUint32(4, 36 + 2 * samples.length, true)
  write(8, 'WAVEfmt ')
  for (const [at, value] of [[16, 16], [24, RATE], [28, 2 * RATE], [40, 2 * samples.length]] as const) file.setUint32(at, value, true)
  // header of a WAV file: uncompressed, one channel, two bytes for each sample
  for (const [at, value] of [[20, 1], [22, 1], [32, 2], [34, 16]] as const) file.setUint16(at, value, true)
  write(36, 'data')
  samples.forEach((sample, i) => file.setInt16(44 + 2 * i, Math.max(-1, Math.min(1, sample)) * 32767, true))
  return file.buffer
}

const played = new Map<string, ArrayBuffer>()

/** A tune as a sound file that can be looped. */
export function play(name: string): ArrayBuffer | undefined {
  if (!Object.hasOwn(tunes, name) || played.has(name)) return played.get(name)
  const { beat, notes } = tunes[name]!
  const cells = notes.split(' ')
  const length = Math.round(beat / 2 * RATE)
  const samples = new Float32Array(length * cells.length)
  cells.forEach((cell, index) => {
    for (const note of cell.split('+').filter(one => one !== '-')) {
      const hertz = pitch(note)
      for (let i = 0; i < 2 * RATE; i++) samples[(index * length + i) % samples.length]! += 0.22 * ring(hertz, i / RATE)
    }
  })
  played.set(name, wave(samples))
  return played.get(name)
}
