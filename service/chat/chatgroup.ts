import type { CropCategory } from '../../src/api/farm/category'
import {
  applyToJoin,
  blockMember,
  cancelForbid,
  changeNotice,
  clearGroupMessages,
  exitGroup,
  forbidMember,
  getApplies,
  getGroupBasicInfo,
  getGroupCategories,
  getGroupInfo,
  getGroupInvitation,
  getGroupMembers,
  getGroupMessages,
  getGroupPoster,
  getGroupsOfCategory,
  getGroupSettings,
  getVerifyCount,
  kickOutMember,
  kickOutMembers,
  readGroupMessages,
  recognizeGroupAudio,
  removeGroupMessages,
  removeGroupMessagesByAdmin,
  renameGroup,
  revokeGroupMessages,
  searchGroupMessages,
  searchGroupResources,
  searchGroups,
  sendGroupAudio,
  sendGroupGoods,
  sendGroupPicture,
  sendGroupText,
  sendGroupVideo,
  toggleTop,
  verifyApplies,
  verifyApply,
  type ChatGroupMember,
  type ChatGroupSummary,
  type GroupInfo
} from '../../src/api/chat/chatgroup'
import { getJoinedChatGroups, getTeacherGroupStat } from '../../src/api/chat/joined-groups'
import type { ChatMessage, LastMessage, MessageSendReply } from '../../src/api/chat/message'
import { $formatDateTimeS, parseDateTime } from '../../src/utils/dates'
import { keyOf, pageOf, recall, searchMedia, searchTexts, write, type Log } from './chat-log'
import { goodsCard } from './consult'
import { cropFamilies, cropOf } from '../content/crops'
import { products } from '../content/goods'
import { chatter, groupSeeds, newestTalk, olderWeek, type Line } from '../content/groups'
import { villagers, type Member } from '../content/members'
import { answer, page, refuse, type Visit } from '../host/answer'
import { hoursAgo, minutesAgo, showTime } from '../host/times'
import { perWorld, type World } from '../host/world'
import { isPresent, removeFromRoom, tellRoom } from './messaging'
import { contentPicture } from '../pictures'
import { grey, ink, svg, text } from '../pictures/draw'
import { code } from '../goods/poster'
import { keepFile, keepPicture } from '../member/upload'

interface Group {
  ChatGroupID: number
  GroupName: string
  GroupNotice: string
  NoticeTime: number
  CategoryID: number
}
const groups = perWorld((): Group[] =>
  groupSeeds.map(({ size: _size, ...group }) => ({ ...group, NoticeTime: hoursAgo(24 * 9) }))
)
const tagOf = (ChatGroupID: number) => `group${ChatGroupID}`
/** True for groups in which an admin approves new members. */
const needsApproval = (ChatGroupID: number) => ChatGroupID % 2 === 1

/** The relation of a member to a group. ChatGroupMemberStatusID: 1 applied, 2 member, 3 refused, 4 left, 5 removed, 6 blocked. */
interface Membership {
  ChatGroupID: number
  MemberID: number
  ChatGroupMemberStatusID: 1 | 2 | 3 | 4 | 5 | 6
  isAdmin?: boolean
  since: number
  /** key of the last message that the member has read */
  readKey: number
  /** hides all messages up to this key: those before the member joined or cleared the chat */
  hiddenTo: number
  /** keys of single messages that the member has deleted */
  removed: Set<number>
  mutedUntil?: number
  isTop?: boolean
}

const newestKey = (world: World, ChatGroupID: number) => Math.max(0, ...logOf(world, ChatGroupID).map(keyOf))
const membership = (
  world: World,
  ChatGroupID: number,
  MemberID: number,
  more: Partial<Membership> = {}
): Membership => ({
  ChatGroupID,
  MemberID,
  ChatGroupMemberStatusID: 2,
  since: hoursAgo(24 * 200),
  readKey: newestKey(world, ChatGroupID),
  hiddenTo: 0,
  removed: new Set(),
  ...more
})

