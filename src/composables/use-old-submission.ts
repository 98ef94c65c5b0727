import { readonly, ref, watch, type WatchSource } from 'vue'
import type { Reply } from '../api/action'
import { showLoading, showToast } from '../platform/dialogs'
import { takeFailure } from '../platform/failures'
import { TransportError } from '../platform/network'
import { thisPage, usePresence } from '../platform/page-life'
import { refreshTop } from '../platform/pages'
import { RefusedError } from '../request'
import { Alert } from '../utils/dialog-helpers'
import { askUntilKnown, type Known } from '../utils/ask-until-known'

/** What can be said to have been done, by the mask's text. */
const deeds = /生成订单|提交|保存|取消|删除|设置|兑换|领取|申请|发表|上传|发送|撤回|结束|更换/
const deedOf = (text: string) => deeds.exec(text)?.[0] ?? '操作'

const tellLost = (): Promise<unknown> =>
  Alert('网络中断，没有收到结果。可能已经提交成功，请先确认，再决定是否重新提交。')

interface Ways<Data> {
  /** tells him of a refusal that the reply rules leave to the screen; who has left it gets a toast */
  refused?: (reply: Reply) => unknown
  /**
   * Reads whether the service has what was sent, when no reply came: what it has, or `true`, or `false` when it has not.
   * Give it wherever the service can be asked.
   */
  has?: () => Promise<Known<Data>>
}

/**
 * The way to submit anything: one at a time, under a mask until its own reply, and never again once it succeeded.
 * What may be submitted anew after a change, such as a form that stays open, is given as `subject`; what may be submitted
 * again just as it is, such as a goods put into the cart, `repeats`. Who has left meanwhile hears where he is now what
 * has become of it, unless the caller `tellsAway` himself.
 *
 * A lost reply is neither yes nor no: `has` reads what has become of it, and what has been done counts as a success. For
 * what cannot be read, `lost` tells the person that no reply came, and leads him to where he can see for himself.
 *
 *     const { submit } = useOldSubmission()
 *     if (await submit('提交中', () => addOrder(order))) redirect(…)
 */
export function useOldSubmission(
  subject: WatchSource | WatchSource[] = [],
  { repeats = false, tellsAway = false, lost = tellLost } = {}
) {
  const isSubmitting = ref(false)
  const isDone = ref(false)
  /** What came of the last one could not be read. */
  let isUnsure = false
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
   * `send` may take several steps; when it gives nothing, it has come to nothing or said itself what came of it.
   */
  async function submit<Data>(
    text: string,
    send: () => Promise<Reply<Data> | undefined>,
    { refused = ({ ErrMsg }) => showToast(ErrMsg), has }: Ways<Data> = {}
  ): Promise<Reply<Data> | undefined> {
    if (isSubmitting.value || isDone.value) return undefined
    isSubmitting.value = true
    const mask = showLoading(text, page)
    const submitted = changes
    const tellRefusal = (reply: Reply) => (isHere() ? refused(reply) : showToast(reply.ErrMsg))

    /** What has become of it, once the service can be asked. */
    async function find(): Promise<Reply<Data> | undefined> {
      if (!has) return undefined
      mask.text = '正在确认结果...'
      const known = await askUntilKnown(has)
      mask.text = text
      isUnsure = known === undefined
      return known ? { Status: 'Success', ErrCode: 0, ErrMsg: '', Reason: '', Data: known as Data } : undefined
    }

    async function sendOnce(): Promise<Reply<Data> | undefined> {
      const sent = isUnsure ? await find() : undefined
      if (sent) return sent
      try {
        if (!isUnsure || !has) return await send()
      } catch (error) {
        if (!(error instanceof TransportError) || !error.mayHaveArrived || error.isHarmless) throw error
        takeFailure()
        isUnsure = true
        const found = await find()
        if (found) return found
      }
      if (isUnsure) void lost()
      else showToast(`网络中断，${deedOf(text)}没有成功，请重试`)
      return undefined
    }

    try {
      const reply = await sendOnce()
      if (reply?.Status === 'Success') {
        isDone.value = !repeats && changes === submitted
        if (!isHere()) {
          if (!tellsAway && deeds.test(text)) showToast(`${deedOf(text)}成功`)
          refreshTop()
        }
        return reply
      }
      if (reply) tellRefusal(reply)
    } catch (error) {
      if (error instanceof RefusedError) {
        if (!error.isTold) tellRefusal(error.data)
      } else if (!(error instanceof TransportError)) throw error
    } finally {
      isSubmitting.value = false
      mask.hide()
    }
    return undefined
  }

  return { submit, isSubmitting: readonly(isSubmitting), isDone: readonly(isDone) }
}
