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
} from '../../api/chat/chatgroup'
import { newestMessages, type ChatMessage, type MessageSendReply } from '../../api/chat/message'
import { outgoingRecord } from '../../composables/chat/records'
import { useChat } from '../../composables/chat/use-chat'
import { now } from '../../platform/clock'
import { showLoading } from '../../platform/dialogs'
import { removeStorage } from '../../platform/storage'
import { quietly } from '../../request'
import { state } from '../../store'
import { askUntilKnown } from '../../utils/ask-until-known'
import { isSame } from '../../utils/is-same'
import { $formatDateTimeS, parseDateTime } from '../../utils/dates'
import { Toast } from '../../utils/dialog-helpers'
import { newestOnly } from '../../composables/newest-only'
import { signOut, toLoginFun } from '../../utils/member/session'
import { $pubUploadFile } from '../../utils/upload'
import { sendMsg } from '../../utils/chat/xmpp'

const timeOf = (text = '') => parseDateTime(text).getTime()
const wait = (ms: number) =>
  new Promise(resolve => {
    setTimeout(resolve, ms)
  })

/** The chat of one crop group, including the effects of moderation. */
export function useGroupChat(query: Record<string, string>, openCard: (message: ChatMessage) => void) {
  const ChatGroupID = query.ChatGroupID ?? ''
  const group = shallowRef<Partial<ChatGroupDetail>>({})
  /** the user's own membership in the group */
  const own = shallowRef<Partial<ChatGroupMemberDetail>>({})
  const isAdmin = computed(() => isSame(own.value.GroupRoleID, 1))
  const getGroupBasicInfo = newestOnly(
    () => askGroup({ ChatGroupID }),
    ({ Data }) => {
      group.value = Data?.ChatGroupDetail ?? {}
      own.value = Data?.ChatGroupMemberDetail ?? {}
    }
  )
  const chat = useChat(
    {
      keyName: 'ChatGroupMessageID',
      place: `group ${ChatGroupID}`,
      name: () => group.value.GroupName,
      async load(range) {
        // The buttons of a message depend on the group and the user's role in it.
        const detail = group.value.ChatGroupID ? undefined : getGroupBasicInfo()
        const [{ Data }] = await Promise.all([getGroupMessages({ ChatGroupID, ...newestMessages, ...range }), detail])
        return Data ?? {}
      },
      loadDetail: getGroupBasicInfo,
      markRead: ChatGroupMessageID =>
        quietly(() => readGroupMessages({ ChatGroupID: Number(ChatGroupID), ChatGroupMessageID })).catch(() => {}),
      isOwn: ({ MemberID }) => isSame(MemberID, state.MemberID),
      refusal: () => (isSame(own.value.IsForbid, 1) ? '您已被禁言，无法发送消息' : ''),
      // A mute expires without a record to this phone.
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
        if (reply.MessageBody) relay(applyOwn(reply, AddTime))
        else chat.list.catchUp()
      },
      revoke: key => revokeGroupMessages({ ChatGroupID, ChatGroupMessageIDList: [key] }),
      recognize: async ChatGroupMessageID =>
        (await recognizeGroupAudio({ ChatGroupMessageID })).Data?.AudioContent ?? '',
      voicesOf: 'chatgroup',
      async removeMessages(ChatGroupMessageIDList) {
        const { Data } = await removeGroupMessages({ ChatGroupID, ChatGroupMessageIDList })
        // Not relayed: the messages are only deleted for this member.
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
    // `name` ends with a blank, so that "@李" is not found in "@李春梅".
    if (!`${chat.speackContent.value} `.includes(name)) chat.speackContent.value += name
    chat.input.changeMenuConFun(1)
  }

  const isSinceJoining = (AddTime?: string) => timeOf(AddTime) >= timeOf(own.value.VerifyTime)
  /** Returns true for a new record, and false for one that arrives late. */
  function isFresh({ AddTime }: ChatMessage): boolean {
    const last = conversation.messages.at(-1)
    return last ? !(timeOf(AddTime) < timeOf(last.AddTime)) : now() - timeOf(AddTime) < 5000
  }

  function list(record: ChatMessage, { isJoined, isNew }: { isJoined: boolean; isNew: boolean }): void {
    const { action = '', type } = record.MessageBody
    if (['remove', 'revoke', 'block'].includes(action) || !isJoined || (type !== 'user' && !isNew)) return
    if (action !== 'kick' && !isSame(record.ChatGroupMemberStatusID, 2)) return
    // A listed message is only changed by data from the service.
    if (!conversation.messages.some(message => keyOf(message) === keyOf(record))) chat.list.updataSelfInfo(record)
  }

  /** Applies the service's reply to an action of this user, and returns it as a complete record. */
  function applyOwn(reply: MessageSendReply, AddTime = $formatDateTimeS(now())): ChatMessage {
    const template = {
      MemberID: state.MemberID,
      ChatGroupID: Number(ChatGroupID),
      MessageTypeID: '2',
      TeacherID: state.Membership === 1 ? 1 : 0,
      GroupRoleID: own.value.GroupRoleID,
      ChatGroupMemberStatusID: own.value.ChatGroupMemberStatusID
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
    // The service only accepts messages from members.
    list(record, { isJoined: true, isNew })
    return record
  }

  /** Sends a record to the other members, unless the review holds it back. */
  function relay(record: ChatMessage): void {
    const { GroupTag } = group.value
    if (GroupTag && isSame(record.MessageBody.result, 1)) sendMsg(JSON.stringify(record), 'groupchat', GroupTag)
  }

  /** Returns the listed messages that a moderation changes. Only an admin's buttons show the state of other members. */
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

  /** Handles a record from the messaging room. Any member can forge records, so moderation is checked with the service. */
  async function updataSelfInfo(record: ChatMessage): Promise<void> {
    const { action } = record.MessageBody
    const seen = { isJoined: isSinceJoining(record.AddTime), isNew: isFresh(record) }
    if (action && !(await tryRepeatedly(() => conversation.refresh(touchedBy(record))))) chat.list.catchUp()
    if (action === 'kick' && isSame(record.KickoutMemberID, state.MemberID)) removeStorage(`chat_${ChatGroupID}`)
    if (action === 'block' && isSame(record.BlockMemberID, state.MemberID) && seen.isJoined && seen.isNew)
      await leaveWhenBlocked()
    // If the user's membership has not been loaded yet, load the messages from the service instead.
    if (own.value.VerifyTime) list(record, seen)
    else chat.list.catchUp()
  }
  /** Returns true if the request has succeeded, after several attempts if necessary. */
  const tryRepeatedly = (ask: () => Promise<unknown>) => askUntilKnown(() => ask().then(() => true))

  async function leaveWhenBlocked(): Promise<void> {
    const { MemberID } = state
    await tryRepeatedly(getGroupBasicInfo)
    if (!isSame(own.value.ChatGroupMemberStatusID, 6)) return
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
    getGroupBasicInfo,
    updataSelfInfo,
    /** Loads a message again whose review result has changed. */
    updataMsgState: (record: ChatMessage) => {
      void quietly(() => conversation.refresh([keyOf(record)])).catch(() => {})
    }
  }
}
export type GroupChat = ReturnType<typeof useGroupChat>
