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

/** What can be said to have been done, by the mask's text. */
const deeds = /生成订单|提交|保存|取消|删除|设置|兑换|领取|申请|发表|上传|发送|撤回|结束|更换|退出/
const deedOf = (text: string) => deeds.exec(text)?.[0] ?? '操作'

interface Ways<Form, Data> {
  /**
   * Only for what spends money or cannot be undone: after a lost reply, asks the service what it has of the `sent` form.
   * Gives its record, or `true`, or `false` when it has nothing. Until it has been found, the next tap asks first.
   */
  find?: (sent: Form) => Promise<Known<Data>>
  /** tells him of a refusal that the reply rules leave to the screen; who has left it gets a toast */
  refused?: (reply: Reply) => unknown
}

/**
 * The way to have anything done: one tap, one request, under a mask until its own reply. The same form never goes out
 * again once it succeeded, unless it `repeats`, such as a goods put into the cart. Who has left meanwhile hears where he
 * is now what has become of it, unless the caller `tellsAway` himself.
 *
 * A lost reply is neither yes nor no. What is `repeatable` has been sent again by itself; for what spends money there is
 * `find`. Otherwise `lost` tells the person so, what he sees is read anew, and the form stays as it is: he decides.
 *
 *     const { submit } = useSubmission()
 *     if (await submit('保存中', { GroupName }, renameGroup)) page.back()
 */
export function useSubmission({
  repeats = false,
  tellsAway = false,
  lost = (deed: string): unknown =>
    Alert(`网络中断，没有收到结果。可能已经${deed}成功，请先确认，再决定是否重新${deed}。`)
} = {}) {
  const isSubmitting = ref(false)
  const isDone = ref(false)
  /** What was done last. */
  let done = ''
  /** Its reply, when he had gone on before it came. */
  let missed: Reply | undefined
  /** A try of which nobody knows yet what has become, and how the service can be asked. */
  let open: { written: string; find: () => Promise<Known<unknown>> } | undefined
  const page = thisPage()
  const isHere = usePresence()

  /**
   * Completes with the reply when the service said "Success", otherwise with nothing: the person has been told why.
   * `form` is all that is sent. `send` gets it as it was at the tap, and may take several steps; when it gives nothing,
   * it has come to nothing or said itself what came of it.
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
      // Who has come back meanwhile is led on from here.
      const reply = missed as Reply<Data> | undefined
      missed = undefined
      return reply
    }
    isSubmitting.value = true
    isDone.value = false
    const mask = showLoading(text, page)
    // Who leaves now loses nothing of a text. Pictures that still go out he gives up.
    const { holds } = page
    if (!hasFiles(wanted)) page.holds = undefined
    const tellRefusal = (reply: Reply) => (isHere() ? refused(reply) : showToast(reply.ErrMsg))

    /** Asks for the open try. Gives `false` when the service has nothing of it, and nothing when the person has been told. */
    async function settle({ written: sent, find }: NonNullable<typeof open>): Promise<Reply<Data> | undefined | false> {
      mask.text = '正在确认结果...'
      // Where the service cannot be asked, who has been told decides himself.
      const known = await askUntilKnown(find, () => {
        open = undefined
      })
      mask.text = text
      if (known === false) return false
      if (known === undefined) return void lost(deedOf(text))
      open = undefined
      if (sent === written) return { Status: 'Success', ErrCode: 0, ErrMsg: '', Reason: '', Data: known as Data }
      mask.hide()
      await Alert(`之前的内容已经${deedOf(text)}成功，可能与现在填写的不同。请先确认，再决定是否重新提交。`)
      return undefined
    }

    async function sendOnce(): Promise<Reply<Data> | undefined> {
      if (open) {
        const earlier = await settle(open)
        // What one member wanted is not done for the next.
        if (earlier !== false || state.MemberID !== owner) return earlier || undefined
      }
      try {
        const reply = await send(wanted)
        open = undefined
        return reply
      } catch (error) {
        if (!(error instanceof TransportError || error instanceof RefusedError) || !error.mayHaveArrived) throw error
        void quietly(async () => refreshTop())
        // The next tap may send it again, and he has been told that there is no line.
        if (error instanceof TransportError && error.isHarmless) throw error
        // What has become of it he hears below.
        dialogs.toast = null
      }
      // What has become of it is not for who comes next.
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
        if (!error.isTold) tellRefusal(error.data)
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
    /** The question about a try of which nobody knows yet what has become. */
    openQuestion: () => open?.find
  }
}
