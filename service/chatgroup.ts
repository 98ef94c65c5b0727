/*
 * Keeps the chat groups and the members' places in them, and answers the calls to join, list,
 * count and read. A place ties one member to one group, and its status decides where it counts:
 * lists, unread sums and reading take in status 2 alone, while status 1 feeds the count of
 * applications for whoever leads the group. Places arise by applying or by following a crop. The
 * code relies on `perWorld` giving back the same arrays for the same world, since it pushes to
 * them and edits their entries in place.
 */
import type { CropCategory } from '../src/api/category'
import { applyToJoin, getJoinedChatGroups, getTeacherGroupStat, getVerifyCount, readGroupMessages } from '../src/api/chatgroup'
import type { LastMessage } from '../src/api/message'
import { cropOf } from './content/crops'
import type { Member } from './content/members'
import { answer, refuse } from './host/answer'
import { minutesAgo, showTime } from './host/times'
import { perWorld, type World } from './host/world'

interface Group { ChatGroupID: number; GroupName: string; GroupIconPath: string; MemberCount: number; time: number; LastMessage?: LastMessage }

export const groups = perWorld((): Group[] => [
  {
    ChatGroupID: 1, GroupName: '寿光番茄交流群', GroupIconPath: 'crop/tomato.png', MemberCount: 286, time: minutesAgo(4),
    LastMessage: { MessageFormatID: 1, MessageContent: '陈老师，叶子背面有白毛是什么病？', Nickname: '李春梅' }
  },
  {
    ChatGroupID: 2, GroupName: '黄瓜种植技术群', GroupIconPath: 'crop/cucumber.png', MemberCount: 158, time: minutesAgo(50),
    LastMessage: { MessageFormatID: 3, ResourceDuration: 12, Nickname: '张铁柱' }
  },
  {
    ChatGroupID: 3, GroupName: '设施蔬菜交流群', GroupIconPath: 'crop/pepper.png', MemberCount: 93, time: minutesAgo(300),
    LastMessage: { MessageFormatID: 2, Nickname: '吴满仓' }
  },
  { ChatGroupID: 4, GroupName: '西瓜高产交流群', GroupIconPath: 'crop/watermelon.png', MemberCount: 67, time: minutesAgo(1500) }
])

/** A member's place in a group. ChatGroupMemberStatusID 1: he has applied; 2: he belongs to it; 3: he was refused. */
interface Place { ChatGroupID: number; MemberID: number; ChatGroupMemberStatusID: 1 | 2 | 3; leads?: boolean; UnreadCount: number; IsCalled: 0 | 1 }

/**
 * `more` is spread last, so it can override the defaults: without it the member belongs to the
 * group and has nothing unread.
 */
const place = (ChatGroupID: number, MemberID: number, UnreadCount = 0, more: Partial<Place> = {}): Place => (
  { ChatGroupID, MemberID, ChatGroupMemberStatusID: 2, UnreadCount, IsCalled: 0, ...more })
export const places = perWorld(() => [
  place(1, 1001, 5, { IsCalled: 1, leads: true }), place(4, 1001, 0, { ChatGroupMemberStatusID: 1 }),
  place(1, 1002, 2),
  place(1, 2001, 12, { IsCalled: 1 }), place(2, 2001, 3), place(3, 2001),
  place(1, 1204, 0, { ChatGroupMemberStatusID: 1 }), place(1, 1207, 0, { ChatGroupMemberStatusID: 1 })
])

/** The groups that a member belongs to, each with his place in it. */
const joinedBy = (world: World, member?: Member) => places(world).filter(({ MemberID, ChatGroupMemberStatusID }) => MemberID === member?.MemberID && ChatGroupMemberStatusID === 2)
  .map(own => ({ ...own, ...groups(world).find(({ ChatGroupID }) => ChatGroupID === own.ChatGroupID)! }))

