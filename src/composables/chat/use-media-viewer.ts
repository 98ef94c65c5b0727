import { ref } from 'vue'
import type { ChatMessage } from '../../api/chat/message'
import type { Conversation } from './conversation'
import { isMedia } from './records'

/** Shows the pictures and videos of a conversation on the full screen. */
export function useMediaViewer(conversation: Conversation) {
  const viewer = ref<{ urls: string[]; posterList: string[]; current: number }>()
  function previewModeFun(message: ChatMessage): void {
    const all = conversation.messages.filter(isMedia)
    const shown = all.includes(message) ? all : [message]
    viewer.value = {
      urls: shown.map(each => String(each.MessageContent)),
      posterList: shown.map(({ ThumbImagePath, MessageBody }) => ThumbImagePath || MessageBody.ThumbImagePath || ''),
      current: shown.indexOf(message)
    }
  }
  return { viewer, previewModeFun }
}