const application: Partial<Membership> = { ChatGroupMemberStatusID: 1, since: hoursAgo(25) }
/** The groups that members belong to or have applied for. `unread` is the number of unread messages. */
const initialMemberships: [ChatGroupID: number, MemberID: number, unread: number, more?: Partial<Membership>][] = [
  [1, 1001, 5, { isAdmin: true }],
  [1, 1002, 2],
  [1, 2001, 12],
  [2, 2001, 3],
  [3, 2001, 0, { isAdmin: true }],
  [3, 1205, 0, application],
  [4, 1001, 0, application],
  [1, 1204, 0, application],
  [1, 1207, 0, application]
]
const memberships = perWorld(world => {
  const all = initialMemberships.map(([ChatGroupID, MemberID, unread, more]) => {
    const others = logOf(world, ChatGroupID).filter(message => message.MemberID !== MemberID)
    return membership(world, ChatGroupID, MemberID, {
      ...(unread && { readKey: keyOf(others.at(-unread)!) - 1 }),
      ...more
    })
  })
  for (const { ChatGroupID, size } of groupSeeds) {
    const isIn = (MemberID: number) => all.some(each => each.ChatGroupID === ChatGroupID && each.MemberID === MemberID)
    const neighbours = Array.from({ length: 12 }, (_, index) => 1201 + index).filter(id => !isIn(id))
    const memberCount = all.filter(
      each => each.ChatGroupID === ChatGroupID && each.ChatGroupMemberStatusID === 2
    ).length
    all.push(
      ...[...neighbours, ...villagers.map(({ MemberID }) => MemberID)]
        .slice(0, size - memberCount)
        .map(MemberID => membership(world, ChatGroupID, MemberID))
    )
  }
  return all
})

const memberOf = (world: World, MemberID: number) => world.members.find(member => member.MemberID === MemberID)!
const membersIn = (world: World, ChatGroupID: number) =>
  memberships(world).filter(each => each.ChatGroupID === ChatGroupID && each.ChatGroupMemberStatusID === 2)
const membershipOf = (world: World, ChatGroupID: number | string, MemberID?: number) =>
  memberships(world).find(each => each.ChatGroupID === Number(ChatGroupID) && each.MemberID === MemberID)
const isMuted = ({ mutedUntil = 0 }: Membership) => mutedUntil > Date.now()

function needGroup(world: World, ChatGroupID: number | string): Group {
  const group = groups(world).find(each => each.ChatGroupID === Number(ChatGroupID))
  if (!group) throw refuse('群聊不存在')
  return group
}
/** Returns the member's relation to a group. Refuses anyone who is not a member or, with `asAdmin`, not an admin. */
function needMembership({ world, member }: Visit, ChatGroupID: number | string, asAdmin = false): Membership {
  const own = membershipOf(world, ChatGroupID, member.MemberID)
  if (own?.ChatGroupMemberStatusID !== 2) throw refuse('您不在该群中')
  if (asAdmin && !own.isAdmin) throw refuse('只有管理员可以操作')
  return own
}

// Messages

/** The messages of all groups. They are numbered together, because the app compares their keys across groups. */
const messages = perWorld(world => {
  const log: Log = []
  for (const { ChatGroupID } of groupSeeds) {
    const say = ({ by, seconds, ...body }: Line, time: number) => {
      const member = world.members.find(({ Nickname }) => Nickname === by)!
      const shown =
        body.format === 'card'
          ? {
              ...body,
              body: goodsCard(products.find(({ name }) => name.startsWith('磷酸二氢钾'))!.goods[0]!.GoodsID)
            }
          : body
      write(
        log,
        'ChatGroupMessageID',
        member,
        shown,
        {
          ChatGroupID,
          GroupRoleID: member.MemberID === 1001 ? 1 : 2,
          ResourceDuration: seconds,
          ThumbImagePath: body.ThumbImagePath
        },
        time
      )
    }
    if (ChatGroupID === 1)
      for (let weeks = 14; weeks; weeks--)
        olderWeek.forEach((line, index) => say(line, hoursAgo(24 * 7 * weeks) + index * 100000))
    const newest = newestTalk[ChatGroupID] ?? []
    const last = { 1: 4, 2: 50 }[ChatGroupID] ?? 300
    newest.forEach((line, index) => say(line, minutesAgo(last + (newest.length - 1 - index) * 3)))
  }
  return log
})
const logOf = (world: World, ChatGroupID: number | string) =>
  messages(world).filter(message => message.ChatGroupID === Number(ChatGroupID))

