import { ref } from 'vue'
import { hideKeyboard, keyboardHeight as contentBottom } from '../../platform/keyboard'
import { useOverlay } from '../../platform/overlays'
import { Toast } from '../../utils/dialog-helpers'
import type { ChatSide } from './chat-side'

/** The input area of a chat: keyboard, press-to-talk, or a panel. */
export function useInputBar(side: ChatSide) {
  /** 1 keyboard, 2 press-to-talk */
  const curSpeackType = ref<1 | 2>(1)
  /** 0 no panel, 1 functions, 2 emojis */
  const curBtmStatus = ref<0 | 1 | 2>(0)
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
    const isClosing = panel === 1 && curBtmStatus.value === 1
    curBtmStatus.value = isClosing ? 0 : panel
    isFocus.value = isClosing && side.typesAfterPanel === true
  }
  function close(): void {
    curBtmStatus.value = 0
    hideKeyboard()
  }
  useOverlay(() => curBtmStatus.value > 0, close)

  return { curSpeackType, curBtmStatus, contentBottom, isFocus, changeMenuConFun, changeShowInfo, close }
}
