import type { ChatMessage, MessageBody, MessageSendReply } from '../../api/talk/message'

/** The records that one's own send brings about: what is shown here and handed to the other side. */

/** The message itself: what the service stored, over what the screen knows of its sender. It carries this phone's time. */
export function outgoingRecord(template: Partial<ChatMessage>, reply: MessageSendReply, AddTime: string): ChatMessage {
  return {
    ...template,
    ...reply,
    QuoteMessageDetail: reply.QuoteMessageDetail ?? null,
    AddTime,
    ...(reply.MessageBody && { MessageContent: reply.MessageBody.body ?? '' })
  }
}

/** The notice that the service has stored before the message, such as the beginning of a consultation. */
export function systemRecord(record: ChatMessage, reply: MessageSendReply): ChatMessage | undefined {
  if (reply.HasSystemMessage !== 1) return undefined
  const text = reply.SystemMessageBody?.body ?? ''
  const MessageBody: MessageBody = {
    ...record.MessageBody,
    type: reply.SystemMessageBody?.type ?? 'system',
    body: text
  }
  return {
    ...record,
    MessageBody,
    MessageContent: text,
    ConsultMessageID: reply.SystemConsultMessageID,
    MessageActionID: reply.SystemMessageActionID,
    MessageTypeID: 1,
    QuoteMessageDetail: null
  }
}

/** Pictures and films, which open over the whole screen and can be saved. */
export const isMedia = ({ MessageBody }: ChatMessage) =>
  MessageBody?.type === 'user' && (MessageBody.format === 'picture' || MessageBody.format === 'video')
