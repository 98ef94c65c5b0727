import {
  addComment,
  addPlayerComment,
  addPlayerReply,
  addPost,
  addReply,
  blockPosts,
  deleteMyPost,
  favoritePost,
  getComments,
  getCropHome,
  getCropPosts,
  getFavoritePosts,
  getListedPost,
  getMemberPosts,
  getMyPost,
  getMyPosts,
  getPostDetail,
  getPostMenus,
  getPosts,
  getReplies,
  likeComment,
  likePost,
  modifyPost,
  unblockPosts,
  type Block,
  type CommentVerdict,
  type FeedFilter,
  type PostComment,
  type PostDetail,
  type PostMenu,
  type PostPage,
  type PostRecord
} from '../../src/api/posts/post'
import { followedCrops } from '../farm/category'
import { groupAbout } from '../chat/chatgroup'
import { consults } from '../chat/consult'
import { cropFamilies, cropOf } from '../content/crops'
import { findGoods, products } from '../content/goods'
import {
  authors,
  comments as firstComments,
  nothing,
  posts as firstPosts,
  type Comment,
  type Post
} from '../content/posts'
import { follows } from '../member/follow'
import { goodsListEntry } from '../goods/goods'
import { answer, page, refuse, type Visit } from '../host/answer'
import { hoursAgo, showTime } from '../host/times'
import { addMovement } from '../money/wallet'
import { perWorld, type World } from '../host/world'

const withTime = <Written extends { hours: number }>(written: Written[]) =>
  written.map(({ hours, ...entry }) => ({ ...structuredClone(entry), time: hoursAgo(hours) }))

/** All posts, with the time of publication. New ones are added at the end. */
export const posts = perWorld<StoredPost[]>(() => withTime(firstPosts))
export const comments = perWorld(() => withTime(firstComments))
type StoredPost = Omit<Post, 'hours'> & {
  time: number
  place?: Pick<PostDetail, 'ProvinceID' | 'CityID' | 'CountyID' | 'Location'>
}
type StoredComment = Omit<Comment, 'hours'> & { time: number }

/**
 * The members who have liked or saved a post or comment, by its id. They are added to the counts that the content
 * begins with.
 */
type Marks = Map<number, Set<number>>
const marks = perWorld(() => ({
  like: new Map([[3009, new Set([1001])]]) as Marks,
  favorite: new Map([
    [3009, new Set([1001])],
    [3015, new Set([1001])]
  ]) as Marks,
  comment: new Map() as Marks
}))
const markedBy = (all: Marks, id: number) => all.get(id) ?? new Set<number>()

function toggle(all: Marks, id: number, MemberID: number): void {
  const members = markedBy(all, id)
  if (!members.delete(MemberID)) members.add(MemberID)
  all.set(id, members)
}

const flag = (is: unknown): 0 | 1 => (is ? 1 : 0)
const has = (members: Set<number>, { visitor }: Visit) => flag(visitor && members.has(visitor.MemberID))
const isFollowed = ({ world, visitor }: Visit, MemberID: number) =>
  flag(follows(world).some(follow => follow.MemberID === visitor?.MemberID && follow.FollowMemberID === MemberID))
const authorOf = (world: World, MemberID: number) => world.members.find(member => member.MemberID === MemberID)!

/** The playback positions of lessons in seconds, by member and post. */
export const positions = perWorld(() => new Map<string, number>())

