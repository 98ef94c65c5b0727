/** Turns the "rpx" of a length that arrives as text (1/750 of the app's width) into what an inline style takes. */
export function rpx(length: string): string {
  return length.replace(/(-?[\d.]+)rpx/g, 'calc($1 * var(--rpx))')
}
