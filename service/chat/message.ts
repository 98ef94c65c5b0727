import {
  getMessageList,
  getTeacherUnreadCount,
  getTotalUnreadCount,
  type ChatIndexEntry
} from '../../src/api/chat/message'
import { groupsOf } from './chatgroup'
import { conversations, lastOf, waitingFor } from './consult'
import { cropOf } from '../content/crops'
import { answer, type Visit } from '../host/answer'
import { hoursAgo, showTime } from '../host/times'
import { serviceNoticeKinds } from './notice'
import { followSeen, listedPosts } from '../posts/post'
import { newestOf } from './session'
import { newestWarning, warningCounts } from '../farm/weather'

/** An entry of the message list, with the time of its newest message. */
type Entry = Omit<ChatIndexEntry, 'ShowLastTime'> & { time: number }

const consultEntries = ({ world, member }: Visit): Entry[] =>
  conversations(world)
    .filter(({ MemberID }) => MemberID === member.MemberID)
    .map(consult => {
      const { ConsultID, CategoryID, time, UnreadCount } = consult
      const { CategoryName, IconPath } = cropOf(CategoryID)!
      return {
        MessageTypeID: 1,
        Title: `${CategoryName}咨询`,
        IconPath,
        CategoryID,
        time,
        UnreadCount,
        MessageData: { ...lastOf(world, consult), ConsultID }
      }
    })

const membershipStatuses = { 1: '待审核', 2: '已加入', 3: '已驳回' }
const groupEntries = ({ world, member }: Visit): Entry[] =>
  groupsOf(world, member).map(
    ({
      ChatGroupID,
      ChatGroupMemberStatusID,
      UnreadCount,
      IsCalled,
      GroupName,
      GroupIconPath,
      MemberCount,
      time,
      LastMessage
    }) => ({
      MessageTypeID: 2,
      Title: GroupName,
      IconPath: GroupIconPath,
      MemberCount,
      time,
      UnreadCount,
      MessageStatusID: ChatGroupMemberStatusID,
      MessageStatus: membershipStatuses[ChatGroupMemberStatusID],
      OtherParam: { ChatGroupID, IsCalled },
      MessageData: LastMessage
    })
  )

function followEntry(visit: Visit): Entry[] {
  const { world, member } = visit
  const posts = listedPosts(visit, { ShareType: 'follow', RecommendType: 'all' }).sort((a, b) => b.time - a.time)
  const newest = posts[0]
  if (!newest) return []
  const isNew = ({ time }: typeof newest) => time > hoursAgo(24) && !followSeen(world).has(member.MemberID)
  const Summary = `${world.members.find(({ MemberID }) => MemberID === newest.MemberID)!.Nickname}：${newest.PostTitle}`
  return [
    {
      MessageTypeID: 5,
      Title: '关注的人',
      IconPath: 'static/my_follow_products.png',
      time: newest.time,
      UnreadCount: posts.filter(isNew).length,
      MessageData: { Summary }
    }
  ]
}

function warningEntry({ world, member: { MemberID } }: Visit): Entry[] {
  const newest = newestWarning(world, MemberID)
  if (!newest) return []
  const { WeatherWarningCount: UnreadCount } = warningCounts(world, MemberID)
  return [
    {
      MessageTypeID: 6,
      Title: '天气预警',
      IconPath: 'static/notice_weather.png',
      time: newest.time,
      UnreadCount,
      MessageData: { Summary: newest.text }
    }
  ]
}

const noticeEntries = (visit: Visit): Entry[] =>
  serviceNoticeKinds(visit).map(
    ({ TemplateCategoryID, CategoryName: Title, IconPath, newest, unread: UnreadCount }) => ({
      MessageTypeID: 3,
      Title,
      IconPath,
      time: newest.time,
      UnreadCount,
      MessageData: { TemplateCategoryID, Content: newest.Content }
    })
  )

function serviceEntry({ world, member }: Visit): Entry[] {
  const newest = newestOf(world, member)
  return newest
    ? [
        {
          MessageTypeID: 4,
          Title: '在线客服',
          IconPath: '/notice_service.png',
          time: newest.time,
          UnreadCount: newest.UnreadCount,
          MessageData: newest.LastMessage
        }
      ]
    : []
}

/** The message list of a member: chats, groups, warnings and notices, newest first. */
function entriesFor(visit: Visit, MessageTypeID: number, Keywords: string): Entry[] {
  return [
    ...consultEntries(visit),
    ...groupEntries(visit),
    ...followEntry(visit),
    ...warningEntry(visit),
    ...noticeEntries(visit),
    ...serviceEntry(visit)
  ]
    .filter(
      entry =>
        (!Number(MessageTypeID) || entry.MessageTypeID === Number(MessageTypeID)) && entry.Title.includes(Keywords)
    )
    .sort((a, b) => b.time - a.time)
}
const unread = (entries: Entry[]) => entries.reduce((sum, { UnreadCount }) => sum + Number(UnreadCount ?? 0), 0)

answer(getMessageList, ({ MessageTypeID, Keywords }, visit) => {
  const entries = entriesFor(visit, MessageTypeID, Keywords)
  return {
    List: entries.map(({ time, ...entry }) => ({ ...entry, ShowLastTime: showTime(time) })),
    TotalUnreadCount: unread(entries)
  }
})
answer(getTotalUnreadCount, ({ MessageTypeID, Keywords }, visit) => ({
  TotalUnreadCount: unread(entriesFor(visit, MessageTypeID, Keywords))
}))
answer(getTeacherUnreadCount, (_params, { world, member }) => ({ WaitCount: waitingFor(world, member).length }))
