import { computed, ref, shallowRef } from 'vue'
import {
  endConsult,
  getConsultDetail,
  getConsultMessages,
  hearConsultMessage,
  readConsultMessages,
  recognizeConsultAudio,
  revokeConsultMessages,
  sendConsultAudio,
  sendConsultPicture,
  sendConsultText,
  sendConsultVideo,
  type ConsultDetail
} from '../../api/chat/consult'
import { newestMessages, type ChatMessage, type MessageSendReply } from '../../api/chat/message'
import { now } from '../../platform/clock'
import { outgoingRecord, systemRecord } from '../../composables/chat/records'
import { useChat } from '../../composables/chat/use-chat'
import { TransportError } from '../../platform/network'
import { onUnload } from '../../platform/page-life'
import { quietly } from '../../request'
import { state } from '../../store'
import { isSame } from '../../utils/is-same'
import { $formatDateTimeS, parseDateTime } from '../../utils/dates'
import { ask } from '../../utils/dialog-helpers'
import { askUntilKnown } from '../../utils/ask-until-known'
import { isSameAccount } from '../../utils/chat/im-receiver'
import { newestOnly } from '../../composables/newest-only'
import { $pubUploadFile } from '../../utils/upload'
import { sendMsg } from '../../utils/chat/xmpp'

/** Default values of sent records: the other phone needs these fields, but the reply may lack them. */
const template = { MessageTypeID: '2', MessageActionID: '0', ConsultMessageStatusID: '1', EvaluateStatusID: '1' }
const isEnd = ({ MessageActionID }: ChatMessage) => isSame(MessageActionID, 8)

/** Consultations whose end has been noticed on this phone. Their unsent text is cleared only once. */
const ended = new Set<number>()

