import { chainTime } from '@/common/date'

/** Whether a moment is within one of the windows "HH:MM-HH:MM", joined by ",". The bounds don't count. */
export function isWithin(windows: string | undefined, now: number): boolean {
  const time = chainTime(now).format('HH:mm:ss.SSS')
  return (windows ?? '').split(',').some(window => {
    const [start, end] = window.split('-')
    return !!start && !!end && `${start.trim()}:00.000` < time && time < `${end.trim()}:00.000`
  })
}

/** The beginning of the next window (HH:MM), and whether it is on the same day. */
export function nextOpening(windows: string | undefined, now: number): { time: string, today: boolean } {
  const starts = (windows ?? '').split(',').map(window => window.split('-')[0]!.trim()).filter(Boolean).sort()
  const next = starts.find(start => start > chainTime(now).format('HH:mm'))
  return { time: next ?? starts[0] ?? '', today: !!next }
}
