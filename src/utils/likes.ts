/** After the service has taken a like, or taken it back: it does not say which. */
export function flipLike(entry: { IsLike: 0 | 1; LikeCount: number }): void {
  entry.LikeCount += entry.IsLike ? -1 : 1
  entry.IsLike = entry.IsLike ? 0 : 1
}
