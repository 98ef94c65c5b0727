import { computed, inject, provide, ref, watch, type InjectionKey } from 'vue'
import type { ChatMessage, MessageSendReply } from '../../api/talk/message'
import { isVideo, pickMedia } from '../../platform/files'
import { hideKeyboard, useKeyboardHeight } from '../../platform/keyboard'
import { TransportError } from '../../platform/network'
import { onFresh, onShow, thisPage, usePresence } from '../../platform/page-life'
import { relaunch } from '../../platform/pages'
import type { Recording } from '../../platform/recording'
import { failureOf, quietly } from '../../request'
import { state } from '../../store'
import { cutText } from '../../utils/cut-text'
import { Alert, Toast } from '../../utils/dialog-helpers'
import { topOverlay } from '../../platform/stack'
import { connectionCount } from '../../utils/talk/xmpp'
import { usePurposeNotice } from '../member/use-purpose-notice'
import { newestOnly } from '../reading'
import { useSubmission } from '../use-submission'
import type { ChatSide, SendRecord, SentReply } from './chat-side'
import { createConversation } from './conversation'
import { isMedia } from './records'
import type { OwnMessage } from './outbox'
import { useMessageTools } from './use-message-tools'
import { useOutbox } from './use-outbox'
import { useTalk } from './use-talk'
import { useVoice } from '../use-voice'