/** Returns a post with the fields that depend on the visitor, such as `IsLike`. */
export function postFor(visit: Visit, post: StoredPost): PostDetail {
  const { world } = visit
  const author = authorOf(world, post.MemberID)
  const crop = cropOf(post.CategoryID)
  const [likedBy, savedBy] = [markedBy(marks(world).like, post.PostID), markedBy(marks(world).favorite, post.PostID)]
  const under = comments(world).filter(({ PostID }) => PostID === post.PostID)
  const PostGoodsList = products
    .filter(({ name }) => post.goods.some(begin => name.startsWith(begin)))
    .map(product => ({ ...goodsListEntry(product), GoodsStatusID: 1 }))
  return {
    ...post,
    // Articles are HTML, in which the app expects full addresses.
    PostContentList: post.PostContentList.map(item => ({
      ...item,
      PostContent: item.PostContent.replaceAll('src="', `src="${world.base}/`)
    })),
    PublishNickname: author.Nickname,
    PublishImagePath: author.ImagePath,
    ProvinceName: author.ProvinceName,
    RankIconPath: '',
    TeacherInfo: author.TeacherInfo ?? {},
    IsFollowed: isFollowed(visit, post.MemberID),
    IsVideoPost: flag(post.PostContentList.some(({ ContentTypeID }) => ContentTypeID === 4)),
    CategoryName: crop?.CategoryName ?? '',
    IconPath: crop?.IconPath ?? '',
    ParentCategoryName: familyOf(post)?.CategoryName ?? '',
    ShowTime: showTime(post.time),
    PublishShowTime: showTime(post.time),
    Location: '',
    ProvinceID: 370000,
    CityID: 370700,
    CountyID: 370783,
    PostStatus: ['', '待审核', '已通过', '已驳回'][post.PostStatusID]!,
    PostGoodsList,
    GoodsCount: PostGoodsList.length,
    CommentCount: under.length,
    PostCommentList: under
      .filter(({ RootID }) => !RootID)
      .slice(0, 2)
      .map(comment => commentFor(visit, comment)),
    LikeCount: post.likes + likedBy.size,
    FavoriteCount: post.favorites + savedBy.size,
    IsLike: has(likedBy, visit),
    IsFavorite: has(savedBy, visit),
    MediaPlayPosition: positions(world).get(`${visit.visitor?.MemberID} ${post.PostID}`) ?? 0,
    ...post.place
  }
}

export function commentFor(visit: Visit, comment: StoredComment): PostComment {
  const { world } = visit
  const author = authorOf(world, comment.MemberID)
  const answered = comments(world).find(({ PostCommentID }) => PostCommentID === comment.ParentPostCommentID)
  const likedBy = markedBy(marks(world).comment, comment.PostCommentID)
  return {
    ...comment,
    Nickname: author.Nickname,
    ImagePath: author.ImagePath,
    TeacherInfo: author.TeacherInfo ?? {},
    ShowTime: showTime(comment.time),
    ProvinceName: author.ProvinceName,
    ReplyLevelID: answered?.RootID ? 2 : answered ? 1 : 0,
    ReplyNickname: answered ? authorOf(world, answered.MemberID).Nickname : '',
    ReplyCount: comments(world).filter(({ RootID }) => RootID === comment.PostCommentID).length,
    IsLike: has(likedBy, visit),
    LikeCount: comment.likes + likedBy.size
  }
}

const familyOf = ({ CategoryID }: Pick<StoredPost, 'CategoryID'>) =>
  cropFamilies.find(({ ChildList }) => ChildList.some(crop => crop.CategoryID === CategoryID))

/** The condition for each list of posts. Lists that are missing here contain all posts. */
const lists: Record<string, ((post: StoredPost, visit: Visit) => unknown) | undefined> = {
  follow: ({ MemberID }, visit) => isFollowed(visit, MemberID),
  knowledge: ({ isKnowledge }) => isKnowledge,
  favorite: ({ PostID }, visit) => has(markedBy(marks(visit.world).favorite, PostID), visit),
  playback: ({ PostContentList }) => PostContentList.some(({ ContentTypeID }) => ContentTypeID === 4)
}
const isPinned = ({ RecommendRankID }: StoredPost) => RecommendRankID > 20
const ranks: Record<string, ((post: StoredPost) => boolean) | undefined> = {
  top: isPinned,
  essence: ({ RecommendRankID }) => RecommendRankID === 11
}

/** The posts and authors that members have blocked. */
const blocks = perWorld((): (Block & { MemberID: number })[] => [])
const blockOf = ({ world, visitor }: Visit, BlockTypeID: number, SourceID: number | string) =>
  blocks(world).find(
    block =>
      block.MemberID === visitor?.MemberID &&
      block.BlockTypeID === Number(BlockTypeID) &&
      block.SourceID === Number(SourceID)
  )

