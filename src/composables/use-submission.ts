import { readonly, ref, watch, type WatchSource } from 'vue'
import type { Reply } from '../api/action'
import { dialogs, showLoading, showToast } from '../platform/dialogs'
import { TransportError } from '../platform/network'
import { thisPage, usePresence } from '../platform/page-life'
import { refreshTop } from '../platform/pages'
import { RefusedError } from '../request'
import { Alert } from '../utils/dialog-helpers'

/** These change something, though they are named like questions. */
const writes = /(submit|cancel|feedback|share|comment|follow|favorite|like|block|update|sync|clear)\.query$/
/** When the reply to one of these is lost, nothing of the person's has changed. */
const isHarmless = (action: string) =>
  /^\w+\.upload|\.(get|query)$|paymodes\.change$/.test(action) && !writes.test(action)

/** What can be said to have been done, by the mask's text. */
const deeds = /提交|保存|取消|删除|设置|兑换|领取|申请|发表|上传/

const tellLost = (): Promise<unknown> =>
  Alert('网络中断，没有收到结果。可能已经提交成功，请先确认，再决定是否重新提交。')

/**
 * The way to submit anything: one at a time, under a mask until its own reply, and never again once it succeeded.
 * What may be submitted anew after a change, such as a form that stays open, is given as `subject`; what may be submitted
 * again just as it is, such as a goods put into the cart, `repeats`. Who has left meanwhile hears where he is now what
 * has become of it, unless the caller `tellsAway` himself. `lost` tells him that no reply came, and leads him to where he
 * can see whether it has been done.
 *
 *     const { submit } = useSubmission()
 *     if (await submit('提交中', () => addOrder(order))) redirect(…)
 */
export function useSubmission(
  subject: WatchSource | WatchSource[] = [],
  { repeats = false, tellsAway = false, lost = tellLost } = {}
) {
  const isSubmitting = ref(false)
  const isDone = ref(false)
  let changes = 0
  const page = thisPage()
  const isHere = usePresence()
  watch(
    subject,
    () => {
      changes++
      isDone.value = false
    },
    { deep: true, flush: 'sync' }
  )

  /**
   * Completes with the reply when the service said "Success", otherwise with nothing: the person has been told why.
   * `refused` tells him of a refusal that the reply rules leave to the screen; who has left it gets a toast. `send` may
   * take several steps; when it gives nothing, it has come to nothing or said itself what came of it.
   */
  async function submit<Data>(
    text: string,
    send: () => Promise<Reply<Data> | undefined>,
    refused: (reply: Reply) => unknown = ({ ErrMsg }) => showToast(ErrMsg)
  ): Promise<Reply<Data> | undefined> {
    if (isSubmitting.value || isDone.value) return undefined
    isSubmitting.value = true
    const mask = showLoading(text, page)
    const submitted = changes
    const tellRefusal = (reply: Reply) => (isHere() ? refused(reply) : showToast(reply.ErrMsg))
    try {
      const reply = await send()
      if (reply?.Status === 'Success') {
        isDone.value = !repeats && changes === submitted
        if (!isHere()) {
          if (!tellsAway && deeds.test(text)) showToast(`${deeds.exec(text)![0]}成功`)
          refreshTop()
        }
        return reply
      }
      if (reply) tellRefusal(reply)
    } catch (error) {
      if (error instanceof RefusedError) {
        if (!error.isTold) tellRefusal(error.data)
      } else if (!(error instanceof TransportError)) throw error
      else if (error.mayHaveArrived && !isHarmless(error.action)) {
        dialogs.toast = null
        void lost()
      }
    } finally {
      isSubmitting.value = false
      mask.hide()
    }
    return undefined
  }

  return { submit, isSubmitting: readonly(isSubmitting), isDone: readonly(isDone) }
}
