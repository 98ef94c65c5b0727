import { getMyFans, getMyFollowed, getMyLikes, getMyPostFavorites, type MyListEntry } from '../../src/api/chat/my-list'
import type { Member } from '../content/members'
import { follows } from '../member/follow'
import { answer, page } from '../host/answer'
import { perWorld, type World } from '../host/world'

function entryOf(world: World, me: Member, MemberID: number, ShowTime: string): MyListEntry {
  const { Nickname, ImagePath, TeacherInfo, ProvinceName } = world.members.find(member => member.MemberID === MemberID)!
  return {
    Nickname,
    ImagePath,
    RankIconPath: '',
    TeacherInfo: { IconPath: TeacherInfo?.IconPath },
    ProvinceName,
    ShowTime,
    IsFollowed: follows(world).some(follow => follow.MemberID === me.MemberID && follow.FollowMemberID === MemberID)
      ? 1
      : 0
  }
}

answer(getMyFollowed, ({ PageID, PageSize }, { world, member }) => {
  const all = follows(world)
    .filter(follow => follow.MemberID === member.MemberID)
    .map(({ FollowMemberID, time }) => ({ ...entryOf(world, member, FollowMemberID, `${time} 关注`), FollowMemberID }))
  return { List: page(all, PageID, PageSize), Count: all.length }
})

answer(getMyFans, ({ PageID, PageSize }, { world, member }) => {
  seenLists(world).add(`fans ${member.MemberID}`)
  const all = follows(world)
    .filter(follow => follow.FollowMemberID === member.MemberID)
    .map(({ MemberID, time }) => ({ ...entryOf(world, member, MemberID, time), MemberID }))
  return { List: page(all, PageID, PageSize), Count: all.length }
})

/** The lists that members have opened, as texts such as "likes 1001". Their entries no longer count as new. */
export const seenLists = perWorld(() => new Set<string>())

/** The latest likes and favourites of members' posts and comments, by the id of the author. */
type Attention = [MemberID: number, time: string, PostID: number, comment?: string, SourceStatusID?: number]
export const likes: Record<number, Attention[] | undefined> = {
  1001: [
    [1002, '2小时前', 3001],
    [2001, '今天 08:15', 3001, '苗期别急着浇水，先看看土有多湿。'],
    [1204, '昨天 19:42', 3002],
    [1207, '12-20', 3004, '我家也是这样，剪掉病叶以后好多了。', 3],
    [1209, '12-18', 3005, undefined, 2],
    [2002, '12-11', 3002]
  ],
  2001: [
    [1001, '今天 09:20', 3032],
    [1002, '昨天 20:05', 3015],
    [1206, '12-19', 3022]
  ]
}
export const favorites: Record<number, Attention[] | undefined> = {
  1001: [
    [1003, '今天 07:30', 3001],
    [1205, '12-21', 3002],
    [1210, '12-15', 3002]
  ],
  2001: [[1001, '今天 09:21', 3032]]
}

for (const [name, action, attention] of [
  ['likes', getMyLikes, likes],
  ['collect', getMyPostFavorites, favorites]
] as const) {
  answer(action, ({ PageID, PageSize }, { world, member }) => {
    seenLists(world).add(`${name} ${member.MemberID}`)
    const all = (attention[member.MemberID] ?? []).map(
      ([MemberID, time, PostID, CommentContent, SourceStatusID = 1]) => ({
        ...entryOf(world, member, MemberID, time),
        PostID,
        CommentContent,
        SourceStatusID,
        SourceName: CommentContent ? ('PostComment' as const) : ('Post' as const)
      })
    )
    return { List: page(all, PageID, PageSize), Count: all.length }
  })
}