/** Who begins to follow a crop joins its groups. A group bears the picture of its crop. */
export function joinGroupsAbout(world: World, { MemberID }: Member, crops: number[]): void {
  const pictures = crops.map(id => cropOf(id)!.IconPath)
  for (const group of groups(world)) {
    // A place of any status counts, so following a crop does not approve a pending application:
    // 1001 keeps status 1 in group 4 even if he follows watermelon, 302.
    const isIn = places(world).some(known => known.ChatGroupID === group.ChatGroupID && known.MemberID === MemberID)
    if (isIn || !pictures.includes(group.GroupIconPath)) continue
    places(world).push(place(group.ChatGroupID, MemberID))
    group.MemberCount++
  }
}

/** The group about a crop, and the visitor's place in it. Every other group lets in whoever asks. */
export function groupAbout(world: World, { IconPath }: CropCategory, visitor?: Member) {
  const group = groups(world).find(({ GroupIconPath }) => GroupIconPath === IconPath)
  // Without a group, `own` is undefined as well, and both details come out empty.
  const own = group && places(world).find(known => known.ChatGroupID === group.ChatGroupID && known.MemberID === visitor?.MemberID)
  // Odd ids need approval: group 1 gives 1 and group 2 gives 0. ChatGroupMemberID joins both
  // numbers, so 2001 in group 1 gets 12001, which stays unique while MemberID is below 10000.
  return {
    ChatGroupDetail: group ? { ChatGroupID: group.ChatGroupID, IsNeedVerify: group.ChatGroupID % 2 ? 1 as const : 0 as const } : {},
    ChatGroupMemberDetail: own ? { ChatGroupMemberID: own.ChatGroupID * 10000 + own.MemberID, ChatGroupMemberStatusID: own.ChatGroupMemberStatusID } : {}
  }
}

answer(applyToJoin, ({ ChatGroupID }, { world, member }) => {
  const group = groups(world).find(known => known.ChatGroupID === Number(ChatGroupID))
  if (!group) throw refuse('群聊不存在')
  // A refused applicant still has a place, so he cannot apply again either.
  if (places(world).some(known => known.ChatGroupID === group.ChatGroupID && known.MemberID === member.MemberID)) throw refuse('您已申请过该群')
  // The odd and even rule of `groupAbout` applies here too: status 1 waits, status 2 belongs at
  // once.
  places(world).push(place(group.ChatGroupID, member.MemberID, 0, { ChatGroupMemberStatusID: group.ChatGroupID % 2 ? 1 : 2 }))
})

// With no visitor `joinedBy` finds nothing, so the mapping that needs `visitor!` never runs.
answer(getJoinedChatGroups, (_params, { world, visitor }) => joinedBy(world, visitor).map(({ time, LastMessage, ...group }) => (
  { ...group, GroupTag: `group${group.ChatGroupID}`, GroupMemberTag: visitor!.ImUser, TimeStr: showTime(time), LastMessage: { ...LastMessage, MessageTypeID: 2, ChatGroupMessageID: 10 } })))

answer(getTeacherGroupStat, (_params, { world, member }) => {
  const GroupList = joinedBy(world, member)
  // Teacher 2001 starts with 12, 3 and 0 unread, which gives 3 groups, 2 of them unread, and 15
  // messages.
  return {
    GroupList, GroupCount: GroupList.length, UnreadGroupCount: GroupList.filter(({ UnreadCount }) => UnreadCount).length,
    UnreadMessageCount: GroupList.reduce((sum, { UnreadCount }) => sum + UnreadCount, 0)
  }
})

answer(getVerifyCount, (_params, { world, member }) => {
  // For 1001 this is group 1, where 1204 and 1207 have applied, so the count starts at 2. His own
  // application to group 4 stays out.
  const led = places(world).filter(({ MemberID, leads }) => leads && MemberID === member.MemberID).map(({ ChatGroupID }) => ChatGroupID)
  return { Count: places(world).filter(({ ChatGroupID, ChatGroupMemberStatusID }) => ChatGroupMemberStatusID === 1 && led.includes(ChatGroupID)).length }
})

answer(readGroupMessages, ({ ChatGroupID }, { world, member }) => {
  const own = places(world).find(known => known.ChatGroupID === Number(ChatGroupID) && known.MemberID === member.MemberID && known.ChatGroupMemberStatusID === 2)
  if (!own) throw refuse('您不在该群中')
  Object.assign(own, { UnreadCount: 0, IsCalled: 0 })
})