export function useChat(
  side: ChatSide,
  {
    AfterMessageID = 0,
    isSearchRecord: searches = 0
  }: { AfterMessageID?: number | string; isSearchRecord?: number | string } = {}
) {
  const conversation = createConversation(side.keyName, side.load)
  const { keyOf } = conversation
  /** 1: the list stands around a message that a search has found. */
  const isSearchRecord = ref(Number(searches) ? 1 : 0)
  const foundKey = isSearchRecord.value ? Number(AfterMessageID) + 1 : 0
  const isLoadOk = ref(false)

  /** Which row is to be brought into view; the list resets it. */
  const curScrollID = ref<number | 'end'>()
  const goTargetFun = (key: number | 'end' = 'end') => {
    curScrollID.value = key
  }

  /** Up to here the service knows that he has read. */
  let markedTo = 0
  function readMessage(): void {
    const key = conversation.lastKey()
    if (isSearchRecord.value || !key) return
    markedTo = key
    void side.markRead?.(key)
  }
  const page = thisPage()
  /** What came in while he looked on is marked as he leaves: at once, before the list that he comes to is read. */
  function markHeard(): void {
    const hasHeard = conversation.messages.some(message => keyOf(message) > markedTo && !side.isOwn(message))
    if (!page.isOnTop && hasHeard && state.MemberID) readMessage()
  }
  watch(() => page.isOnTop, markHeard, { flush: 'sync' })

  /** Over which messaging connection everything has been heard. */
  let heardOver = -1

  /** The newest messages, or those around the one that was found. */
  async function getRecordInfo(): Promise<void> {
    const connection = connectionCount
    // A screen that was hidden has heard nothing.
    heardOver = -1
    const isAtHit = isSearchRecord.value > 0 && foundKey > 0
    try {
      if (!(await conversation.restart(isAtHit ? { AfterMessageID: Number(AfterMessageID) } : {}))) return
    } catch (error) {
      // The list that is there lives on, and grows when the line is back.
      if (error instanceof TransportError) void quietly(hearMissed)
      throw error
    }
    if (!isAtHit) isSearchRecord.value = 0
    heardOver = connection
    upMoreShow.value = conversation.unreadCount > 10
    isLoadOk.value = true
    readMessage()
    goTargetFun(isSearchRecord.value ? foundKey : 'end')
  }

  const loadOlder = newestOnly(conversation.loadOlder, () => {
    if (conversation.haveOldest && side.saysNoMore) Toast('暂无更多消息')
  })
  async function scrolltoupperFun(): Promise<void> {
    if (!conversation.fetching && !conversation.haveOldest && conversation.firstKey()) await loadOlder()
  }

  const loadNewer = newestOnly(
    () => conversation.loadNewer(),
    () => {
      if (!conversation.haveNewest) return
      isSearchRecord.value = 0
      // What was said while the last page was on its way is not in it.
      void quietly(hearMissed)
    }
  )
  /** Only a list that does not reach to the newest message grows downwards. */
  async function scrolltolowerFun(): Promise<void> {
    if (isSearchRecord.value && !conversation.fetching) await loadNewer()
  }

  /** From a search hit back to the present. */
  async function addScrollTop(): Promise<void> {
    if (!isSearchRecord.value) return goTargetFun()
    isSearchRecord.value = 0
    try {
      await getRecordInfo()
    } catch (error) {
      isSearchRecord.value = 1
      throw error
    }
  }

  /** What was written while nothing could be heard. Who reads older messages stays with them. */
  const hearMissed = newestOnly(async () => {
    if (isSearchRecord.value) return
    const connection = connectionCount
    heardOver = -1
    await conversation.catchUp()
    heardOver = connection
  }, readMessage)

  /** After a lost line. */
  function catchUp(): void {
    if (side.loadDetail) void quietly(side.loadDetail)
    void quietly(hearMissed)
  }
  onFresh(catchUp)

  /** One message, one's own or the other side's. A new one comes into view; a recall changes what is there. */
  function updataSelfInfo(record: ChatMessage): void {
    const isNew = keyOf(record) > conversation.lastKey()
    conversation.put(record, heardOver === connectionCount && !side.isOwn(record))
    // While he marks messages, none moves from under his finger.
    if (isNew && !tools.isMultiple.value) goTargetFun()
  }

  // The bar that leads to the first unread message.
  const upMoreShow = ref(false)
  async function anchor(): Promise<void> {
    const { firstUnread } = conversation
    if (!conversation.messages.some(message => keyOf(message) === firstUnread)) {
      await conversation.restart({ AfterMessageID: firstUnread - 1, IsViewMore: 1 })
      if (!conversation.haveNewest) isSearchRecord.value = 1
    }
    upMoreShow.value = false
    goTargetFun(firstUnread)
  }

  // The input bar.
  /** 1 keyboard, 2 press-to-talk */
  const curSpeackType = ref<1 | 2>(1)
  /** 0 no panel, 1 functions, 2 emojis */
  const curBtmStatus = ref<0 | 1 | 2>(0)
  const contentBottom = useKeyboardHeight()
  const isFocus = ref(false)

  function changeMenuConFun(kind: 1 | 2): void {
    const silence = side.silence?.()
    if (silence) return Toast(silence.reason)
    curSpeackType.value = kind
    curBtmStatus.value = 0
    if (kind === 2) hideKeyboard()
    else isFocus.value = true
  }
  function changeShowInfo(panel: 1 | 2): void {
    hideKeyboard()
    curSpeackType.value = 1
    // A second tap on "+" leads back to the text.
    isFocus.value = panel === 1 && curBtmStatus.value === 1
    curBtmStatus.value = isFocus.value ? 0 : panel
    goTargetFun()
  }
  function viewFun(): void {
    curBtmStatus.value = 0
    tools.toolKey.value = 0
    hideKeyboard()
  }

  function isRefused(): boolean {
    const refusal = side.refusal?.() ?? ''
    Toast(refusal)
    if (refusal) side.askAgain?.()
    return refusal !== ''
  }

  const isHere = usePresence()
  /** He has been told to come back and look. */
  let isTold = false
  /** What stood in the box when he came. */
  const found = ref('')
  onShow(() => {
    isTold = false
    found.value = speackContent.value
  })
  async function newest(): Promise<number> {
    await conversation.untilFree()
    if (isSearchRecord.value) await addScrollTop()
    else if (!conversation.haveNewest) await getRecordInfo()
    return conversation.lastKey()
  }
  /** The list shows that it did not arrive, but he no longer looks at it. */
  function tellAway({ file, message }: OwnMessage): void {
    if (isHere() || isTold) return
    isTold = true
    const other = conversation.messages.findLast(each => each.MessageBody.type === 'user' && !side.isOwn(each))
    const name = side.name?.() ?? other?.MessageSender?.Nickname
    const words = file ? '' : `“${cutText(String(message.MessageBody.body), 10)}”`
    void Alert(`${name ? `发给${name}的` : ''}消息${words}可能没有发送成功，请回到聊天中查看`)
  }
  const outbox = useOutbox(side, conversation, {
    newest,
    deliver(reply, isFound) {
      side.toSendFun(reply, isFound ? reply.AddTime : undefined)
      // Only the lost reply has told of the notice that the service has stored with it.
      if (isFound) catchUp()
    },
    lose: tellAway,
    refuse(own, error) {
      tellAway(own)
      if (!isHere()) return false
      if (failureOf(error).Reason === 'Consult_Permission_Error') {
        relaunch('/pages/index/index')
        return false
      }
      // What has been typed or quoted since stays.
      if (own.file || speackContent.value || tools.quoteText.value) return false
      takeBack(own)
      return true
    }
  })

  const { draft: speackContent } = outbox
  const isWriting = computed(() => !['', found.value].includes(speackContent.value))

  /** Puts a text into the box again, with what it quotes. */
  function takeBack({ message: { MessageBody, QuoteMessageDetail } }: OwnMessage): void {
    speackContent.value = [String(MessageBody.body), speackContent.value].filter(Boolean).join('\n')
    if (QuoteMessageDetail && !tools.quoteText.value) tools.quote(QuoteMessageDetail)
  }

  /** Sends a message of one's own. Whoever looks at an old one returns to the present, where it will stand. */
  function sendOwn(...own: Parameters<typeof outbox.add>): void {
    outbox.add(...own)
    tools.initToolData()
    void addScrollTop().catch(() => {})
  }

  /** Sends the text of the box, or the one that a voice has been turned into. */
  function sendFun(given?: string): boolean {
    const text = given ?? speackContent.value
    if (isRefused()) return false
    if (!text.trim()) {
      Toast('请输入发送内容')
      return false
    }
    const { value: QuoteMessageID } = tools.QuoteMessageID
    sendOwn('text', text, {
      QuoteMessageID,
      QuoteMessageDetail: conversation.messages.find(message => QuoteMessageID && keyOf(message) === QuoteMessageID)
    })
    if (given === undefined) {
      speackContent.value = ''
      isFocus.value = true
    }
    return true
  }

  /** A text that was refused is written anew. */
  function edit(own: OwnMessage): void {
    outbox.giveUp(own)
    takeBack(own)
    changeMenuConFun(1)
  }

  function settle(reply: MessageSendReply | undefined): void {
    if (!reply) return
    side.toSendFun(reply)
    tools.initToolData()
  }

  const { submit } = useSubmission({ repeats: true })
  /**
   * Sends what does not wait in the list as texts do: a card, a recall, the end. Completes with the stored record, which is
   * still to be settled. When its reply is lost, the list shows whether it is there.
   */
  const sendRecord: SendRecord = async (text, form, send) => {
    const reply = await submit(text, form, async wanted => {
      // What follows a text must not overtake it: a text after the end opens a new consultation, or is refused.
      await outbox.untilTextsSent()
      return send(wanted)
    })
    return reply?.Data
  }

  /** Sends a card, such as a goods. Completes with whether it is there. */
  async function sendCard<Form>(form: Form, send: (form: Form) => SentReply): Promise<boolean> {
    const sent = await sendRecord('发送中', form, send)
    if (!sent) return false
    settle(sent)
    curBtmStatus.value = 0
    void addScrollTop().catch(() => {})
    return true
  }

  const { appTipstext, explain } = usePurposeNotice()
  const mediaPurpose = '为了发送图片、视频，需要访问您的相机、相册权限。您如果拒绝开启，将无法使用该功能。'
  const longestVideo = 60

  /** Pictures and videos, each by itself and in the order in which they were picked. */
  async function sendMedia(source: 'camera' | 'album'): Promise<void> {
    if (isRefused()) return
    explain(mediaPurpose, source === 'camera' ? 'cameraPermission' : 'documentReadPermission')
    const files = await pickMedia({ source, count: source === 'camera' ? 1 : 9 })
    if (!files.length) return
    curBtmStatus.value = 0
    for (const file of files) {
      if (!isVideo(file)) sendOwn('picture', file.url, {}, file)
      else if (file.duration > longestVideo + 1) Toast(`视频不能超过${longestVideo}秒`)
      else
        sendOwn(
          'video',
          file.url,
          { ResourceDuration: Math.round(file.duration), ThumbImagePath: file.cover.url },
          file
        )
    }
  }

  const toSendAudioFun = (recording: Recording, AudioContent: string) =>
    sendOwn(
      'audio',
      recording.url,
      { ResourceDuration: Math.min(60, Math.ceil(recording.duration)), AudioContent },
      recording
    )

  const voice = useVoice({ shortest: 2 })
  const talk = useTalk({ side, isRefused, explain, sendFun, toSendAudioFun })
  const tools = useMessageTools({
    side,
    conversation,
    sendRecord,
    settle,
    focus: () => {
      isFocus.value = !side.quotesQuietly
    }
  })

  /** The person writes, speaks or looks at something: nothing may come before his eyes by itself. */
  const isBusy = computed(
    () =>
      !isHere() ||
      Boolean(topOverlay.value) ||
      isWriting.value ||
      contentBottom.value > 0 ||
      curBtmStatus.value > 0 ||
      tools.isMultiple.value ||
      talk.isTouching.value ||
      talk.showChangeTextView.value
  )

  // Pictures and videos over the whole screen.
  const viewer = ref<{ urls: string[]; posterList: string[]; current: number }>()
  function previewModeFun(message: ChatMessage): void {
    if (tools.isMultiple.value) return
    const all = conversation.messages.filter(isMedia)
    const shown = all.includes(message) ? all : [message]
    viewer.value = {
      urls: shown.map(each => String(each.MessageContent)),
      posterList: shown.map(({ ThumbImagePath, MessageBody }) => ThumbImagePath || MessageBody.ThumbImagePath || ''),
      current: shown.indexOf(message)
    }
  }

  const chat = {
    side,
    conversation,
    isSearchRecord,
    foundKey,
    isLoadOk,
    curScrollID,
    goTargetFun,
    getRecordInfo,
    scrolltoupperFun,
    scrolltolowerFun,
    addScrollTop,
    catchUp,
    updataSelfInfo,
    settle,
    upMoreShow,
    anchor,
    speackContent,
    curSpeackType,
    curBtmStatus,
    contentBottom,
    isFocus,
    changeMenuConFun,
    changeShowInfo,
    viewFun,
    outbox,
    edit,
    sendFun,
    sendRecord,
    sendCard,
    sendMedia,
    isRefused,
    isWriting,
    isBusy,
    appTipstext,
    voice,
    talk,
    tools,
    viewer,
    previewModeFun,
    unreadText: computed(() => (conversation.unreadCount > 99 ? '99+' : String(conversation.unreadCount)))
  }
  provide(chatKey, chat)
  return chat
}

export type Chat = ReturnType<typeof useChat>
const chatKey: InjectionKey<Chat> = Symbol('chat')
/** The chat that this piece belongs to. */
export const useThisChat = () => inject(chatKey)!