/** A farmer's consultation about one crop. Its teacher can change. */
export function useConsult(
  query: Record<string, string>,
  {
    onEnded,
    openCard
  }: {
    /** runs after the user has ended the consultation */
    onEnded: (record: ChatMessage) => void
    openCard: (message: ChatMessage) => void
  }
) {
  const place = { CategoryID: Number(query.CategoryID), ConsultMemberID: Number(query.ConsultMemberID) }
  const consultDetail = shallowRef<ConsultDetail>()
  /** True if the newest message has started a new consultation, which can then be ended. */
  const isShowConsult = ref(false)
  const isTeacher = computed(() => state.Membership === 1)
  const isServing = computed(
    () => isTeacher.value && isSame(state.TeacherInfo?.TeacherID, consultDetail.value?.TeacherID)
  )
  const isOpen = computed(() => [1, 2].includes(Number(consultDetail.value?.ConsultStatusID)))

  const chat = useChat(
    {
      keyName: 'ConsultMessageID',
      place: `consult ${place.CategoryID} ${place.ConsultMemberID}`,
      load: async range => (await getConsultMessages({ ...place, ...newestMessages, ...range })).Data ?? {},
      loadDetail: () => loadDetail(),
      markRead: ConsultMessageID => quietly(() => readConsultMessages({ ...place, ConsultMessageID })).catch(() => {}),
      isOwn: ({ MemberID, MessageSender }) =>
        isTeacher.value ? Number(MessageSender?.TeacherID) > 0 : isSame(MemberID, state.MemberID),
      sendText: (Content, QuoteMessageID) => sendConsultText({ ...place, Content, QuoteMessageID }),
      sendPicture: pic => sendConsultPicture({ ...place, pic }),
      sendVideo: (file, fields, watch) =>
        $pubUploadFile(
          { action: sendConsultVideo, name: 'video', file },
          { MemberID: state.MemberID, ...place, ...fields },
          watch
        ),
      sendAudio: (file, fields, watch) =>
        $pubUploadFile(
          { action: sendConsultAudio, name: 'audio', file },
          { MemberID: state.MemberID, ...place, ...fields },
          watch
        ),
      toSendFun,
      revoke: key => revokeConsultMessages({ ...place, ConsultMessageIDList: [key] }),
      recognize: async ConsultMessageID => (await recognizeConsultAudio({ ConsultMessageID })).Data?.AudioContent ?? '',
      voicesOf: 'consult',
      hear: ({ ConsultMessageID = 0 }) =>
        void quietly(() => hearConsultMessage({ ...place, ConsultMessageID })).catch(() => {}),
      openCard,
      withoutTools: [3],
      releaseDelay: 200,
      saysNoMore: true
    },
    query
  )
  const { conversation } = chat

  const loadDetail = newestOnly(
    () => getConsultDetail(place),
    ({ Data }) => {
      if (!Data) return
      consultDetail.value = Data
      // From now on, `isOpen` says whether the consultation can be ended.
      isShowConsult.value = false
      showTip()
      if (!isSame(Data.ConsultStatusID, 3) || ended.has(Data.ConsultID)) return
      ended.add(Data.ConsultID)
      if (!chat.isWriting.value) chat.speackContent.value = ''
    }
  )

  /** Adds the service's greeting below the messages. Runs after both loads, because either may finish first. */
  function showTip(): void {
    const tip = consultDetail.value?.StartConsultTips
    if (!tip || !conversation.haveNewest || conversation.messages.at(-1)?.MessageContent === tip) return
    conversation.put({
      ConsultMessageID: 0,
      MemberID: 0,
      MessageTypeID: 1,
      MessageActionID: 1,
      MessageContent: tip,
      MessageBody: { type: 'system', format: 'text', body: tip, result: 1 }
    })
  }
  async function loadMessages(): Promise<void> {
    await chat.list.getRecordInfo()
    showTip()
  }

  /** Sends a stored message to the other phone and lists it, after the notice that the service may have added. */
  function toSendFun(reply: MessageSendReply, AddTime = $formatDateTimeS(now())): void {
    const sender = { ...place, MemberID: state.MemberID, TeacherID: isTeacher.value ? '1' : '0' }
    const record = outgoingRecord({ ...template, ...sender } as Partial<ChatMessage>, reply, AddTime)
    isShowConsult.value = isSame(reply.IsNewConsult, 1)
    const records = [systemRecord(record, reply), record].filter(each => each !== undefined)
    void relay(records, reply.TeacherImUser)
    void quietly(loadDetail)
    for (const each of records) chat.list.updataSelfInfo(each)
    watchFinishConsult(record)
  }

  /** Sends records to the other phone. Its account is in the consultation's detail, which may have to be loaded first. */
  async function relay(records: ChatMessage[], newTeacher?: string): Promise<void> {
    const detail = consultDetail.value ?? (await askUntilKnown(() => getConsultDetail(place)))?.Data
    const TeacherImUser = newTeacher || detail?.TeacherImUser
    if (!detail?.ConsultMemberImUser || !TeacherImUser) return
    const route = { ConsultMemberImUser: detail.ConsultMemberImUser, TeacherImUser, isTeacher: state.Membership }
    for (const each of records) sendMsg(JSON.stringify(each), 'chat', route)
  }

  /** True if a record really comes from the other participant. If not, the teacher may have changed: checks again after a reload. */
  async function isFromOtherSide(sender: string, record: ChatMessage): Promise<boolean> {
    const matches = () => {
      const { ConsultMemberImUser, TeacherImUser } = consultDetail.value ?? {}
      if (isTeacher.value)
        return isSameAccount(sender, ConsultMemberImUser) && isSame(record.MemberID, place.ConsultMemberID)
      return isSameAccount(sender, TeacherImUser) && !isSame(record.MemberID, place.ConsultMemberID)
    }
    if (!matches()) await loadDetail()
    return matches()
  }

  // The teacher's phone ends a consultation if the farmer does not answer in time.
  let watch: { record: ChatMessage; since: number; hasEnded?: boolean } | undefined
  let watchConsultTimer: ReturnType<typeof setInterval> | undefined
  function stopWatch(): void {
    clearInterval(watchConsultTimer)
    watch = undefined
  }
  let isClosed = false
  onUnload(() => {
    isClosed = true
    stopWatch()
  })

  function watchFinishConsult(record: ChatMessage): void {
    if (!isTeacher.value || isClosed) return
    stopWatch()
    watch = { record, since: parseDateTime(record.AddTime ?? '').getTime() }
    watchConsultTimer = setInterval(() => {
      void checkTimeout().catch(() => {})
    }, 15000)
  }

  async function checkTimeout(): Promise<void> {
    const watched = watch
    if (!watched) return
    await quietly(loadDetail)
    if (watched !== watch) return
    if (!(isOpen.value || watched.hasEnded) || !isServing.value) return stopWatch()
    const limit = parseInt(String(consultDetail.value!.TimeoutMinutes)) * 60000
    if (!(now() - watched.since > limit)) return
    // An answer may have been missed while the chat was hidden or offline.
    const key = conversation.keyOf(watched.record)
    const { List = [] } = await quietly(() => chat.side.load({ AfterMessageID: key }))
    if (watched !== watch) return
    const later = [...conversation.messages, ...List].filter(message => message && conversation.keyOf(message) > key)
    // If the reply to `endConsult` was lost, the end has not been sent to the farmer's phone yet.
    const end = watched.hasEnded ? later.find(isEnd) : undefined
    if (end) finishSeek(end)
    if (end || later.length) {
      stopWatch()
      return chat.list.catchUp()
    }
    watched.hasEnded = true
    try {
      finishSeek((await quietly(() => endConsult({ ...place, EndTypeID: 2 }))).Data)
    } catch (error) {
      if (!(error instanceof TransportError)) stopWatch()
    }
  }

  /** Lists the end and sends it to the other phone. */
  function finishSeek(reply: MessageSendReply): ChatMessage {
    const record = { ...reply, tagType: 1 }
    chat.settle(record)
    stopWatch()
    return record
  }
  async function endconsultFun(): Promise<void> {
    if (!(await ask('确定结束咨询?'))) return
    const end = await chat.sendRecord('正在结束咨询...', { ...place, EndTypeID: 1 as const }, endConsult)
    if (!end) return
    chat.speackContent.value = ''
    onEnded(finishSeek(end))
  }

  return {
    place,
    chat,
    consultDetail,
    isShowConsult,
    isTeacher,
    isServing,
    isOpen,
    loadDetail,
    loadMessages,
    endconsultFun,
    isFromOtherSide
  }
}
