import { toggleCrop } from '../../api/farm/category'
import { toggleFollow } from '../../api/member/follow'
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
} from '../../api/posts/post'
import { setState } from '../../store'
import { toggle, type Mark } from '../use-toggle'

// Likes, favourites and follows. Screens pass the entry that they show.

/** Returns the changed count. The service may leave out a count of 0. */
const countWith = (change: 1 | -1, count: number) => (count || 0) + change

function flipLike(entry: { IsLike: 0 | 1; LikeCount: number }): void {
  entry.LikeCount = countWith(entry.IsLike ? -1 : 1, entry.LikeCount)
  entry.IsLike = entry.IsLike ? 0 : 1
}

const likeOf = (post: Pick<PostDetail, 'PostID' | 'IsLike' | 'LikeCount'>): Mark => ({
  name: `like ${post.PostID}`,
  isOn: () => post.IsLike,
  flip: () => flipLike(post),
  send: () => likePost({ PostID: post.PostID }),
  read: async () => (await getPostDetail({ PostID: post.PostID })).Data.Detail?.IsLike
})
export const changeLike = (post: Parameters<typeof likeOf>[0]) => toggle(likeOf(post))

const favoriteOf = (post: Pick<PostDetail, 'PostID' | 'IsFavorite' | 'FavoriteCount'>): Mark => ({
  name: `favorite ${post.PostID}`,
  isOn: () => post.IsFavorite,
  flip: () => {
    post.FavoriteCount = countWith(post.IsFavorite ? -1 : 1, post.FavoriteCount)
    post.IsFavorite = post.IsFavorite ? 0 : 1
  },
  send: () => favoritePost({ PostID: post.PostID }),
  read: async () => (await getPostDetail({ PostID: post.PostID })).Data.Detail?.IsFavorite
})
export const changeFavorite = (post: Parameters<typeof favoriteOf>[0]) => toggle(favoriteOf(post))

export const commentLikeOf = (
  comment: Pick<PostComment, 'PostID' | 'PostCommentID' | 'IsLike' | 'LikeCount'>
): Mark => {
  const { PostID, PostCommentID } = comment
  return {
    name: `comment ${PostCommentID}`,
    isOn: () => comment.IsLike,
    flip: () => flipLike(comment),
    send: () => likeComment({ PostCommentID }),
    read: async () => (await getReplies({ PostID, PostCommentID, PageID: 1, PageSize: 1 })).Data.CommentDetail?.IsLike
  }
}
export const changeCommentLike = (comment: Parameters<typeof commentLikeOf>[0]) => toggle(commentLikeOf(comment))

/** Returns the mark for following a member. `entry` is any record that shows it. */
export const followOf = (entry: { IsFollowed: 0 | 1 }, FollowMemberID: number): Mark => ({
  name: `follow ${FollowMemberID}`,
  isOn: () => entry.IsFollowed,
  flip: () => {
    entry.IsFollowed = entry.IsFollowed ? 0 : 1
  },
  send: () => toggleFollow({ FollowMemberID }),
  read: async () => {
    const ofMember = { PublishMemberID: FollowMemberID, RecommendType: 'all', PageID: 1, PageSize: 1 }
    return (await getMemberPosts(ofMember)).Data.PublisherDetail?.IsFollowed
  }
})
export async function changeFollow(entry: { IsFollowed: 0 | 1 }, FollowMemberID: number): Promise<boolean> {
  if (!(await toggle(followOf(entry, FollowMemberID)))) return false
  setState('followShare', { id: FollowMemberID, type: entry.IsFollowed })
  return true
}

/** Returns all marks that a post in a list contains. */
export const marksOfPost = (post: PostDetail): Mark[] => [
  likeOf(post),
  favoriteOf(post),
  followOf(post, post.MemberID),
  ...(post.PostCommentList ?? []).map(commentLikeOf)
]

export const cropFollowOf = (crop: { CategoryID: number; CategoryIsFollowed: 0 | 1 }): Mark => ({
  name: `crop ${crop.CategoryID}`,
  isOn: () => crop.CategoryIsFollowed === 1,
  flip: () => {
    crop.CategoryIsFollowed = crop.CategoryIsFollowed === 1 ? 0 : 1
  },
  send: () => toggleCrop({ CategoryID: crop.CategoryID }),
  read: async () => (await getCropHome({ SharePostCategoryID: crop.CategoryID })).Data.CategoryInfo?.CategoryIsFollowed
})
export const changeCropFollow = (crop: Parameters<typeof cropFollowOf>[0]) => toggle(cropFollowOf(crop))
