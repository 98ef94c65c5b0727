import type { Reply } from '../api/action'
import { toggleCrop } from '../api/farm/category'
import { toggleTop, type GroupInfo } from '../api/talk/chatgroup'
import { toggleFollow } from '../api/member/follow'
import { favoritePost, likeComment, likePost, type PostComment, type PostDetail } from '../api/posts/post'
import { closeTeacherWork, openTeacherWork } from '../api/talk/teacher'
import { setState, state } from '../store'
import { flipFavorite, flipLike } from '../utils/posts/likes'
import { toLoginFun } from '../utils/member/session'

/**
 * Likes, favourites, follows, pinned groups, and whether a teacher takes consultations. A tap shows at once; when the
 * service refuses, or cannot be reached, it is taken back. Each completes with whether the change stands. A guest signs
 * in first.
 */

/** What waits for its reply. A tap meanwhile shows at once too, and is sent when the reply is there. */
const underWay = new Map<string, { isTappedAgain: boolean }>()
/** When the last reply to it came. */
const replied = new Map<string, number>()

async function toggle(name: string, flip: () => void, send: () => Promise<Reply>): Promise<boolean> {
  if (!state.MemberID) {
    toLoginFun()
    return false
  }
  flip()
  const running = underWay.get(name)
  if (running) {
    running.isTappedAgain = !running.isTappedAgain
    return false
  }
  const run = { isTappedAgain: false }
  underWay.set(name, run)
  let isDone = false
  try {
    do {
      run.isTappedAgain = isDone = false
      isDone = (await send()).Status === 'Success'
    } while (isDone && run.isTappedAgain)
  } finally {
    underWay.delete(name)
    replied.set(name, performance.now())
    if (!isDone && !run.isTappedAgain) flip()
  }
  return isDone
}

export const changeLike = (post: Pick<PostDetail, 'PostID' | 'IsLike' | 'LikeCount'>) =>
  toggle(
    `like ${post.PostID}`,
    () => flipLike(post),
    () => likePost({ PostID: post.PostID })
  )

export const changeFavorite = (post: Pick<PostDetail, 'PostID' | 'IsFavorite' | 'FavoriteCount'>) =>
  toggle(
    `favorite ${post.PostID}`,
    () => flipFavorite(post),
    () => favoritePost({ PostID: post.PostID })
  )

export const changeCommentLike = (comment: Pick<PostComment, 'PostCommentID' | 'IsLike' | 'LikeCount'>) =>
  toggle(
    `comment ${comment.PostCommentID}`,
    () => flipLike(comment),
    () => likeComment({ PostCommentID: comment.PostCommentID })
  )

/** What was asked for at `since` may not know yet how the member has marked a post meanwhile: one that is shown keeps its marks. */
export function keepMarks(post: PostDetail, shown: () => PostDetail[], since: number): PostDetail {
  const isNews = (name: string) => underWay.has(name) || (replied.get(name) ?? 0) > since
  const entry = [`like ${post?.PostID}`, `favorite ${post?.PostID}`].some(isNews)
    ? shown().find(({ PostID }) => PostID === post.PostID)
    : undefined
  if (!entry) return post
  const { IsLike, LikeCount, IsFavorite, FavoriteCount } = entry
  // The same entry, so that a refusal takes back what is seen.
  return Object.assign(entry, post, { IsLike, LikeCount, IsFavorite, FavoriteCount })
}

export const changeGroupTop = (group: Pick<GroupInfo, 'IsTop'>, ChatGroupID: string) =>
  toggle(
    `top ${ChatGroupID}`,
    () => {
      group.IsTop = Number(group.IsTop) === 1 ? 0 : 1
    },
    () => toggleTop({ ChatGroupID })
  )

const flipFollow = (entry: { IsFollowed: 0 | 1 }) => () => {
  entry.IsFollowed = entry.IsFollowed ? 0 : 1
}
export const changeCropFollow = (entry: { IsFollowed: 0 | 1 }, CategoryID: number) =>
  toggle(`crop ${CategoryID}`, flipFollow(entry), () => toggleCrop({ CategoryID }))

export const changeWork = (teacher: { IsWork?: 0 | 1 }, TeacherID: number) =>
  toggle(
    `work ${TeacherID}`,
    () => {
      teacher.IsWork = teacher.IsWork ? 0 : 1
    },
    () => (teacher.IsWork ? openTeacherWork : closeTeacherWork)({ TeacherID })
  )

/** Whom the member has followed or left, and when. */
const followed = new Map<number, { IsFollowed: 0 | 1; time: number }>()
/** What was asked for at `since` may not know yet whom he has followed meanwhile. */
export function knowFollow(entry: { IsFollowed: 0 | 1; MemberID: number } | undefined, since: number): void {
  const last = entry && followed.get(entry.MemberID)
  if (last && last.time > since) entry.IsFollowed = last.IsFollowed
}

/** Follows a member, or stops following him. Lists that show him elsewhere learn of it by `followShare`. */
export async function changeFollow(entry: { IsFollowed: 0 | 1 }, FollowMemberID: number): Promise<boolean> {
  const isDone = await toggle(`follow ${FollowMemberID}`, flipFollow(entry), () => toggleFollow({ FollowMemberID }))
  if (!isDone) return false
  followed.set(FollowMemberID, { IsFollowed: entry.IsFollowed, time: performance.now() })
  setState('followShare', { id: FollowMemberID, type: entry.IsFollowed })
  return true
}
