import { shallowRef } from 'vue'
import type { ChatMessage, MessageSendReply } from '../../api/chat/message'
import {
  getSessionDetail,
  getSessionMessages,
  readSessionMessages,
  recognizeSessionAudio,
  revokeSessionMessages,
  sendSessionAudio,
  sendSessionPicture,
  sendSessionText,
  sendSessionVideo,
  type CustomerServiceDetail,
  type SessionPlace
} from '../../api/chat/session'
import { now } from '../../platform/clock'
import { outgoingRecord, systemRecord } from '../../composables/chat/records'
import { useChat } from '../../composables/chat/use-chat'
import { quietly } from '../../request'
import { settings } from '../../settings'
import { state } from '../../store'
import { askUntilKnown } from '../../utils/ask-until-known'
import { isSame } from '../../utils/is-same'
import { $formatDateTimeS, toMinute } from '../../utils/dates'
import { isSameAccount } from '../../utils/chat/im-receiver'
import { newestOnly } from '../../composables/newest-only'
import { $pubUploadFile } from '../../utils/upload'
import { sendMsg } from '../../utils/chat/xmpp'

/** The member's chat with the shop's staff. */
export function useSession() {
  const { MemberID } = state
  const { SystemID, BusinessID } = settings.publicParams
  const place: SessionPlace = {
    CustomerID: MemberID,
    ConsultCustomerID: MemberID,
    CustomerSystemID: SystemID,
    CustomerBusinessID: BusinessID
  }
  const consultDetail = shallowRef<CustomerServiceDetail>({})
  const getConsultDetail = newestOnly(
    () => getSessionDetail(place),
    ({ Data }) => {
      consultDetail.value = Data ?? {}
    }
  )
  /** Settles when the account of the staff has been loaded, which read notices need. */
  let ready: Promise<unknown> = Promise.resolve()

  /** Removes the seconds from the time, because this chat shows `AddTime` as it is. */
  const listed = (record: ChatMessage): ChatMessage => ({ ...record, AddTime: toMinute(record.AddTime) })

  async function getPage(BeforeMessageID: number | '' = ''): Promise<ChatMessage[]> {
    const { Data } = await getSessionMessages({ ...place, BeforeMessageID, AfterMessageID: '' })
    // A reply without a list says nothing about the messages.
    return Data?.List?.filter(Boolean).map(listed) ?? conversation.messages
  }

  const chat = useChat({
    keyName: 'ConsultMessageID',
    place: 'session',
    async load({ BeforeMessageID, AfterMessageID = 0 }) {
      let List = await getPage(BeforeMessageID)
      if (!AfterMessageID) return { List }
      // For this chat, the service only offers pages from the newest message backwards.
      for (let first = keyOf(List[0]); first > AfterMessageID; first = keyOf(List[0])) {
        const older = (await getPage(first)).filter(message => keyOf(message) < first)
        if (!older.length) break
        List = [...older, ...List]
      }
      return { List: List.filter(message => keyOf(message) > AfterMessageID) }
    },
    loadDetail: () => getConsultDetail(),
    async markRead() {
      await ready
      const last = conversation.messages.at(-1)
      if (last && conversation.messages.some(({ IsRead }) => !Number(IsRead))) informReadMsgFun(last)
    },
    isOwn: ({ CustomerID }) => Number(CustomerID) > 0,
    silence: () =>
      isSame(consultDetail.value.IsProhibitedCustomer, 1)
        ? { hint: '您已被禁言', reason: '您已被禁止咨询' }
        : undefined,
    sendText: (Content, QuoteMessageID) => sendSessionText({ ...place, Content, QuoteMessageID }),
    sendPicture: pic => sendSessionPicture({ ...place, pic }),
    sendVideo: (file, fields, watch) =>
      $pubUploadFile({ action: sendSessionVideo, name: 'video', file }, { MemberID, ...place, ...fields }, watch),
    sendAudio: (file, fields, watch) =>
      $pubUploadFile({ action: sendSessionAudio, name: 'audio', file }, { MemberID, ...place, ...fields }, watch),
    toSendFun,
    revoke: key => revokeSessionMessages({ ...place, ConsultMessageIDList: [key] }),
    recognize: async ConsultMessageID =>
      (await recognizeSessionAudio({ ConsultMessageID, CustomerID: MemberID, CustomerSystemID: SystemID })).Data
        ?.AudioContent ?? '',
    voicesOf: 'consult',
    withoutTools: [3, 4],
    releaseDelay: 300,
    saysNoMore: true,
    quotesQuietly: true,
    typesAfterPanel: true,
    hidesOwnName: true,
    timeText: AddTime => AddTime
  })
  const { conversation } = chat
  const { keyOf } = conversation

  function loadAll(): Promise<void> {
    ready = askUntilKnown(getConsultDetail)
    return chat.list.getRecordInfo()
  }

  function relay(record: ChatMessage & CustomerServiceDetail): void {
    if (record.CustomerImUser && record.AdminImUser) sendMsg(JSON.stringify(record), 'chat', record)
  }

  /** Sends a stored message to the staff and lists it, after the notice that the service may have added. */
  function toSendFun(reply: MessageSendReply, AddTime = $formatDateTimeS(now())): void {
    const template = {
      ...consultDetail.value,
      ...place,
      MessageTypeID: '2',
      MessageActionID: '0',
      ConsultMessageStatusID: '1',
      startTime: null
    }
    const record = { ...outgoingRecord(template, reply, toMinute(AddTime)), ...reply.MessageSender }
    const notice = systemRecord(record, reply)
    for (const each of [notice && { ...notice, MessageTypeID: record.MessageTypeID }, record]) {
      if (!each) continue
      relay(each)
      chat.list.updataSelfInfo(each)
    }
  }

  /** Tells the staff that the member has read up to this message. */
  function informReadMsgFun(record: ChatMessage): void {
    relay({
      ...record,
      ...consultDetail.value,
      actionType: 'read',
      MessageSender: { ...record.MessageSender, CustomerID: place.ConsultCustomerID }
    })
  }

  /** Handles a read notice of the staff: marks the messages up to this one as read. */
  async function readMessage({ ConsultMessageID }: ChatMessage): Promise<void> {
    const last = ConsultMessageID ?? conversation.lastKey()
    if (!last) return
    await quietly(() => readSessionMessages({ ...place, ConsultMessageID: ConsultMessageID ?? '' }))
    conversation.revise(
      message => !Number(message.IsRead) && conversation.keyOf(message) <= Number(last),
      () => ({ IsRead: 1 })
    )
  }

  function updataSelfInfo(record: ChatMessage): void {
    chat.input.curBtmStatus.value = 0
    chat.tools.toolKey.value = 0
    chat.list.updataSelfInfo(listed(record))
  }

  /** True if the sender is the account of the staff. If not, the account may have changed: checks again after a reload. */
  async function isFromOtherSide(sender: string): Promise<boolean> {
    if (!isSameAccount(sender, consultDetail.value.AdminImUser)) await quietly(getConsultDetail)
    return isSameAccount(sender, consultDetail.value.AdminImUser)
  }

  return { place, chat, loadAll, getConsultDetail, informReadMsgFun, readMessage, updataSelfInfo, isFromOtherSide }
}