answer(blockPosts, ({ BlockTypeID, SourceID }, visit) => {
  if (visit.member && !blockOf(visit, BlockTypeID, SourceID))
    blocks(visit.world).push({ BlockTypeID, SourceID: Number(SourceID), MemberID: visit.member.MemberID })
})
answer(unblockPosts, ({ BlockTypeID, SourceID }, visit) => {
  const block = visit.member && blockOf(visit, BlockTypeID, SourceID)
  if (block) blocks(visit.world).splice(blocks(visit.world).indexOf(block), 1)
})

/** The published posts of a list: the pinned ones, then the others, newest first. */
export function listedPosts(visit: Visit, { ShareType, RecommendType, Keywords = '' }: FeedFilter): StoredPost[] {
  const { world } = visit
  return posts(world)
    .filter(
      post =>
        post.PostStatusID === 2 &&
        !blockOf(visit, 1, post.PostID) &&
        !blockOf(visit, 2, post.MemberID) &&
        (lists[ShareType]?.(post, visit) ?? true) &&
        (ranks[RecommendType]?.(post) ?? true) &&
        [
          post.PostTitle,
          ...post.PostContentList.map(({ PostContent }) => PostContent),
          cropOf(post.CategoryID)?.CategoryName,
          authorOf(world, post.MemberID).Nickname
        ].some(text => text?.includes(Keywords))
    )
    .sort((a, b) => Number(isPinned(b)) - Number(isPinned(a)) || b.time - a.time)
}

/** Members who have opened the list of followed authors, which removes its red dot. */
export const followSeen = perWorld(() => new Set<number>())

answer(getPostMenus, ({ ShareType }, { world, visitor }) => {
  if (ShareType === 'follow' && visitor) followSeen(world).add(visitor.MemberID)
  const MenuList: PostMenu[] = [
    { Menu: 'allshare', MenuName: '农友分享', IsShow: 1, IsNotice: 0 },
    {
      Menu: 'follow',
      MenuName: '关注',
      IsShow: visitor ? 1 : 0,
      IsNotice: visitor && !followSeen(world).has(visitor.MemberID) ? 1 : 0
    },
    { Menu: 'knowledge', MenuName: '农技知识', IsShow: 1, IsNotice: 0 }
  ]
  return { MenuList }
})

answer(getPosts, ({ PageID, PageSize, CategoryID: family, ...filter }, visit) => {
  const all = listedPosts(visit, filter).filter(post => !family || familyOf(post)?.CategoryID === Number(family))
  return {
    List: page(all, PageID, PageSize).map(post => postFor(visit, post)),
    Count: all.length,
    ...(filter.ShareType === 'knowledge' && {
      KnowledgeCategoryList: cropFamilies
        .slice(0, 2)
        .map(({ CategoryID, CategoryName, IconPath }) => ({ CategoryID, CategoryName, IconPath }))
    })
  }
})

const postPage = (visit: Visit, all: StoredPost[], PageID: number, PageSize: number): PostPage => ({
  List: page(all, PageID, PageSize).map(post => postFor(visit, post)),
  Count: all.length
})

answer(getMyPosts, ({ PostStatusID, PageID, PageSize }, visit) => {
  const own = posts(visit.world)
    .filter(
      post =>
        post.MemberID === visit.member.MemberID && (!Number(PostStatusID) || post.PostStatusID === Number(PostStatusID))
    )
    .sort((a, b) => b.time - a.time)
  return postPage(visit, own, PageID, PageSize)
})
answer(getFavoritePosts, ({ RecommendType, PageID, PageSize }, visit) =>
  postPage(visit, visit.member && listedPosts(visit, { ShareType: 'favorite', RecommendType }), PageID, PageSize)
)

answer(deleteMyPost, ({ PostID }, { world, member }) => {
  const post = needPost(world, PostID)
  if (post.MemberID !== member.MemberID) throw refuse('只能删除自己的分享')
  posts(world).splice(posts(world).indexOf(post), 1)
})

/** How often a member's published posts have been liked and saved. */
export function attentionFor(world: World, MemberID: number) {
  const own = posts(world).filter(post => post.MemberID === MemberID && post.PostStatusID === 2)
  const sum = (all: Marks, first: (post: StoredPost) => number) =>
    own.reduce((total, post) => total + first(post) + markedBy(all, post.PostID).size, 0)
  return {
    likes: sum(marks(world).like, ({ likes }) => likes),
    favorites: sum(marks(world).favorite, ({ favorites }) => favorites)
  }
}

