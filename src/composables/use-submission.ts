import { readonly, ref } from 'vue'
import type { Reply } from '../api/action'
import { dialogs, showLoading, showToast } from '../platform/dialogs'
import { TransportError } from '../platform/network'
import { thisPage, usePresence } from '../platform/page-life'
import { refreshTop } from '../platform/pages'
import { quietly, RefusedError } from '../request'
import { state } from '../store'
import { askUntilKnown, type Known } from '../utils/ask-until-known'
import { Alert } from '../utils/dialog-helpers'
import { copyOf, hasFiles, textOf } from '../utils/forms'

/** The verbs that a mask's text may contain. The messages below repeat the one that was used. */
const deeds = /生成订单|提交|保存|取消|删除|设置|兑换|领取|申请|发表|上传|发送|撤回|结束|更换|退出/
const deedOf = (text: string) => deeds.exec(text)?.[0] ?? '操作'

interface Ways<Form, Data> {
  /**
   * For submissions that spend money or cannot be undone. Called when the reply was lost: asks the service whether the
   * `sent` form has arrived, and returns its record, `true` or `false`. While the answer is unknown, the next submission
   * asks this question first.
   */
  find?: (sent: Form) => Promise<Known<Data>>
  /** Shows a refusal that `request.ts` leaves to the screen. If the screen is no longer on top, a toast is shown instead. */
  refused?: (reply: Reply) => unknown
}

/**
 * Sends a form: one tap sends one request, and a mask covers the screen until the reply.
 *
 * - A form that has succeeded is not sent again, unless `repeats` is set (adding to the cart).
 * - If the user has left the screen when the reply comes, a toast tells him the result, unless `tellsAway` is set because
 *   the caller does that.
 * - If the reply is lost, the form may or may not have arrived. Actions declared `repeatable` can simply be sent again.
 *   With `find` the service is asked. Otherwise `lost` tells the user that the result is unknown, the screen reloads its
 *   data, and the form stays as it is.
 *
 *     const { submit } = useSubmission()
 *     if (await submit('保存中', { GroupName }, renameGroup)) page.back()
 */
export function useSubmission({
  repeats = false,
  tellsAway = false,
  lost = (deed: string): unknown =>
    Alert(`网络中断，没有收到结果。可能已经${deed}成功，请先查看，再决定是否重新${deed}。`)
} = {}) {
  const isSubmitting = ref(false)
  const isDone = ref(false)
  /** The last form that succeeded, as text. */
  let done = ''
  /** Its reply, if it came while another screen was on top. */
  let missed: Reply | undefined
  /** A submission whose result is unknown, and the question that settles it. */
  let open: { written: string; find: () => Promise<Known<unknown>> } | undefined
  const page = thisPage()
  const isHere = usePresence()

  /**
   * Returns the reply if the service answered "Success", otherwise `undefined`; the user has then been told why.
   * `send` receives a copy of `form` taken at the tap, and may send several requests. If it returns nothing, nothing more
   * is shown.
   */
  async function submit<Form, Data>(
    text: string,
    form: Form,
    send: (form: Form) => Promise<Reply<Data> | undefined>,
    { find, refused = ({ ErrMsg }) => showToast(ErrMsg) }: Ways<Form, Data> = {}
  ): Promise<Reply<Data> | undefined> {
    const wanted = copyOf(form)
    const written = text + textOf(wanted)
    const owner = state.MemberID
    if (isSubmitting.value) return undefined
    if (!repeats && done === written) {
      // The user has returned and taps again: return the reply that he missed, so that the caller goes on.
      const reply = missed as Reply<Data> | undefined
      missed = undefined
      return reply
    }
    isSubmitting.value = true
    isDone.value = false
    const mask = showLoading(text, page)
    // The text is on its way, so leaving needs no question about unsaved input. Leaving during an upload does cancel it.
    const { holds } = page
    if (!hasFiles(wanted)) page.holds = undefined
    const tellRefusal = (reply: Reply) => (isHere() ? refused(reply) : showToast(reply.ErrMsg))

    /** Asks whether an `open` submission has arrived. Returns `false` if not, and `undefined` if the user has been told. */
    async function settle({ written: sent, find }: NonNullable<typeof open>): Promise<Reply<Data> | undefined | false> {
      mask.text = '正在确认结果...'
      // If the service refuses the question, the user decides: the next tap sends without asking again.
      const known = await askUntilKnown(find, () => {
        open = undefined
      })
      mask.text = text
      if (known === false) return false
      if (known === undefined) return void lost(deedOf(text))
      open = undefined
      if (sent === written) return { Status: 'Success', ErrCode: 0, ErrMsg: '', Reason: '', Data: known as Data }
      mask.hide()
      await Alert(`之前的内容已经${deedOf(text)}成功，可能与现在填写的不同。请先查看，再决定是否重新提交。`)
      return undefined
    }

    async function sendOnce(): Promise<Reply<Data> | undefined> {
      if (open) {
        const earlier = await settle(open)
        // Another member has signed in: do not send this in his name.
        if (earlier !== false || state.MemberID !== owner) return earlier || undefined
      }
      try {
        const reply = await send(wanted)
        open = undefined
        return reply
      } catch (error) {
        if (!(error instanceof TransportError || error instanceof RefusedError) || !error.mayHaveArrived) throw error
        void quietly(async () => refreshTop())
        // A repeatable action: the toast about the network is enough, and the next tap sends it again.
        if (error instanceof TransportError && error.isHarmless) throw error
        // The dialogs below replace the toast about the network.
        dialogs.toast = null
      }
      // Another member has signed in: tell him nothing.
      if (state.MemberID !== owner) return undefined
      if (!find) return void lost(deedOf(text))
      open = { written, find: () => find(wanted) }
      const found = await settle(open)
      if (found === false) showToast(`网络中断，${deedOf(text)}没有成功，请重试`)
      return found || undefined
    }

    try {
      const reply = await sendOnce()
      if (reply?.Status === 'Success') {
        done = written
        isDone.value = !repeats
        missed = undefined
        if (!isHere()) {
          missed = reply
          if (!tellsAway && deeds.test(text)) showToast(`${deedOf(text)}成功`)
          refreshTop()
        }
        return reply
      }
      if (reply) tellRefusal(reply)
    } catch (error) {
      if (error instanceof RefusedError) {
        if (error.needsMessage) tellRefusal(error.data)
      } else if (!(error instanceof TransportError)) throw error
    } finally {
      isSubmitting.value = false
      page.holds = holds
      mask.hide()
    }
    return undefined
  }

  return {
    submit,
    isSubmitting: readonly(isSubmitting),
    isDone: readonly(isDone),
    /** The question that settles a submission with an unknown result, if there is one. */
    openQuestion: () => open?.find
  }
}
