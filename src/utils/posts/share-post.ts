import { state } from '../../store'
import { $appShare, platformCard } from '../share'

export const postPath = (PostID: number | string) =>
  `/page-share/share-detail/share-detail?MemberID=${state.MemberID || ''}&PostID=${PostID}`

export function sharePost(PostID: number | string): void {
  const { path, ...card } = platformCard(postPath(PostID))
  void $appShare({ ...card, miniProgram: { path } })
}
