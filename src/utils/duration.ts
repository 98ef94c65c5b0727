const two = (value: number) => String(value).padStart(2, '0')

/** Formats a duration: 01:05, or 01:02:05. */
export function $getFormateTime(seconds?: number): string {
  const whole = Math.floor(seconds || 0)
  const hours = Math.floor(whole / 3600) % 24
  const rest = `${two(Math.floor(whole / 60) % 60)}:${two(whole % 60)}`
  return hours ? `${two(hours)}:${rest}` : rest
}
