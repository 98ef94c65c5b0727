import { ref } from 'vue'
import { recognizeVoice } from '../../api/member/upload'
import { askMicrophone, getPermission, openPermissionSettings } from '../../platform/permissions'
import { useOverlay } from '../../platform/overlays'
import { onHide, onUnload } from '../../platform/page-life'
import { silenceOthers } from '../../platform/players'
import { startRecording, type Recorder, type Recording } from '../../platform/recording'
import { vibrate } from '../../platform/system'
import { state } from '../../store'
import { Toast, ask } from '../../utils/dialog-helpers'
import { $pubUploadFile } from '../../utils/upload'
import type { usePurposeNotice } from '../member/use-purpose-notice'
import type { ChatSide } from './chat-side'

interface Talk {
  side: ChatSide
  isRefused: () => boolean
  explain: ReturnType<typeof usePurposeNotice>['explain']
  sendFun: (text: string) => boolean
  toSendAudioFun: (recording: Recording, words: string) => void
}

const purpose = '为了发送语音消息，需要访问您的麦克风权限。您如果拒绝开启，将无法使用该功能。'
/** ms from the touch to the start of the recording */
const holdTime = 200

/**
 * Press to talk: holding the button records, and releasing it sends the recording. Sliding to the left target cancels it;
 * sliding to the right one turns it into text, which the user can edit first.
 */
export function useTalk({ side, isRefused, explain, sendFun, toSendAudioFun }: Talk) {
  const isTouching = ref(false)
  /** the overlay is shown */
  const isSpeacking = ref(false)
  const isCancel = ref(false)
  const changeText = ref(false)
  /** the overlay shows the recognized text */
  const showChangeTextView = ref(false)
  const editAudioText = ref('')
  /** The recognized text, without the user's changes. */
  let words = ''
  let recorder: Promise<Recorder> | undefined
  let recording: Recording | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Counts the recordings: late results of an earlier one are dropped. */
  let run = 0

  async function sendVoiceStart(): Promise<void> {
    if (isRefused()) return
    explain(purpose, 'recordingPermission')
    isTouching.value = true
    if ((await getPermission('microphone')) !== 'authorized') {
      isTouching.value = false
      return judgmentRecord()
    }
    clearTimeout(timer)
    timer = setTimeout(begin, holdTime)
  }

  function begin(): void {
    if (!isTouching.value) return
    initAudioVal()
    isTouching.value = true
    silenceOthers()
    const current = ++run
    const starting = startRecording()
    recorder = starting
    vibrate(30)
    starting.then(
      started => {
        if (current === run && isTouching.value) isSpeacking.value = true
        else void started.stop()
      },
      () => {
        if (current === run) initAudioVal()
      }
    )
  }

  /** `over`: the target under the finger. */
  function sendVoiceMove(over: 'cancel' | 'text' | null): void {
    if (!isSpeacking.value || changeText.value) return
    isCancel.value = over === 'cancel'
    if (over !== 'text') return
    // The recording ends although the finger is still down.
    changeText.value = true
    void finish()
  }

  function sendVoiceEnd(isLost = false): void {
    if (!isTouching.value) return
    clearTimeout(timer)
    isTouching.value = false
    if (changeText.value) return
    if (isLost) isCancel.value = true
    if (recorder) timer = setTimeout(finish, side.releaseDelay)
  }

  async function finish(): Promise<void> {
    const current = run
    const ending = recorder
    recorder = undefined
    const finished = await ending?.then(started => started.stop()).catch(() => undefined)
    if (current !== run) return
    if (!finished || finished.duration < 1 || isCancel.value) return initAudioVal()
    recording = finished
    if (!changeText.value) {
      isSpeacking.value = false
      return sendOriginAudioFun()
    }
    showChangeTextView.value = true
    const reply = await $pubUploadFile(
      { action: recognizeVoice, name: 'audio', file: finished },
      { MemberID: state.MemberID, ServiceName: 'service', ItemName: side.voicesOf }
    )
    // Without a reply, `$pubUploadFile` has already shown the error.
    if (current !== run || !reply) return
    if (!reply.AudioContent) return Toast('未识别到语音内容')
    words = reply.AudioContent
    // The user may have started typing.
    editAudioText.value ||= words
  }

  function sendOriginAudioFun(): void {
    if (recording) toSendAudioFun(recording, words)
    initAudioVal()
  }
  function sendChangeTextFun(): void {
    if (sendFun(editAudioText.value)) initAudioVal()
  }

  function initAudioVal(): void {
    run++
    clearTimeout(timer)
    void recorder?.then(started => started.stop()).catch(() => {})
    recorder = recording = undefined
    isTouching.value = isSpeacking.value = isCancel.value = changeText.value = showChangeTextView.value = false
    editAudioText.value = words = ''
  }
  // Leaving the screen cancels the recording. A recognized text stays.
  onHide(() => sendVoiceEnd(true))
  onUnload(initAudioVal)
  useOverlay(() => showChangeTextView.value, initAudioVal)

  async function judgmentRecord(): Promise<void> {
    const answer = (await getPermission('microphone')) === 'denied' ? 'denied' : await askMicrophone()
    if (answer === 'denied' && (await ask('此功能需要获取您的麦克风权限，请在设置中打开权限')))
      await openPermissionSettings('microphone')
  }

  return {
    isTouching,
    isSpeacking,
    isCancel,
    changeText,
    showChangeTextView,
    editAudioText,
    sendVoiceStart,
    sendVoiceMove,
    sendVoiceEnd,
    sendOriginAudioFun,
    sendChangeTextFun,
    initAudioVal
  }
}
