import {
  getLessonsAfter,
  getPostGoods,
  getPostsAfter,
  getVoicesAfter,
  reportPosition,
  startMedia,
  type FollowingPosts,
  type PostsAfter
} from '../../src/api/posts/lesson'
import { answer, page, type Visit } from '../host/answer'
import { listedPosts, needPost, positions, postFor } from './post'

type Listed = ReturnType<typeof listedPosts>[number]
const holds =
  (...types: number[]) =>
  ({ PostContentList }: Listed) =>
    PostContentList.some(({ ContentTypeID }) => types.includes(ContentTypeID))

/** Returns the posts after `PostID` in its list, or the first ones if the list does not contain it. */
function postsAfter(
  visit: Visit,
  {
    PostID,
    Limit,
    ClickMemberID,
    ClickCategoryID,
    ShareType = 'allshare',
    RecommendType = 'all',
    Keywords
  }: PostsAfter,
  fits: (post: Listed) => boolean
): FollowingPosts {
  const all = listedPosts(visit, { ShareType, RecommendType, Keywords }).filter(
    post =>
      (fits(post) || post.PostID === Number(PostID)) &&
      (!Number(ClickMemberID) || post.MemberID === Number(ClickMemberID)) &&
      (!Number(ClickCategoryID) || post.CategoryID === Number(ClickCategoryID))
  )
  const rest = all.slice(all.findIndex(post => post.PostID === Number(PostID)) + 1).slice(0, Number(Limit))
  return { List: rest.map(post => postFor(visit, post)), LastPostID: rest.at(-1)?.PostID ?? 0 }
}
answer(getPostsAfter, (query, visit) => postsAfter(visit, query, holds(2, 4)))
/** True if the post is of the requested `kind`. From the favourites every post with a recording can be played. */
const isPlayable = (query: PostsAfter, kind: boolean, post: Listed) =>
  kind || (query.ShareType === 'favorite' && holds(3)(post))
answer(getLessonsAfter, (query, visit) =>
  postsAfter(visit, query, post => isPlayable(query, post.PostTypeID === 3, post))
)
answer(getVoicesAfter, (query, visit) =>
  postsAfter(visit, query, post => isPlayable(query, post.PostFormatID === 3, post))
)

for (const action of [startMedia, reportPosition]) {
  answer(action, ({ PostID, MediaPlayPosition }, { world, member }) => {
    if (MediaPlayPosition !== '') positions(world).set(`${member.MemberID} ${PostID}`, Number(MediaPlayPosition))
  })
}

answer(getPostGoods, ({ PostID, PageID, PageSize }, visit) => {
  const { PostGoodsList } = postFor(visit, needPost(visit.world, PostID))
  return { PostGoodsList: page(PostGoodsList, PageID, PageSize), GoodsCount: PostGoodsList.length }
})
