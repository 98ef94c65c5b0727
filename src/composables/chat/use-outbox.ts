import { computed, watch } from 'vue'
import type { ChatMessage, MessageSendReply } from '../../api/chat/message'
import { readDataUrl } from '../../platform/data-url'
import { isVideo, type PickedFile } from '../../platform/files'
import { TransportError } from '../../platform/network'
import { onShow } from '../../platform/page-life'
import { getStorage, removeStorage, setStorage } from '../../platform/storage'
import { onNetworkReturn } from '../../platform/system'
import { quietly } from '../../request'
import { state } from '../../store'
import type { Conversation } from './conversation'
import { createOutbox, type KeptMessage, type Outbox, type OwnMessage, type SendingChat } from './outbox'
import type { ChatSide } from './chat-side'

/** One outbox for each conversation. It goes on sending when the chat is closed. */
const outboxes = new Map<string, Outbox>()
// The next member must neither see nor send these messages.
watch(
  () => state.MemberID,
  () => {
    for (const outbox of outboxes.values()) outbox.clear()
    outboxes.clear()
  },
  { flush: 'sync' }
)

onNetworkReturn(() => {
  for (const outbox of outboxes.values()) outbox.sendWaiting()
})

const entry = 'unsentTexts'
type Kept = Record<string, KeptMessage[]>

function outboxOf(name: string): Outbox {
  const existing = outboxes.get(name)
  if (existing) return existing
  const outbox = createOutbox(getStorage<Kept>(entry)?.[name] ?? [], messages => {
    const { [name]: _, ...others } = getStorage<Kept>(entry) ?? {}
    const all = messages.length ? { ...others, [name]: messages } : others
    if (Object.keys(all).length) setStorage(entry, all)
    else removeStorage(entry)
  })
  outboxes.set(name, outbox)
  return outbox
}

/** Sends messages, and lists those that the conversation does not contain yet. */
export function useOutbox(
  side: ChatSide,
  conversation: Conversation,
  chat: Pick<SendingChat, 'newest' | 'onArrived' | 'onLost' | 'onRefused'>
) {
  const outbox = outboxOf(`${state.MemberID} ${side.place}`)
  const takeOver = () =>
    outbox.setChat({
      ...chat,
      keyOf: conversation.keyOf,
      isOwn: side.isOwn,
      load: range => quietly(() => side.load(range)),
      send: own => send(side, own)
    })
  takeOver()
  // The same conversation may be open twice: the visible chat takes over.
  onShow(takeOver)
  watch(() => conversation.messages, outbox.removeArrived)

  function add(
    format: 'text' | 'picture' | 'video' | 'audio',
    body: string,
    more: Partial<ChatMessage> = {},
    file?: PickedFile
  ): void {
    outbox.add(
      {
        MemberID: state.MemberID!,
        MessageTypeID: 2,
        MessageBody: { type: 'user', format, body },
        MessageContent: body,
        MessageSender: {
          MemberID: state.MemberID,
          Nickname: state.curNickName ?? '',
          ImagePath: state.curImagePath ?? ''
        },
        ...more
      },
      file
    )
  }

  return {
    waiting: computed(() => outbox.missingIn(conversation.messages)),
    draft: outbox.draft,
    add,
    resend: outbox.send,
    untilTextsSent: outbox.untilTextsSent,
    discard: outbox.discard
  }
}

async function send(side: ChatSide, own: OwnMessage): Promise<MessageSendReply> {
  const {
    message: { MessageBody, QuoteMessageID = '', ResourceDuration = 0, AudioContent = '' },
    file,
    line
  } = own
  const watching = {
    onProgress: (part: number) => {
      own.part = part
    },
    signal: line.signal
  }
  const fields = { ResourceDuration: Number(ResourceDuration) }
  let reply: MessageSendReply | undefined
  if (!file) reply = (await quietly(() => side.sendText(String(MessageBody.body), Number(QuoteMessageID) || ''))).Data
  else if (isVideo(file))
    reply = await side.sendVideo(file, { ...fields, pic: await readDataUrl(file.cover.blob) }, watching)
  else if (MessageBody.format === 'picture') reply = (await quietly(() => side.sendPicture(file.blob))).Data
  else {
    reply = await side.sendAudio(file, { ...fields, AudioContent }, watching)
    reply &&= { ...reply, ...fields, AudioContent }
  }
  // A failed upload returns no reason.
  if (!reply) throw new TransportError('request:fail')
  return reply
}
