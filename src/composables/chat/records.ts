import type { ChatMessage, MessageBody, MessageSendReply } from '../../api/chat/message'

// Records of sent messages, as they are shown here and passed to the other side.

/** Returns the sent message: the service's reply, completed by the sender's data in `template`. */
export function outgoingRecord(template: Partial<ChatMessage>, reply: MessageSendReply, AddTime: string): ChatMessage {
  return {
    ...template,
    ...reply,
    QuoteMessageDetail: reply.QuoteMessageDetail ?? null,
    AddTime,
    ...(reply.MessageBody && { MessageContent: reply.MessageBody.body ?? '' })
  }
}

/** Returns the notice, if any, that the service has stored before the message, such as the start of a consultation. */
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

/** True for pictures and videos: they open on the full screen and can be saved. */
export const isMedia = ({ MessageBody }: ChatMessage) =>
  MessageBody?.type === 'user' && (MessageBody.format === 'picture' || MessageBody.format === 'video')