/** Returns a message with the current status of its sender in the group. */
function shown(world: World, message: ChatMessage): ChatMessage {
  const sender = membershipOf(world, message.ChatGroupID!, message.MemberID)
  return {
    ...message,
    ChatGroupMemberStatusID: sender?.ChatGroupMemberStatusID ?? 4,
    MessageSender: { ...message.MessageSender, IsForbid: sender && isMuted(sender) ? 1 : 0 }
  }
}
/** The messages that a member can see. Those with forbidden content are only shown to their sender. */
const visibleMessages = (world: World, { ChatGroupID, MemberID, hiddenTo, removed }: Membership): Log =>
  logOf(world, ChatGroupID).filter(
    message =>
      keyOf(message) > hiddenTo &&
      !removed.has(keyOf(message)) &&
      (message.MessageBody.result === 1 || message.MemberID === MemberID)
  )
const unreadIn = (log: Log, { readKey, MemberID }: Membership) =>
  log.filter(message => keyOf(message) > readKey && message.MemberID !== MemberID)

/**
 * Groups in which the next message of another member is scheduled. Messages arrive as long as one of the group's
 * farmers has the app open.
 */
const scheduledGroups = perWorld(() => new Set<number>())
function scheduleMessage(world: World, ChatGroupID: number): void {
  const isWatched = () =>
    membersIn(world, ChatGroupID).some(({ MemberID }) => MemberID < 1200 && isPresent(world, memberOf(world, MemberID)))
  if (scheduledGroups(world).has(ChatGroupID) || !isWatched()) return
  scheduledGroups(world).add(ChatGroupID)
  setTimeout(() => {
    scheduledGroups(world).delete(ChatGroupID)
    const [by] = membersIn(world, ChatGroupID)
      .filter(each => each.MemberID > 1200 && each.MemberID < 1300 && !isMuted(each))
      .toSorted(() => Math.random() - 0.5)
    if (!by || !isWatched()) return
    const log = messages(world)
    const body = chatter[log.length % chatter.length]!
    const message = write(
      log,
      'ChatGroupMessageID',
      memberOf(world, by.MemberID),
      { format: 'text', body },
      { ChatGroupID, GroupRoleID: 2 }
    )
    tellRoom(world, memberOf(world, by.MemberID), tagOf(ChatGroupID), shown(world, message))
    scheduleMessage(world, ChatGroupID)
  }, 30000).unref()
}

answer(getGroupMessages, ({ ChatGroupID, ...range }, visit) => {
  const own = needMembership(visit, ChatGroupID)
  scheduleMessage(visit.world, own.ChatGroupID)
  const log = visibleMessages(visit.world, own)
  const { List, ...rest } = pageOf(log, range, message => unreadIn([message], own).length > 0)
  return { ...rest, List: List!.map(message => shown(visit.world, message)) }
})
answer(readGroupMessages, ({ ChatGroupID, ChatGroupMessageID }, visit) => {
  const own = needMembership(visit, ChatGroupID)
  own.readKey = Math.max(own.readKey, Number(ChatGroupMessageID))
})