answer(getMemberPosts, ({ PublishMemberID, RecommendType, PageID, PageSize }, visit) => {
  const { world } = visit
  const author = authorOf(world, Number(PublishMemberID))
  if (!author) throw refuse('用户不存在')
  const { MemberID } = author
  const { likes, favorites } = attentionFor(world, MemberID)
  return {
    ...postPage(
      visit,
      listedPosts(visit, { ShareType: 'personal', RecommendType }).filter(post => post.MemberID === MemberID),
      PageID,
      PageSize
    ),
    PublisherDetail: {
      MemberID,
      PublishNickname: author.Nickname,
      PublishImagePath: author.ImagePath,
      RankIconPath: '',
      ProvinceName: author.ProvinceName,
      TeacherInfo: author.TeacherInfo ?? {},
      PersonalIntroduction: '',
      DouyinNumber: '',
      KuaishouNumber: '',
      ...authors[MemberID],
      IsFollowed: isFollowed(visit, MemberID),
      IsBlocked: flag(blockOf(visit, 2, MemberID)),
      FollowCount: follows(world).filter(follow => follow.MemberID === MemberID).length,
      FansCount: follows(world).filter(follow => follow.FollowMemberID === MemberID).length,
      BeLikeCount: likes,
      BeFavoriteCount: favorites
    }
  }
})

answer(getCropHome, ({ SharePostCategoryID }, { world, visitor }) => {
  const crop = cropOf(SharePostCategoryID)
  if (!crop) throw refuse('作物不存在')
  const { CategoryID } = crop
  const running = consults(world).find(
    consult =>
      consult.MemberID === visitor?.MemberID && consult.CategoryID === CategoryID && consult.ConsultStatusID !== 3
  )
  return {
    CategoryInfo: {
      ...crop,
      ParentID: familyOf(crop)!.CategoryID,
      CategoryIsFollowed: flag(followedCrops(world, visitor?.MemberID).includes(CategoryID)),
      hasPlan: flag(products.some(({ crops }) => crops?.includes(CategoryID)))
    },
    ...groupAbout(world, crop, visitor),
    ConsultDetail: running ? { ConsultID: running.ConsultID } : {}
  }
})
answer(getCropPosts, ({ CategoryID, PageID, PageSize, ...filter }, visit) =>
  postPage(
    visit,
    listedPosts(visit, filter).filter(post => !CategoryID || post.CategoryID === Number(CategoryID)),
    PageID,
    PageSize
  )
)

export function needPost(world: World, id: number | string): StoredPost {
  const post = posts(world).find(({ PostID }) => PostID === Number(id))
  if (!post) throw refuse('内容已被删除')
  return post
}

for (const action of [getPostDetail, getListedPost]) {
  answer(action, ({ PostID }, visit) => {
    const post = needPost(visit.world, PostID)
    if (post.PostStatusID !== 2) throw refuse('内容已被删除')
    return { Detail: postFor(visit, post) }
  })
}
answer(getMyPost, ({ PostID }, visit) => {
  const post = needPost(visit.world, PostID)
  if (post.MemberID !== visit.member.MemberID) throw refuse('内容已被删除')
  return { Detail: postFor(visit, post) }
})

answer(likePost, ({ PostID }, { world, member }) =>
  toggle(marks(world).like, needPost(world, PostID).PostID, member.MemberID)
)
answer(favoritePost, ({ PostID }, { world, member }) =>
  toggle(marks(world).favorite, needPost(world, PostID).PostID, member.MemberID)
)

function needComment(world: World, id: number | string): StoredComment {
  const comment = comments(world).find(({ PostCommentID }) => PostCommentID === Number(id))
  if (!comment) throw refuse('评论已被删除')
  return comment
}
answer(likeComment, ({ PostCommentID }, { world, member }) =>
  toggle(marks(world).comment, needComment(world, PostCommentID).PostCommentID, member.MemberID)
)

