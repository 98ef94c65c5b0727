import { toggleFollow } from '../api/follow'
import { showToast } from '../platform/dialogs'

/** Follows or unfollows a member and says so; the entry changes when the service has agreed. */
export async function changeFollow(entry: { IsFollowed: 0 | 1 }, FollowMemberID: number): Promise<void> {
  const { Status } = await toggleFollow({ FollowMemberID })
  if (Status !== 'Success') return showToast('操作失败')
  showToast(entry.IsFollowed ? '已取消关注' : '关注成功')
  entry.IsFollowed = entry.IsFollowed ? 0 : 1
}