function send(
  visit: Visit,
  ChatGroupID: number | string,
  body: Parameters<typeof write>[3],
  more: Partial<ChatMessage> = {}
): MessageSendReply {
  const own = needMembership(visit, ChatGroupID)
  if (isMuted(own)) throw refuse('您已被禁言，无法发送消息')
  return shown(
    visit.world,
    write(messages(visit.world), 'ChatGroupMessageID', visit.member, body, {
      ChatGroupID: own.ChatGroupID,
      GroupRoleID: own.isAdmin ? 1 : 2,
      ...more
    })
  )
}
answer(sendGroupText, ({ ChatGroupID, Content, QuoteMessageID }, visit) => {
  const review = /加我|微信/.test(Content) ? { result: 2, reason: '消息包含违规内容，其他成员看不到' } : {}
  return send(visit, ChatGroupID, { format: 'text', body: Content, ...review }, { QuoteMessageID })
})
answer(sendGroupPicture, async ({ ChatGroupID, pic }, visit) =>
  send(visit, ChatGroupID, { format: 'picture', body: (await keepPicture(visit.world, pic)).FilePath })
)
answer(sendGroupGoods, ({ ChatGroupID, GoodsID }, visit) =>
  send(visit, ChatGroupID, { format: 'card', body: goodsCard(GoodsID) })
)
answer(sendGroupVideo, async ({ ChatGroupID, pic, ResourceDuration, ...form }, visit) => {
  const ThumbImagePath = (await keepPicture(visit.world, pic)).FilePath
  const body = await keepFile(visit.world, (form as Record<string, unknown>).video, 'video')
  return send(
    visit,
    ChatGroupID,
    { format: 'video', body, ThumbImagePath },
    { ResourceDuration: Number(ResourceDuration), ThumbImagePath }
  )
})
answer(sendGroupAudio, async ({ ChatGroupID, ResourceDuration, AudioContent, ...form }, visit) => {
  const body = await keepFile(visit.world, (form as Record<string, unknown>).audio, 'audio')
  return send(
    visit,
    ChatGroupID,
    { format: 'audio', body },
    { ResourceDuration: Number(ResourceDuration), AudioContent }
  )
})
// There is no speech recognition: every recording gets the same text.
answer(recognizeGroupAudio, () => ({ AudioContent: '老叶发黄，多半是缺氮。新叶发黄，多半是缺铁。' }))

answer(searchGroupMessages, (asked, visit) =>
  searchTexts(visibleMessages(visit.world, needMembership(visit, asked.ChatGroupID)), asked)
)
answer(searchGroupResources, (asked, visit) =>
  searchMedia(visibleMessages(visit.world, needMembership(visit, asked.ChatGroupID)), asked)
)

/** The notice that makes the phones remove messages. It is not stored in the log. */
function removalNotice({ member }: Visit, ChatGroupID: number | string, keys: (number | string)[]): MessageSendReply {
  return {
    ChatGroupID: Number(ChatGroupID),
    MemberID: member.MemberID,
    MessageTypeID: 1,
    ChatGroupMessageID: 0,
    ChatGroupMemberStatusID: 2,
    AddTime: $formatDateTimeS(Date.now()),
    MessageBody: {
      type: 'system',
      format: 'text',
      body: '消息已删除',
      result: 1,
      action: 'remove',
      messageList: keys.map(Number)
    }
  }
}
answer(removeGroupMessages, ({ ChatGroupID, ChatGroupMessageIDList }, visit) => {
  const own = needMembership(visit, ChatGroupID)
  for (const key of ChatGroupMessageIDList) own.removed.add(Number(key))
  return removalNotice(visit, ChatGroupID, ChatGroupMessageIDList)
})
answer(removeGroupMessagesByAdmin, ({ ChatGroupID, ChatGroupMessageIDList }, visit) => {
  needMembership(visit, ChatGroupID, true)
  const removedKeys = ChatGroupMessageIDList.map(Number)
  const log = messages(visit.world)
  log.splice(0, Infinity, ...log.filter(message => !removedKeys.includes(keyOf(message))))
  return removalNotice(visit, ChatGroupID, removedKeys)
})
answer(revokeGroupMessages, ({ ChatGroupID, ChatGroupMessageIDList }, visit) => {
  needMembership(visit, ChatGroupID)
  const log = logOf(visit.world, ChatGroupID)
  const own = log.filter(
    message => message.MemberID === visit.member.MemberID && ChatGroupMessageIDList.map(Number).includes(keyOf(message))
  )
  if (!own.length || own.length !== ChatGroupMessageIDList.length) throw refuse('只能撤回自己的消息')
  const MessageBody = recall(log, ChatGroupMessageIDList, visit.member)
  return { ...shown(visit.world, own[0]!), MessageBody, MessageTypeID: 1 }
})
answer(clearGroupMessages, ({ ChatGroupID }, visit) => {
  const own = needMembership(visit, ChatGroupID)
  own.hiddenTo = newestKey(visit.world, own.ChatGroupID)
})

// Actions of an admin

const durations = {
  1: [5, '5分钟'],
  2: [30, '30分钟'],
  3: [1440, '1天'],
  4: [4320, '3天'],
  5: [10080, '1周'],
  6: [Infinity, '永久']
} as const