answer(getComments, ({ PostID, PageID, PageSize, NotPostCommentIDList = [] }, visit) => {
  const all = comments(visit.world).filter(comment => comment.PostID === Number(PostID) && !comment.RootID)
  const others = all.filter(({ PostCommentID }) => !NotPostCommentIDList.includes(PostCommentID))
  return { List: page(others, PageID, PageSize).map(comment => commentFor(visit, comment)), Count: all.length }
})
answer(getReplies, ({ PostCommentID, PageID, PageSize, NotPostCommentIDList = [] }, visit) => {
  const comment = commentFor(visit, needComment(visit.world, PostCommentID))
  const replies = comments(visit.world).filter(
    ({ RootID, PostCommentID: id }) => RootID === comment.PostCommentID && !NotPostCommentIDList.includes(id)
  )
  return {
    CommentDetail: comment,
    ReplyList: page(replies, PageID, PageSize).map(reply => commentFor(visit, reply)),
    ReplyCount: comment.ReplyCount
  }
})

/** Publishes a comment at once, unless it contains contact details. */
function write(visit: Visit, CommentContent: string, PostID: number, answered?: StoredComment): CommentVerdict {
  const { world, member } = visit
  if (!CommentContent.trim()) throw refuse('请输入评论内容')
  if (/微信|加我|\d{11}/.test(CommentContent))
    return { MessageBody: { result: 2, reason: '评论含有广告或联系方式，请修改后再发' } }
  const comment = {
    PostCommentID: Math.max(0, ...comments(world).map(({ PostCommentID: id }) => id)) + 1,
    PostID,
    MemberID: member.MemberID,
    CommentContent,
    likes: 0,
    time: Date.now(),
    RootID: answered?.RootID || answered?.PostCommentID || 0,
    ParentPostCommentID: answered?.PostCommentID ?? 0
  }
  comments(world).unshift(comment)
  return { MessageBody: { result: 1, reason: '' }, CommentDetail: commentFor(visit, comment) }
}
for (const action of [addComment, addPlayerComment]) {
  answer(action, ({ PostID, CommentContent }, visit) =>
    write(visit, CommentContent, needPost(visit.world, PostID).PostID)
  )
}
for (const action of [addReply, addPlayerReply]) {
  answer(action, ({ PostCommentID, CommentContent }, visit) => {
    const answered = needComment(visit.world, PostCommentID)
    return write(visit, CommentContent, answered.PostID, answered)
  })
}

/** Stores a post for review. `written` is the post that it replaces. */
function storePost(
  { world, member }: Visit,
  { PostTitle, PostContentList, GoodsIDList = [], CategoryID, Location, ...region }: PostRecord,
  written?: StoredPost
): void {
  if (!PostTitle.trim() || !PostContentList.length) throw refuse('请填写标题和内容')
  const PostID = written?.PostID ?? Math.max(...posts(world).map(post => post.PostID)) + 1
  const cover = PostContentList.find(({ ThumbImagePath }) => ThumbImagePath)
  const post: StoredPost = {
    PostFormatID: 2,
    PostTypeID: 1,
    RecommendRankID: 0,
    isKnowledge: false,
    likes: 0,
    favorites: 0,
    ...written,
    PostID,
    MemberID: member.MemberID,
    CategoryID: Number(CategoryID),
    PostTitle,
    ThumbImagePath: cover?.ThumbImagePath ?? written?.ThumbImagePath ?? '',
    PostContentList: PostContentList.map((item, place) => ({
      ...nothing,
      ContentTypeID: 1,
      ...item,
      PostID,
      PostContentID: PostID * 100 + place
    })),
    goods: GoodsIDList.flatMap(id => findGoods(id)?.product.name ?? []),
    PostStatusID: 1,
    RejectReason: '',
    time: Date.now(),
    place: {
      ProvinceID: Number(region.ProvinceID),
      CityID: Number(region.CityID),
      CountyID: Number(region.CountyID),
      Location
    }
  }
  posts(world).splice(written ? posts(world).indexOf(written) : posts(world).length, written ? 1 : 0, post)
}
answer(addPost, (record, visit) => {
  addMovement(visit.world, visit.member.MemberID, 'experience', 20, '发布帖子')
  return storePost(visit, record)
})
answer(modifyPost, ({ PostID, ...record }, visit) => {
  const post = needPost(visit.world, PostID)
  if (post.MemberID !== visit.member.MemberID) throw refuse('内容已被删除')
  storePost(visit, record, post)
})
