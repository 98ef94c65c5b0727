import { computed, ref } from 'vue'
import type { ChatMessage, MessageSendReply } from '../../api/chat/message'
import { copyText } from '../../platform/clipboard'
import { useOverlay } from '../../platform/overlays'
import { state } from '../../store'
import { saveToAlbum } from '../../utils/album'
import { Toast, ask } from '../../utils/dialog-helpers'
import { attachment } from '../../utils/pictures'
import type { Conversation } from './conversation'
import { isMedia } from './records'
import type { ChatSide, SendRecord } from './chat-side'

interface MessageTool {
  name: string
  icon: string
  typeID: number
}
const toolList: MessageTool[] = [
  { name: '复制', icon: 'chat_copy.png', typeID: 1 },
  { name: '撤回', icon: 'chat_withdraw.png', typeID: 2 },
  { name: '删除', icon: 'chat_del.png', typeID: 3 },
  { name: '多选', icon: 'chat_multiple.png', typeID: 4 },
  { name: '引用', icon: 'chat_quote.png', typeID: 5 },
  { name: '转文字', icon: 'chat_change_txt.png', typeID: 6 }
]
/** Tools (`typeID`) that messages of a format do not have. */
const without: Record<string, number[]> = { text: [6], picture: [1, 6], video: [1, 6], audio: [1], card: [1, 4, 6] }

function quotePreview({ MessageBody, MessageContent, ResourceDuration = '' }: ChatMessage): string {
  return {
    text: String(MessageContent),
    picture: '[图片]',
    audio: `[语音] ${ResourceDuration}''`,
    video: '[视频]',
    card: '[卡片]'
  }[MessageBody.format]
}

/** The menu that opens on a long press on a message, and the selection of several messages. */
export function useMessageTools({
  side,
  conversation,
  sendRecord,
  settle,
  focus
}: {
  side: ChatSide
  conversation: Conversation
  sendRecord: SendRecord
  settle: (reply: MessageSendReply) => void
  focus: () => void
}) {
  const { keyOf } = conversation
  /** key of the message whose menu is open */
  const toolKey = ref(0)
  const quoteText = ref('')
  const QuoteMessageID = ref<number | ''>('')
  const isMultiple = ref(false)
  const chosen = ref<number[]>([])
  /** The selected messages that are still in the list. */
  const selectIDList = computed(() => conversation.messages.map(keyOf).filter(key => chosen.value.includes(key)))

  const toolsOf = (message: ChatMessage) =>
    toolList.filter(
      ({ typeID }) =>
        !side.withoutTools?.includes(typeID) &&
        !without[message.MessageBody.format]?.includes(typeID) &&
        (typeID !== 2 || (side.isOwn(message) && Number(message.MemberID || state.MemberID) === state.MemberID))
    )

  function longpressFun(message: ChatMessage): void {
    if (!isMultiple.value && keyOf(message)) toolKey.value = keyOf(message)
  }

  async function toolFun({ typeID }: MessageTool, message: ChatMessage): Promise<void> {
    const key = keyOf(message)
    toolKey.value = 0
    if (typeID === 1) await copyText(String(message.MessageContent))
    else if (typeID === 2) await recall(key)
    else if (typeID === 3 && (await ask('确定删除该条消息？'))) await side.removeMessages?.([key])
    else if (typeID === 4) isMultiple.value = true
    else if (typeID === 5) {
      quote(message)
      focus()
    } else if (typeID === 6) await showWords(message)
  }

  async function recall(key: number): Promise<void> {
    if (!(await ask('确定撤回该条消息？'))) return
    const recalled = await sendRecord('正在撤回...', key, side.revoke)
    if (recalled) settle(recalled)
  }

  async function showWords(message: ChatMessage): Promise<void> {
    const AudioContent = message.AudioContent || (await side.recognize(keyOf(message)))
    if (AudioContent) conversation.change(keyOf(message), { AudioContent, isChangeText: true })
    else Toast('未识别到语音内容')
  }

  function quote(message: ChatMessage): void {
    QuoteMessageID.value = keyOf(message)
    quoteText.value = quotePreview(message)
  }
  function cancelQuote(): void {
    quoteText.value = ''
    QuoteMessageID.value = ''
  }
  function cancelMultipleFun(): void {
    isMultiple.value = false
    chosen.value = []
  }
  useOverlay(() => isMultiple.value, cancelMultipleFun)
  function selectUserFun(message: ChatMessage): void {
    const key = keyOf(message)
    if (message.MessageBody.format === 'card') return
    chosen.value = chosen.value.includes(key) ? chosen.value.filter(each => each !== key) : [...chosen.value, key]
  }

  async function savePhotoFun(): Promise<void> {
    if (state.DeviceType === 'h5') return Toast('请在小程序端使用此功能')
    if (!selectIDList.value.length) return Toast('请选择需要保存的消息')
    const wanted = conversation.messages.filter(
      message => selectIDList.value.includes(keyOf(message)) && isMedia(message)
    )
    cancelMultipleFun()
    if (!wanted.length) return
    await saveToAlbum(
      wanted.map(({ MessageContent }) => attachment(String(MessageContent))),
      { busy: '保存中...', done: '已保存至系统相册', failed: '保存失败' }
    )
  }

  return {
    toolKey,
    toolsOf,
    longpressFun,
    toolFun,
    quoteText,
    QuoteMessageID,
    quote,
    cancelQuote,
    isMultiple,
    selectIDList,
    selectUserFun,
    cancelMultipleFun,
    savePhotoFun,
    selectedCount: computed(() => selectIDList.value.length),
    /** Ends quoting and selecting. Called after each sent message. */
    initToolData(): void {
      cancelQuote()
      cancelMultipleFun()
    }
  }
}
