import { computed, shallowRef } from 'vue'
import {
  getGroupBasicInfo as askGroup,
  getGroupMessages,
  readGroupMessages,
  recognizeGroupAudio,
  removeGroupMessages,
  revokeGroupMessages,
  sendGroupAudio,
  sendGroupPicture,
  sendGroupText,
  sendGroupVideo,
  type ChatGroupDetail,
  type ChatGroupMemberDetail
} from '../../api/talk/chatgroup'
import { newestMessages, type ChatMessage, type MessageSendReply } from '../../api/talk/message'
import { outgoingRecord } from '../../composables/talk/records'
import { useChat } from '../../composables/talk/use-chat'
import { now } from '../../platform/clock'
import { showLoading } from '../../platform/dialogs'
import { onHide, onUnload, thisPage } from '../../platform/page-life'
import { removeStorage } from '../../platform/storage'
import { quietly } from '../../request'
import { state } from '../../store'
import { askUntilKnown } from '../../utils/ask-until-known'
import { isSame } from '../../utils/talk/consult-queue'
import { catchUp } from '../../utils/talk/im-receiver'
import { $formatDateTimeS, parseDateTime } from '../../utils/dates'
import { Loading, Toast } from '../../utils/dialog-helpers'
import { newestOnly } from '../../composables/reading'
import { signOut, toLoginFun } from '../../utils/member/session'
import { $pubUploadFile } from '../../utils/upload'
import { sendMsg } from '../../utils/talk/xmpp'

const timeOf = (text = '') => parseDateTime(text).getTime()
const wait = (ms: number) =>
  new Promise(resolve => {
    setTimeout(resolve, ms)
  })