function moderate(
  visit: Visit,
  ChatGroupID: number | string,
  MemberID: number | string,
  action: string,
  say: (name: string) => string,
  change: (other: Membership) => void
): MessageSendReply {
  needMembership(visit, ChatGroupID, true)
  const other = membershipOf(visit.world, ChatGroupID, Number(MemberID))
  if (other?.ChatGroupMemberStatusID !== 2) throw refuse('该成员已不在群中')
  if (other.isAdmin) throw refuse('不能操作管理员')
  change(other)
  const body = say(memberOf(visit.world, other.MemberID).Nickname)
  return shown(
    visit.world,
    write(
      messages(visit.world),
      'ChatGroupMessageID',
      visit.member,
      { type: 'system', format: 'text', body, action },
      { ChatGroupID: other.ChatGroupID, MessageTypeID: 1, GroupRoleID: 1 }
    )
  )
}
const kickOut = (visit: Visit, ChatGroupID: number | string, MemberID: number | string) =>
  moderate(
    visit,
    ChatGroupID,
    MemberID,
    'kick',
    name => `${name}已被移出群聊`,
    other => {
      other.ChatGroupMemberStatusID = 5
    }
  )

answer(forbidMember, ({ ChatGroupID, ForbidMemberID, ForbidTimeID }, visit) => {
  const [minutes, name] = durations[Number(ForbidTimeID) as keyof typeof durations] ?? durations[1]
  return moderate(
    visit,
    ChatGroupID,
    ForbidMemberID,
    'forbid',
    who => `${who}已被禁言，时长：${name}`,
    other => {
      other.mutedUntil = Date.now() + minutes * 60000
    }
  )
})
answer(cancelForbid, ({ ChatGroupID, CancelMemberID }, visit) =>
  moderate(
    visit,
    ChatGroupID,
    CancelMemberID,
    'resotre',
    name => `${name}已解除禁言`,
    other => {
      other.mutedUntil = 0
    }
  )
)
answer(kickOutMember, ({ ChatGroupID, KickoutMemberID }, visit) => kickOut(visit, ChatGroupID, KickoutMemberID))
answer(blockMember, ({ ChatGroupID, BlockMemberID }, visit) =>
  moderate(
    visit,
    ChatGroupID,
    BlockMemberID,
    'block',
    name => `${name}已被拉黑`,
    other => {
      other.ChatGroupMemberStatusID = 6
    }
  )
)
answer(kickOutMembers, ({ ChatGroupID, KickoutMemberIDList }, visit) =>
  KickoutMemberIDList.map(id => ({ ...kickOut(visit, ChatGroupID, id), MemberID: Number(id) }))
)

// Joining

/** Makes the applicant a member of the group. Earlier messages stay hidden. */
function admit(world: World, own: Membership): void {
  Object.assign(own, {
    ChatGroupMemberStatusID: 2,
    since: Date.now(),
    isAdmin: false,
    mutedUntil: 0
  } satisfies Partial<Membership>)
  own.hiddenTo = own.readKey = newestKey(world, own.ChatGroupID)
}

answer(applyToJoin, ({ ChatGroupID }, { world, member }) => {
  const group = needGroup(world, ChatGroupID)
  let own = membershipOf(world, ChatGroupID, member.MemberID)
  if (own && own.ChatGroupMemberStatusID < 4) throw refuse('您已申请过该群')
  if (!own) memberships(world).push((own = membership(world, group.ChatGroupID, member.MemberID)))
  if (needsApproval(group.ChatGroupID)) own.ChatGroupMemberStatusID = 1
  else admit(world, own)
  return { IsNeedVerify: needsApproval(group.ChatGroupID) ? 1 : 0 }
})

const idOf = ({ ChatGroupID, MemberID }: Membership) => ChatGroupID * 10000 + MemberID
const appliesTo = ({ world, member }: Visit) =>
  memberships(world).filter(
    each => each.ChatGroupMemberStatusID === 1 && membershipOf(world, each.ChatGroupID, member.MemberID)?.isAdmin
  )
