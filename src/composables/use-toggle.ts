import type { Reply } from '../api/action'
import { toggleCrop } from '../api/farm/category'
import { getGroupSettings, toggleTop, type GroupInfo } from '../api/talk/chatgroup'
import { toggleFollow } from '../api/member/follow'
import { getMemberBasicInfo } from '../api/member/member'
import {
  favoritePost,
  getCropHome,
  getMemberPosts,
  getPostDetail,
  getReplies,
  likeComment,
  likePost,
  type PostComment,
  type PostDetail
} from '../api/posts/post'
import { closeTeacherWork, openTeacherWork } from '../api/talk/teacher'
import { showToast } from '../platform/dialogs'
import { takeFailure } from '../platform/failures'
import { TransportError } from '../platform/network'
import { setState, state } from '../store'
import { askUntilKnown } from '../utils/ask-until-known'
import { flipFavorite, flipLike } from '../utils/posts/likes'
import { toLoginFun } from '../utils/member/session'

/**
 * Likes, favourites, follows, pinned groups, and whether a teacher takes consultations. On a tap the screen calls the one
 * it needs with the entry that it shows, as in `changeLike(post)`; whatever else is turned on and off goes by `toggle`.
 * The entry changes at once; when the service refuses, or cannot be reached, it is as before. Each completes with whether
 * the change stands. A guest signs in first.
 */

export interface Mark {
  /** the same for every place that shows it */
  name: string
  isOn: () => unknown
  flip: () => void
  /** turns it on or off at the service */
  send: () => Promise<Reply>
  /** what the service has of it: 0 or 1 */
  read: () => Promise<unknown>
}

/** What is being sent. A tap meanwhile shows at once too, and is sent in its turn. */
const underWay = new Set<string>()
/** A reply was lost, and the service could not be asked what it has. */
const unsure = new Set<string>()
/** When the last reply to it came. */
const replied = new Map<string, number>()

export async function toggle({ name, isOn, flip, send, read }: Mark): Promise<boolean> {
  if (!state.MemberID) {
    toLoginFun()
    return false
  }
  const before = Boolean(isOn())
  flip()
  if (underWay.has(name)) return false
  underWay.add(name)
  /** What the service has. Nobody knows after a lost reply: then it is asked before anything else is sent. */
  let known = unsure.has(name) ? undefined : before
  const ask = async () => {
    const held = await askUntilKnown(read)
    known = held === undefined || held === null ? undefined : Number(held) === 1
    return known !== undefined
  }
  try {
    for (let sent = 0; sent < 10; sent++) {
      if (known === undefined && !(await ask())) break
      const wanted = Boolean(isOn())
      if (known === wanted) break
      try {
        if ((await send()).Status !== 'Success') break
        known = wanted
      } catch (error) {
        if (!(error instanceof TransportError) || !error.mayHaveArrived) throw error
        takeFailure()
        known = undefined
      }
    }
  } finally {
    underWay.delete(name)
    replied.set(name, performance.now())
    if (known === undefined) {
      unsure.add(name)
      showToast('未连接到服务器')
    } else unsure.delete(name)
    if (Boolean(isOn()) !== (known ?? before)) flip()
  }
  return known !== undefined && known !== before
}

export const changeLike = (post: Pick<PostDetail, 'PostID' | 'IsLike' | 'LikeCount'>) =>
  toggle({
    name: `like ${post.PostID}`,
    isOn: () => post.IsLike,
    flip: () => flipLike(post),
    send: () => likePost({ PostID: post.PostID }),
    read: async () => (await getPostDetail({ PostID: post.PostID })).Data.Detail?.IsLike
  })

export const changeFavorite = (post: Pick<PostDetail, 'PostID' | 'IsFavorite' | 'FavoriteCount'>) =>
  toggle({
    name: `favorite ${post.PostID}`,
    isOn: () => post.IsFavorite,
    flip: () => flipFavorite(post),
    send: () => favoritePost({ PostID: post.PostID }),
    read: async () => (await getPostDetail({ PostID: post.PostID })).Data.Detail?.IsFavorite
  })

export const changeCommentLike = (comment: Pick<PostComment, 'PostID' | 'PostCommentID' | 'IsLike' | 'LikeCount'>) => {
  const { PostID, PostCommentID } = comment
  return toggle({
    name: `comment ${PostCommentID}`,
    isOn: () => comment.IsLike,
    flip: () => flipLike(comment),
    send: () => likeComment({ PostCommentID }),
    read: async () => (await getReplies({ PostID, PostCommentID, PageID: 1, PageSize: 1 })).Data.CommentDetail?.IsLike
  })
}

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
  toggle({
    name: `top ${ChatGroupID}`,
    isOn: () => Number(group.IsTop) === 1,
    flip: () => {
      group.IsTop = Number(group.IsTop) === 1 ? 0 : 1
    },
    send: () => toggleTop({ ChatGroupID }),
    read: async () => (await getGroupSettings({ ChatGroupID })).Data.IsTop
  })

/** What is followed, in an entry of its own. */
const following = (entry: { IsFollowed: 0 | 1 }) => ({
  isOn: () => entry.IsFollowed,
  flip: () => {
    entry.IsFollowed = entry.IsFollowed ? 0 : 1
  }
})
export const changeCropFollow = (entry: { IsFollowed: 0 | 1 }, CategoryID: number) =>
  toggle({
    name: `crop ${CategoryID}`,
    ...following(entry),
    send: () => toggleCrop({ CategoryID }),
    read: async () => (await getCropHome({ SharePostCategoryID: CategoryID })).Data.CategoryInfo?.CategoryIsFollowed
  })

export const changeWork = (teacher: { IsWork?: 0 | 1 }, TeacherID: number) =>
  toggle({
    name: `work ${TeacherID}`,
    isOn: () => teacher.IsWork,
    flip: () => {
      teacher.IsWork = teacher.IsWork ? 0 : 1
    },
    send: () => (teacher.IsWork ? openTeacherWork : closeTeacherWork)({ TeacherID }),
    read: async () => (await getMemberBasicInfo()).Data.TeacherInfo?.IsWork
  })

/** Whom the member has followed or left, and when. */
const followed = new Map<number, { IsFollowed: 0 | 1; time: number }>()
/** What was asked for at `since` may not know yet whom he has followed meanwhile. */
export function knowFollow(entry: { IsFollowed: 0 | 1; MemberID: number } | undefined, since: number): void {
  const last = entry && followed.get(entry.MemberID)
  if (last && last.time > since) entry.IsFollowed = last.IsFollowed
}

/** Follows a member, or stops following him. Lists that show him elsewhere learn of it by `followShare`. */
export async function changeFollow(entry: { IsFollowed: 0 | 1 }, FollowMemberID: number): Promise<boolean> {
  const isDone = await toggle({
    name: `follow ${FollowMemberID}`,
    ...following(entry),
    send: () => toggleFollow({ FollowMemberID }),
    read: async () => {
      const ofMember = { PublishMemberID: FollowMemberID, RecommendType: '', PageID: 1, PageSize: 1 }
      return (await getMemberPosts(ofMember)).Data.PublisherDetail?.IsFollowed
    }
  })
  if (!isDone) return false
  followed.set(FollowMemberID, { IsFollowed: entry.IsFollowed, time: performance.now() })
  setState('followShare', { id: FollowMemberID, type: entry.IsFollowed })
  return true
}
