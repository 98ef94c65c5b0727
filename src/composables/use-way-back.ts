import { ref } from 'vue'
import { back, openPages } from '../platform/pages'
import { Toast } from '../utils/dialog-helpers'
import { findValueFun } from '../utils/chat/page-search'

const group = 'page-exchange/chat/chat'
const consultation = 'page-exchange/consult/consult'
/** Position to which the user has dragged the button. It applies to all screens. */
const movedTo = ref<number | null>(null)

/** The button that leads back to a group chat or consultation that is open below this screen. */
export function useWayBack() {
  const chat = findValueFun(openPages(), [group, consultation], 'bock')

  function backToChat(): void {
    const place = findValueFun(openPages(), [chat!.route], 'index') ?? 0
    const count = openPages().length - place - 1
    if (count > 0) back(count)
    else Toast('页面路由获取失败')
  }
  return {
    openChat: chat && {
      isConsultation: chat.route === consultation,
      name: chat.route === consultation ? '返回咨询' : '返回群聊'
    },
    backToChat,
    movedTo
  }
}