answer(getVerifyCount, (_params, visit) => ({ Count: appliesTo(visit).length }))
answer(getApplies, (_params, visit) => {
  const applies = appliesTo(visit)
  return [...new Set(applies.map(({ ChatGroupID }) => ChatGroupID))].map(id => {
    const { GroupName, GroupIconPath } = summaryOf(visit.world, needGroup(visit.world, id))
    return {
      GroupName,
      GroupIconPath,
      ApplyList: applies
        .filter(({ ChatGroupID }) => ChatGroupID === id)
        .map(each => {
          const { Nickname, ImagePath, ProvinceName } = memberOf(visit.world, each.MemberID)
          return {
            ChatGroupMemberID: idOf(each),
            Nickname,
            ImagePath,
            ProvinceName,
            IconPath: 'static/rank_badge2.png'
          }
        })
    }
  })
})
function decideApplies(visit: Visit, ids: (number | string)[], ResultID: number): void {
  for (const own of appliesTo(visit).filter(each => ids.map(Number).includes(idOf(each)))) {
    if (Number(ResultID) === 1) admit(visit.world, own)
    else own.ChatGroupMemberStatusID = 3
  }
}
answer(verifyApply, ({ ChatGroupMemberID, ResultID }, visit) => decideApplies(visit, [ChatGroupMemberID], ResultID))
answer(verifyApplies, ({ ChatGroupMemberIDList, ResultID }, visit) =>
  decideApplies(visit, ChatGroupMemberIDList, ResultID)
)

/** Adds a member to the groups of newly followed crops. */
export function joinGroupsAbout(world: World, { MemberID }: Member, crops: number[]): void {
  for (const { ChatGroupID, CategoryID } of groups(world)) {
    if (!crops.includes(CategoryID) || membershipOf(world, ChatGroupID, MemberID)) continue
    const own = membership(world, ChatGroupID, MemberID)
    memberships(world).push(own)
    admit(world, own)
  }
}

// Groups in lists

function summaryOf(
  world: World,
  { ChatGroupID, GroupName, GroupNotice, CategoryID }: Group,
  visitor?: Member
): ChatGroupSummary {
  return {
    ChatGroupID,
    GroupName,
    GroupNotice,
    GroupIconPath: cropOf(CategoryID)!.IconPath,
    ChatGroupMemberStatusID: membershipOf(world, ChatGroupID, visitor?.MemberID)?.ChatGroupMemberStatusID
  }
}

/** The groups that a member belongs to or has applied for. */
export const groupsOf = (world: World, member?: Member) =>
  memberships(world)
    .filter(each => each.MemberID === member?.MemberID && each.ChatGroupMemberStatusID < 4)
    .map(own => {
      const isIn = own.ChatGroupMemberStatusID === 2
      const log = isIn ? visibleMessages(world, own) : []
      const unread = unreadIn(log, own)
      const last = log.at(-1)
      const LastMessage: (LastMessage & { MessageTypeID: number; ChatGroupMessageID: number }) | undefined = last && {
        MessageFormatID: last.MessageFormatID!,
        MessageContent: last.MessageContent,
        ResourceDuration: last.ResourceDuration,
        Nickname: last.MessageSender!.Nickname,
        MessageTypeID: Number(last.MessageTypeID),
        ChatGroupMessageID: keyOf(last)
      }
      const { GroupName, GroupIconPath } = summaryOf(world, needGroup(world, own.ChatGroupID))
      return {
        ChatGroupID: own.ChatGroupID,
        GroupName,
        GroupIconPath,
        ChatGroupMemberStatusID: own.ChatGroupMemberStatusID as 1 | 2 | 3,
        MemberCount: membersIn(world, own.ChatGroupID).length,
        UnreadCount: unread.length,
        IsCalled: unread.some(({ MessageContent }) => String(MessageContent).includes(`@${member!.Nickname}`))
          ? (1 as const)
          : (0 as const),
        time: last ? parseDateTime(last.AddTime!).getTime() : own.since,
        isTop: own.isTop,
        LastMessage
      }
    })
    .toSorted(
      (a, b) =>
        Number(b.isTop ?? 0) - Number(a.isTop ?? 0) ||
        Number(b.ChatGroupMemberStatusID === 2) - Number(a.ChatGroupMemberStatusID === 2) ||
        b.time - a.time
    )
