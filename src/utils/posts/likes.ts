/** A mark that the service turns on and off by one action: its reply does not say which. */
export function flipLike(entry: { IsLike: 0 | 1; LikeCount: number }): void {
  entry.LikeCount += entry.IsLike ? -1 : 1
  entry.IsLike = entry.IsLike ? 0 : 1
}

export function flipFavorite(entry: { IsFavorite: 0 | 1; FavoriteCount: number }): void {
  entry.FavoriteCount += entry.IsFavorite ? -1 : 1
  entry.IsFavorite = entry.IsFavorite ? 0 : 1
}
