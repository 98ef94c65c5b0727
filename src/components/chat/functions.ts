import type { ChatFunction } from './InputBar.vue'

/** Buttons of the panel that "+" opens, in consultations and groups. */
export const chatFunctions: ChatFunction[] = [
  { name: '拍摄', icon: 'chat_photo.png', typeID: 1 },
  { name: '照片', icon: 'chat_choose_photo.png', typeID: 2 },
  { name: '选择农资', icon: 'chat_choose_goods.png', typeID: 3 },
  { name: '聊天记录', icon: 'chat_record.png', typeID: 4 }
]