const joinedBy = (world: World, member?: Member) =>
  groupsOf(world, member).filter(({ ChatGroupMemberStatusID }) => ChatGroupMemberStatusID === 2)

/** The group of a crop, and the visitor's relation to it. */
export function groupAbout(world: World, { CategoryID }: CropCategory, visitor?: Member) {
  const group = groups(world).find(each => each.CategoryID === CategoryID)
  const own = group && membershipOf(world, group.ChatGroupID, visitor?.MemberID)
  return {
    ChatGroupDetail: group
      ? { ChatGroupID: group.ChatGroupID, IsNeedVerify: needsApproval(group.ChatGroupID) ? (1 as const) : (0 as const) }
      : {},
    ChatGroupMemberDetail: own
      ? { ChatGroupMemberID: idOf(own), ChatGroupMemberStatusID: own.ChatGroupMemberStatusID }
      : {}
  }
}

answer(getJoinedChatGroups, (_params, { world, visitor }) =>
  groupsOf(world, visitor).map(({ time, isTop: _isTop, ...group }) => ({
    ...group,
    IconPath: group.GroupIconPath,
    GroupTag: tagOf(group.ChatGroupID),
    GroupMemberTag: visitor!.ImUser,
    VerifyTime: $formatDateTimeS(membershipOf(world, group.ChatGroupID, visitor!.MemberID)!.since),
    TimeStr: showTime(time)
  }))
)

answer(getTeacherGroupStat, (_params, { world, member }) => {
  const GroupList = joinedBy(world, member)
  return {
    GroupList,
    GroupCount: GroupList.length,
    UnreadGroupCount: GroupList.filter(({ UnreadCount }) => UnreadCount).length,
    UnreadMessageCount: GroupList.reduce((sum, { UnreadCount }) => sum + UnreadCount, 0)
  }
})

answer(getGroupCategories, (_params, { world }) =>
  cropFamilies
    .filter(({ ChildList }) =>
      groups(world).some(group => ChildList.some(crop => crop.CategoryID === group.CategoryID))
    )
    .map(({ CategoryID, CategoryName }) => ({ CategoryID, CategoryName }))
)
answer(getGroupsOfCategory, ({ CategoryID }, { world, visitor }) =>
  (cropFamilies.find(family => family.CategoryID === Number(CategoryID))?.ChildList ?? []).flatMap(crop => {
    const ChatGroupList = groups(world)
      .filter(group => group.CategoryID === crop.CategoryID)
      .map(group => summaryOf(world, group, visitor))
    return ChatGroupList.length ? [{ CategoryID: crop.CategoryID, CategoryName: crop.CategoryName, ChatGroupList }] : []
  })
)
answer(searchGroups, ({ Keyword }, { world, visitor }) =>
  groups(world)
    .filter(({ GroupName }) => GroupName.includes(Keyword))
    .map(group => summaryOf(world, group, visitor))
)

// One group

function detailOf(world: World, group: Group) {
  const { ChatGroupID, GroupName, GroupNotice, CategoryID } = group
  const { CategoryName, IconPath } = cropOf(CategoryID)!
  return {
    ChatGroupID,
    GroupName,
    GroupNotice,
    CategoryID,
    CategoryName,
    CategoryIconPath: IconPath,
    GroupIconPath: IconPath,
    GroupTag: tagOf(ChatGroupID),
    MemberCount: membersIn(world, ChatGroupID).length,
    IsNeedVerify: needsApproval(ChatGroupID) ? (1 as const) : (0 as const)
  }
}
answer(getGroupBasicInfo, ({ ChatGroupID }, { world, member }) => {
  const own = membershipOf(world, ChatGroupID, member.MemberID)
  return {
    ChatGroupDetail: detailOf(world, needGroup(world, ChatGroupID)),
    ChatGroupMemberDetail: own
      ? {
          ChatGroupMemberID: idOf(own),
          GroupRoleID: own.isAdmin ? 1 : 2,
          ChatGroupMemberStatusID: own.ChatGroupMemberStatusID,
          IsForbid: isMuted(own) ? 1 : 0,
          VerifyTime: $formatDateTimeS(own.since)
        }
      : {}
  }
})

