import { computed, inject, provide, ref, type InjectionKey } from 'vue'
import type { MessageSendReply } from '../../api/chat/message'
import { isVideo, pickMedia } from '../../platform/files'
import { onReturn, usePresence } from '../../platform/page-life'
import { relaunch } from '../../platform/pages'
import type { Recording } from '../../platform/recording'
import { failureOf, tellRefusal } from '../../request'
import { cutText } from '../../utils/cut-text'
import { catchUp } from '../../utils/chat/im-receiver'
import { Alert, Toast } from '../../utils/dialog-helpers'
import { topOverlay } from '../../platform/stack'
import { usePurposeNotice } from '../member/use-purpose-notice'
import { useSubmission } from '../use-submission'
import type { ChatSide, SendRecord, SentReply } from './chat-side'
import { createConversation } from './conversation'
import type { OwnMessage } from './outbox'
import { useInputBar } from './use-input-bar'
import { useMediaViewer } from './use-media-viewer'
import { useMessageList, type SearchHit } from './use-message-list'
import { useMessageTools } from './use-message-tools'
import { useOutbox } from './use-outbox'
import { useTalk } from './use-talk'
import { useVoice } from '../use-voice'

/** A chat screen: connects the parts that are defined in the other files, and sends messages. */
export function useChat(side: ChatSide, hit: SearchHit = {}) {
  const conversation = createConversation(side.keyName, side.load)
  const { keyOf } = conversation
  const list = useMessageList(side, conversation, hit, () => tools.isMultiple.value)
  const { addScrollTop } = list
  const input = useInputBar(side)

  function isRefused(): boolean {
    const refusal = side.refusal?.() ?? ''
    Toast(refusal)
    if (refusal) side.askAgain?.()
    return refusal !== ''
  }

  const isHere = usePresence()
  /** `tellUnsent` shows only one message until the user returns. */
  let hasShownUnsent = false
  async function loadNewest(): Promise<number> {
    await conversation.untilFree()
    if (list.isSearchRecord.value) await addScrollTop()
    else if (!conversation.haveNewest) await list.getRecordInfo()
    return conversation.lastKey()
  }
  /** Tells a user who has left the chat that a message may not have been sent. */
  function tellUnsent({ file, message }: OwnMessage): void {
    if (isHere() || hasShownUnsent) return
    hasShownUnsent = true
    const other = conversation.messages.findLast(each => each.MessageBody.type === 'user' && !side.isOwn(each))
    const name = side.name?.() ?? other?.MessageSender?.Nickname
    const words = file ? '' : `“${cutText(String(message.MessageBody.body), 10)}”`
    void Alert(`${name ? `发给${name}的` : ''}消息${words}可能没有发送成功，请回到聊天中查看`)
  }
  const outbox = useOutbox(side, conversation, {
    newest: loadNewest,
    onArrived(reply, isFound) {
      side.toSendFun(reply, isFound ? reply.AddTime : undefined)
      // The lost reply may have contained a notice from the service: load it.
      if (isFound) list.catchUp()
      // The screen on top may list this conversation, like the teacher's queue.
      if (!isHere()) void catchUp()
    },
    onLost: tellUnsent,
    onRefused(own, error) {
      if (!isHere()) {
        tellUnsent(own)
        return false
      }
      tellRefusal(error)
      if (failureOf(error).Reason === 'Consult_Permission_Error') {
        relaunch('/pages/index/index')
        return false
      }
      // Do not mix the refused text with what the user has typed or quoted since.
      if (own.file || speackContent.value || tools.quoteText.value) return false
      takeBack(own)
      return true
    }
  })

  const { draft: speackContent } = outbox
  /** Text that was in the input box when the user came from another screen. */
  const textOnShow = ref(speackContent.value)
  onReturn(hasLeft => {
    hasShownUnsent = false
    if (hasLeft) textOnShow.value = speackContent.value
  })
  const isWriting = computed(() => !['', textOnShow.value].includes(speackContent.value))

  /** Puts the text of a message back into the input box, with its quote. */
  function takeBack({ message: { MessageBody, QuoteMessageDetail } }: OwnMessage): void {
    speackContent.value = [String(MessageBody.body), speackContent.value].filter(Boolean).join('\n')
    if (QuoteMessageDetail && !tools.quoteText.value) tools.quote(QuoteMessageDetail)
  }

  /** Sends a message, and scrolls to the end of the list, where it appears. */
  function sendOwn(...own: Parameters<typeof outbox.add>): void {
    outbox.add(...own)
    tools.initToolData()
    void addScrollTop().catch(() => {})
  }

  /** Sends the text of the input box, or the `given` text of a recording. */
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
      input.isFocus.value = true
    }
    return true
  }

  /** Puts a refused text back into the input box, so that the user can change it. */
  function edit(own: OwnMessage): void {
    outbox.discard(own)
    takeBack(own)
    input.changeMenuConFun(1)
  }

  function settle(reply: MessageSendReply | undefined): void {
    if (!reply) return
    side.toSendFun(reply)
    tools.initToolData()
  }

  const { submit } = useSubmission({ repeats: true })
  /**
   * Sends a card, a recall or the end of the conversation, under a mask. Returns the stored record, which the caller passes
   * to `settle`. After a lost reply, the reloaded list shows whether it has arrived.
   */
  const sendRecord: SendRecord = async (text, form, send) => {
    const reply = await submit(text, form, async wanted => {
      // Earlier texts go first: one that arrives after the end would open a new consultation or be refused.
      await outbox.untilTextsSent()
      return send(wanted)
    })
    return reply?.Data
  }

  /** Sends a card, such as a product. Returns true if it has arrived. */
  async function sendCard<Form>(form: Form, send: (form: Form) => SentReply): Promise<boolean> {
    const sent = await sendRecord('发送中', form, send)
    if (!sent) return false
    settle(sent)
    input.curBtmStatus.value = 0
    void addScrollTop().catch(() => {})
    return true
  }

  const { appTipstext, explain } = usePurposeNotice()
  const mediaPurpose = '为了发送图片、视频，需要访问您的相机、相册权限。您如果拒绝开启，将无法使用该功能。'
  const longestVideo = 60

  /** Sends each picked picture or video as a message of its own. */
  async function sendMedia(source: 'camera' | 'album'): Promise<void> {
    if (isRefused()) return
    explain(mediaPurpose, source === 'camera' ? 'cameraPermission' : 'documentReadPermission')
    const files = await pickMedia({ source, count: source === 'camera' ? 1 : 9 })
    if (!files.length) return
    input.curBtmStatus.value = 0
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
      input.isFocus.value = !side.quotesQuietly
    }
  })

  /** True while the user writes, speaks or looks at something else: no popup may open by itself. */
  const isBusy = computed(
    () =>
      !isHere() ||
      Boolean(topOverlay.value) ||
      isWriting.value ||
      input.contentBottom.value > 0 ||
      input.curBtmStatus.value > 0 ||
      tools.isMultiple.value ||
      talk.isTouching.value ||
      talk.showChangeTextView.value
  )

  const chat = {
    side,
    conversation,
    list,
    input,
    outbox,
    speackContent,
    isWriting,
    isBusy,
    isRefused,
    sendFun,
    edit,
    sendMedia,
    sendRecord,
    sendCard,
    settle,
    appTipstext,
    voice,
    talk,
    tools,
    media: useMediaViewer(conversation)
  }
  provide(chatKey, chat)
  return chat
}

export type Chat = ReturnType<typeof useChat>
const chatKey: InjectionKey<Chat> = Symbol('chat')
/** Returns the chat that the calling component belongs to. */
export const useThisChat = () => inject(chatKey)!
