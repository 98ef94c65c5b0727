/** Converts the "rpx" values in a length (1/750 of the app's width) for use in an inline style. */
export function rpx(length: string): string {
  return length.replace(/(-?[\d.]+)rpx/g, 'calc($1 * var(--rpx))')
}