/** The members of a group: first admins, then teachers, then the others. */
const memberList = (world: World, ChatGroupID: number | string): ChatGroupMember[] =>
  membersIn(world, Number(ChatGroupID))
    .map(({ MemberID, isAdmin: leads }) => {
      const { Nickname, ImagePath, TeacherInfo } = memberOf(world, MemberID)
      return { MemberID, Nickname, ImagePath, GroupRoleID: leads ? 1 : 2, TeacherID: TeacherInfo?.TeacherID ?? 0 }
    })
    .toSorted((a, b) => a.GroupRoleID - b.GroupRoleID || Number(b.TeacherID) - Number(a.TeacherID))

for (const info of [getGroupInfo, getGroupSettings]) {
  answer(info, ({ ChatGroupID }, visit): GroupInfo => {
    const own = needMembership(visit, ChatGroupID)
    const group = needGroup(visit.world, ChatGroupID)
    return {
      ...detailOf(visit.world, group),
      NoticeTime: $formatDateTimeS(group.NoticeTime).slice(0, 16),
      IsTop: own.isTop ? 1 : 0,
      ChatGroupMemberList: memberList(visit.world, ChatGroupID)
    }
  })
}
answer(getGroupMembers, ({ ChatGroupID, PageID, PageSize }, visit) => {
  needMembership(visit, ChatGroupID)
  const all = memberList(visit.world, ChatGroupID)
  return { Count: all.length, ChatGroupMemberList: page(all, PageID, PageSize) }
})
answer(renameGroup, ({ ChatGroupID, GroupName }, visit) => {
  needMembership(visit, ChatGroupID, true)
  needGroup(visit.world, ChatGroupID).GroupName = GroupName
})
answer(changeNotice, ({ ChatGroupID, NoticeContent }, visit) => {
  needMembership(visit, ChatGroupID, true)
  Object.assign(needGroup(visit.world, ChatGroupID), { GroupNotice: NoticeContent, NoticeTime: Date.now() })
})
answer(toggleTop, ({ ChatGroupID }, visit) => {
  const own = needMembership(visit, ChatGroupID)
  own.isTop = !own.isTop
})
answer(exitGroup, ({ ChatGroupID }, visit) => {
  const own = needMembership(visit, ChatGroupID)
  own.ChatGroupMemberStatusID = 4
  removeFromRoom(visit.world, visit.member, tagOf(own.ChatGroupID))
})

answer(getGroupPoster, ({ ChatGroupID }, visit) => {
  const { world, member } = visit
  needMembership(visit, ChatGroupID)
  const { GroupName, GroupIconPath } = detailOf(world, needGroup(world, ChatGroupID))
  const scene = encodeURIComponent(`CID=${ChatGroupID}&MID=${member.MemberID}`)
  const ImagePath = `poster/group-${ChatGroupID}-${member.MemberID}.jpg`
  const line = (words: string, ...rest: [number, number, number, string]) => text(words.replace(/[<&]/g, ''), ...rest)
  const picture = svg(
    750,
    1334,
    `<rect width="750" height="1334" fill="#DDF1E3"/><rect x="60" y="240" width="630" height="800" rx="30" fill="#fff"/>${contentPicture(
      GroupIconPath
    )!
      .replace('<svg ', '<svg x="315" y="170" ')
      .replace(/width="96" height="96"/, 'width="120" height="120"')}${line(GroupName, 375, 370, 44, ink)}${line(
      `${member.Nickname}邀您加入`,
      375,
      440,
      32,
      grey
    )}${code(new URL(`/#/page-exchange/invite-group/invite-group?scene=${scene}`, world.base).href, 175, 500, 400)}${line('扫码入群，种地有人帮', 375, 980, 30, grey)}`
  )
  world.files.set(ImagePath, { type: 'image/svg+xml', bytes: new TextEncoder().encode(picture) })
  return { ImagePath, ImagePathUrl: `${world.base}/${ImagePath}` }
})
answer(getGroupInvitation, ({ ChatGroupID, InviterMemberID }, { world }) => {
  const { Nickname = '', ImagePath = '' } = memberOf(world, Number(InviterMemberID)) ?? {}
  return { ChatGroupDetail: detailOf(world, needGroup(world, ChatGroupID)), MemberDetail: { Nickname, ImagePath } }
})
