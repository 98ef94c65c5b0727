import { getJoinedChatGroups, getTeacherGroupStat, getVerifyCount, readGroupMessages } from '../src/api/chatgroup'
import type { LastMessage } from '../src/api/message'
import { answer, refuse } from './host/answer'
import { perWorld } from './host/world'

interface Group { ChatGroupID: number; GroupName: string; GroupIconPath: string; MemberCount: number; time: number; LastMessage?: LastMessage }

const minute = 60000
export const groups = perWorld((): Group[] => [
  {
    ChatGroupID: 1, GroupName: '寿光番茄交流群', GroupIconPath: 'crop/tomato.png', MemberCount: 286, time: Date.now() - 4 * minute,
    LastMessage: { MessageFormatID: 1, MessageContent: '陈老师，叶子背面有白毛是什么病？', Nickname: '李春梅' }
  },
  {
    ChatGroupID: 2, GroupName: '黄瓜种植技术群', GroupIconPath: 'crop/cucumber.png', MemberCount: 158, time: Date.now() - 50 * minute,
    LastMessage: { MessageFormatID: 3, ResourceDuration: 12, Nickname: '张铁柱' }
  },
  {
    ChatGroupID: 3, GroupName: '设施蔬菜交流群', GroupIconPath: 'crop/pepper.png', MemberCount: 93, time: Date.now() - 300 * minute,
    LastMessage: { MessageFormatID: 2, Nickname: '吴满仓' }
  },
  { ChatGroupID: 4, GroupName: '西瓜高产交流群', GroupIconPath: 'crop/watermelon.png', MemberCount: 67, time: Date.now() - 1500 * minute }
])

/** A member's place in a group. ChatGroupMemberStatusID 1: he has applied; 2: he belongs to it; 3: he was refused. */
interface Place { ChatGroupID: number; MemberID: number; ChatGroupMemberStatusID: 1 | 2 | 3; leads?: boolean; UnreadCount: number; IsCalled: 0 | 1 }

const place = (ChatGroupID: number, MemberID: number, UnreadCount = 0, more: Partial<Place> = {}): Place => (
  { ChatGroupID, MemberID, ChatGroupMemberStatusID: 2, UnreadCount, IsCalled: 0, ...more })
export const places = perWorld(() => [
  place(1, 1001, 5, { IsCalled: 1, leads: true }), place(4, 1001, 0, { ChatGroupMemberStatusID: 1 }),
  place(1, 1002, 2),
  place(1, 2001, 12, { IsCalled: 1 }), place(2, 2001, 3), place(3, 2001),
  place(1, 1204, 0, { ChatGroupMemberStatusID: 1 }), place(1, 1207, 0, { ChatGroupMemberStatusID: 1 })
])

answer(getJoinedChatGroups, (_params, { visitor }) => (visitor
  ? [{ ChatGroupID: 1, GroupName: '寿光番茄交流群', GroupTag: 'group1', GroupMemberTag: visitor.ImUser, LastMessage: { ChatGroupMessageID: 10 } }]
  : []))

answer(getTeacherGroupStat, (_params, { world, member }) => {
  const GroupList = places(world).filter(({ MemberID }) => MemberID === member.MemberID).map(({ ChatGroupID, UnreadCount, IsCalled }) => {
    const { GroupName, GroupIconPath, LastMessage } = groups(world).find(group => group.ChatGroupID === ChatGroupID)!
    return { ChatGroupID, GroupName, GroupIconPath, UnreadCount, IsCalled, LastMessage }
  })
  return {
    GroupList, GroupCount: GroupList.length, UnreadGroupCount: GroupList.filter(({ UnreadCount }) => UnreadCount).length,
    UnreadMessageCount: GroupList.reduce((sum, { UnreadCount }) => sum + UnreadCount, 0)
  }
})

answer(getVerifyCount, (_params, { world, member }) => {
  const led = places(world).filter(({ MemberID, leads }) => leads && MemberID === member.MemberID).map(({ ChatGroupID }) => ChatGroupID)
  return { Count: places(world).filter(({ ChatGroupID, ChatGroupMemberStatusID }) => ChatGroupMemberStatusID === 1 && led.includes(ChatGroupID)).length }
})

answer(readGroupMessages, ({ ChatGroupID }, { world, member }) => {
  const own = places(world).find(known => known.ChatGroupID === Number(ChatGroupID) && known.MemberID === member.MemberID && known.ChatGroupMemberStatusID === 2)
  if (!own) throw refuse('您不在该群中')
  Object.assign(own, { UnreadCount: 0, IsCalled: 0 })
})