/** The chat of one crop group, with what its admins do to members and messages. */
export function useGroupChat(query: Record<string, string>, openCard: (message: ChatMessage) => void) {
  const ChatGroupID = query.ChatGroupID ?? ''
  const group = shallowRef<Partial<ChatGroupDetail>>({})
  /** the member's own place in it */
  const own = shallowRef<Partial<ChatGroupMemberDetail>>({})
  const isAdmin = computed(() => isSame(own.value.GroupRoleID, 1))
  const getGroupBasicInfo = newestOnly(
    () => askGroup({ ChatGroupID }),
    ({ Data }) => {
      group.value = Data?.ChatGroupDetail ?? {}
      own.value = Data?.ChatGroupMemberDetail ?? {}
    }
  )
  /** The messages may be there before the group and the member's place in it: what depends on these waits for them. */
  async function untilKnown(): Promise<void> {
    if (!group.value.ChatGroupID) await Loading(getGroupBasicInfo())
  }

  const chat = useChat(
    {
      keyName: 'ChatGroupMessageID',
      place: `group ${ChatGroupID}`,
      load: async range => (await getGroupMessages({ ChatGroupID, ...newestMessages, ...range })).Data ?? {},
      loadDetail: getGroupBasicInfo,
      markRead: ChatGroupMessageID =>
        quietly(() => readGroupMessages({ ChatGroupID: Number(ChatGroupID), ChatGroupMessageID })).catch(() => {}),
      isOwn: ({ MemberID }) => isSame(MemberID, state.MemberID),
      refusal: () => (isSame(own.value.IsForbid, 1) ? '您已被禁言，无法发送消息' : ''),
      // A mute ends by itself, and nobody tells this phone.
      askAgain: () => void quietly(getGroupBasicInfo),
      sendText: (Content, QuoteMessageID) => sendGroupText({ ChatGroupID, Content, QuoteMessageID }),
      sendPicture: pic => sendGroupPicture({ ChatGroupID, pic }),
      sendVideo: (file, fields, watch) =>
        $pubUploadFile(
          { action: sendGroupVideo, name: 'video', file },
          { MemberID: state.MemberID, ChatGroupID, ...fields },
          watch
        ),
      sendAudio: (file, fields, watch) =>
        $pubUploadFile(
          { action: sendGroupAudio, name: 'audio', file },
          { MemberID: state.MemberID, ChatGroupID, ...fields },
          watch
        ),
      toSendFun(reply, AddTime) {
        if (reply.MessageBody) void relay(applyOwn(reply, AddTime)).catch(() => {})
        else chat.catchUp()
      },
      revoke: key => revokeGroupMessages({ ChatGroupID, ChatGroupMessageIDList: [key] }),
      recognize: async ChatGroupMessageID =>
        (await recognizeGroupAudio({ ChatGroupMessageID })).Data?.AudioContent ?? '',
      voicesOf: 'chatgroup',
      async removeMessages(ChatGroupMessageIDList) {
        const { Data } = await removeGroupMessages({ ChatGroupID, ChatGroupMessageIDList })
        // For this member alone: nobody else hears of it.
        if (Data?.MessageBody) applyOwn(Data)
        chat.tools.initToolData()
      },
      openCard,
      holdAvatar: mention,
      releaseDelay: 300
    },
    query
  )
  const { conversation } = chat
  const { keyOf } = conversation

  function mention(message: ChatMessage): void {
    const name = `@${message.MessageSender?.Nickname} `
    if (chat.tools.isMultiple.value || chat.side.isOwn(message) || chat.isRefused()) return
    // The blank ends the name: "@李" is not in "@李春梅".
    if (!`${chat.speackContent.value} `.includes(name)) chat.speackContent.value += name
    chat.changeMenuConFun(1)
  }

  /** What comes in waits for the group and its newest messages. */
  let ready: Promise<unknown> = Promise.resolve()
  function loadAll(): Promise<void> {
    const messages = chat.getRecordInfo()
    ready = Promise.all([getGroupBasicInfo(), messages])
    return messages
  }

  const isJoinedBy = (AddTime?: string) => timeOf(AddTime) >= timeOf(own.value.VerifyTime)
  /** A notice counts while nothing newer has been said. */
  function isFresh({ AddTime }: ChatMessage): boolean {
    const last = conversation.messages.at(-1)
    return last ? !(timeOf(AddTime) < timeOf(last.AddTime)) : now() - timeOf(AddTime) < 5000
  }

  function list(record: ChatMessage, { isJoined, isNew }: { isJoined: boolean; isNew: boolean }): void {
    const { action = '', type } = record.MessageBody
    if (['remove', 'revoke', 'block'].includes(action) || !isJoined || (type !== 'user' && !isNew)) return
    if (action !== 'kick' && !isSame(record.ChatGroupMemberStatusID, 2)) return
    // What is listed already changes only by the service's word.
    if (!conversation.messages.some(message => keyOf(message) === keyOf(record))) chat.updataSelfInfo(record)
  }

  /** What the service has answered to this phone: it goes into the list as it is. */
  function applyOwn(reply: MessageSendReply, AddTime = $formatDateTimeS(now())): ChatMessage {
    const template = {
      MemberID: state.MemberID,
      ChatGroupID: Number(ChatGroupID),
      MessageTypeID: '2',
      TeacherID: state.Membership === 1 ? 1 : 0,
      GroupRoleID: own.value.GroupRoleID,
      // The others list only what a member says, and his place may not be known yet.
      ChatGroupMemberStatusID: own.value.ChatGroupMemberStatusID ?? 2
    } as Partial<ChatMessage>
    const record = outgoingRecord(template, reply, AddTime)
    const { action, messageList } = record.MessageBody
    const isNew = isFresh(record)
    const of = (MemberID?: number) => (message: ChatMessage) => isSame(message.MemberID, MemberID)
    const mute =
      (IsForbid: 0 | 1) =>
      ({ MessageSender }: ChatMessage) => ({ MessageSender: { ...MessageSender, IsForbid } })
    if (action) void quietly(getGroupBasicInfo)
    if (action === 'remove') conversation.remove(message => messageList?.map(Number).includes(keyOf(message)) ?? false)
    else if (action === 'revoke') conversation.revoke(record)
    else if (action === 'forbid') conversation.revise(of(record.ForbidMemberID), mute(1))
    else if (action === 'resotre') conversation.revise(of(record.CancelMemberID), mute(0))
    else if (action === 'kick') conversation.revise(of(record.KickoutMemberID), () => ({ ChatGroupMemberStatusID: 5 }))
    else if (action === 'block') {
      conversation.revise(of(record.BlockMemberID), () => ({ ChatGroupMemberStatusID: 6 }))
      Toast('拉黑成功')
    }
    // Whose message the service takes belongs to the group.
    list(record, { isJoined: true, isNew })
    return record
  }

  /** What has been told to the others from here. */
  const told: ChatMessage[] = []

  /** To the others in the room, once the review has passed it. */
  async function relay(record: ChatMessage): Promise<void> {
    if (!isSame(record.MessageBody.result, 1)) return
    const GroupTag =
      group.value.GroupTag || (await askUntilKnown(() => askGroup({ ChatGroupID })))?.Data?.ChatGroupDetail?.GroupTag
    if (!GroupTag) return
    sendMsg(JSON.stringify(record), 'groupchat', GroupTag)
    told.push(record)
  }

  /** The listed messages that a moderation concerns. Mutes and removals show only in an admin's tools. */
  function touchedBy({
    MessageBody: { messageList },
    ForbidMemberID,
    CancelMemberID,
    KickoutMemberID,
    BlockMemberID
  }: ChatMessage): number[] {
    const member = ForbidMemberID ?? CancelMemberID ?? KickoutMemberID ?? BlockMemberID
    return isAdmin.value && member
      ? conversation.messages.filter(({ MemberID }) => isSame(MemberID, member)).map(keyOf)
      : (messageList ?? []).map(Number)
  }

  /** He has seen messages come in, which the service still counts as unread. */
  let hasHeard = false

  /** A record from the room. Anybody there can write one, so what it says was done is looked up with the service. */
  async function updataSelfInfo(record: ChatMessage): Promise<void> {
    await ready.catch(() => {})
    const { action } = record.MessageBody
    const seen = { isJoined: isJoinedBy(record.AddTime), isNew: isFresh(record) }
    if (action && !(await isKnown(() => conversation.refresh(touchedBy(record))))) chat.catchUp()
    hasHeard = true
    if (action === 'kick' && isSame(record.KickoutMemberID, state.MemberID)) {
      removeStorage(`chat_${ChatGroupID}`)
      hasHeard = false
    }
    if (action === 'block' && isSame(record.BlockMemberID, state.MemberID) && seen.isJoined && seen.isNew)
      await leaveWhenBlocked()
    // While it is not known whether the member belongs here, the service says what to list.
    if (own.value.VerifyTime) list(record, seen)
    else chat.catchUp()
  }
  /** Whether the service could be asked. */
  const isKnown = (ask: () => Promise<unknown>) => askUntilKnown(() => ask().then(() => true))

  const page = thisPage()
  /** Marks go out with what is loaded: what came in while he looked on is asked for once more as he leaves. */
  async function markHeard(): Promise<void> {
    const { MemberID } = state
    const key = conversation.lastKey()
    if (!hasHeard || !MemberID) return
    hasHeard = false
    if (!(await isKnown(() => chat.side.load({ AfterMessageID: key }))) || state.MemberID !== MemberID) return
    await chat.side.markRead!(key)
    // The list that he has come to has counted them.
    if (!page.isOnTop) await catchUp()
  }
  onHide(markHeard)
  onUnload(markHeard)

  async function leaveWhenBlocked(): Promise<void> {
    const { MemberID } = state
    await isKnown(getGroupBasicInfo)
    if (!isSame(own.value.ChatGroupMemberStatusID, 6)) return
    hasHeard = false
    Toast('您已被管理员拉黑')
    await wait(1500)
    const mask = showLoading('正在退出系统...')
    await wait(800)
    mask.hide()
    if (state.MemberID !== MemberID) return
    removeStorage(`chat_${ChatGroupID}`)
    signOut()
    toLoginFun('relaunch', { keepJumpUrl: true })
  }

  return {
    ChatGroupID,
    group,
    own,
    isAdmin,
    chat,
    loadAll,
    getGroupBasicInfo,
    untilKnown,
    updataSelfInfo,
    /** He has entered the room only now: until then he heard nobody, and nobody heard him. */
    enter(): void {
      chat.catchUp()
      for (const record of told.splice(0)) void relay(record).catch(() => {})
    },
    /** What this phone does not list he has written on another one. */
    hearOwn(record: ChatMessage): void {
      if (!record.MessageBody.action && !conversation.messages.some(message => keyOf(message) === keyOf(record)))
        chat.catchUp()
    },
    /** The review has changed its mind about a message. */
    updataMsgState: (record: ChatMessage) => {
      void quietly(() => conversation.refresh([keyOf(record)])).catch(() => {})
    }
  }
}
export type GroupChat = ReturnType<typeof useGroupChat>
