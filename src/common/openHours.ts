import dayjs from 'dayjs'

/** Whether a moment lies strictly inside one of the windows "HH:MM-HH:MM", joined by ",", of its day. */
export function isWithin(windows: string | undefined, now: number): boolean {
  const time = dayjs(now).format('HH:mm:ss.SSS')
  return (windows ?? '').split(',').some(window => {
    const [start, end] = window.split('-')
    return !!start && !!end && `${start.trim()}:00.000` < time && time < `${end.trim()}:00.000`
  })
}
