/** What the editor tells the member's own posts, below it, before it goes back. */
export interface ModeShare {
  /** A new post was published. */
  shareRefresh: () => unknown
  /** A post was edited. */
  shareModify: (post: { id: number | string; index?: number | string }) => unknown
}
