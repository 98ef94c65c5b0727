import { readonly, ref } from 'vue'
import type { Reply } from '../api/action'
import { showLoading, showToast } from '../platform/dialogs'
import { takeFailure } from '../platform/failures'
import { TransportError } from '../platform/network'
import { thisPage, usePresence } from '../platform/page-life'
import { refreshTop } from '../platform/pages'
import { quietly, RefusedError } from '../request'
import { askUntilKnown, type Known } from '../utils/ask-until-known'
import { Alert } from '../utils/dialog-helpers'
import { copyOf, textOf } from '../utils/forms'
import { workOwner } from '../utils/member/session'

/** What can be said to have been done, by the mask's text. */
const deeds = /生成订单|提交|保存|取消|删除|设置|兑换|领取|申请|发表|上传|发送|撤回|结束|更换|退出/
const deedOf = (text: string) => deeds.exec(text)?.[0] ?? '操作'

/** How the service can be asked what has become of a try. */
export interface Question<Form, Data> {
  /** remembers what is there before anything is sent; when that cannot be had, it is sent all the same */
  look?: () => Promise<unknown>
  /** what the service has of the `sent` form: its record, or `true`, or `false` when it has not */
  find: (sent: Form) => Promise<Known<Data>>
}

interface Ways<Form, Data> {
  /** tells him of a refusal that the reply rules leave to the screen; who has left it gets a toast */
  refused?: (reply: Reply) => unknown
  /** Puts what the form says by now in the place of what has arrived of an earlier try. Gives nothing when that came to nothing. */
  renew?: (arrived: Data, form: Form) => Promise<Reply<unknown> | undefined>
  /** An earlier try has arrived, and the form has changed since: tells him so, and leads him to what stands there. */
  arrived?: (arrived: Data) => unknown
}

/** What has been sent while nobody knows what has become of it. */
interface Try {
  written: string
  find?: () => Promise<Known<unknown>>
  /** Others that said something else were lost as well, and nobody can tell which of them has arrived. */
  isMixed: boolean
}

/** What the service has already counts as done. */
export const success = <Data>(Data: Data): Reply<Data> => ({
  Status: 'Success',
  ErrCode: 0,
  ErrMsg: '',
  Reason: '',
  Data
})

/**
 * The way to have anything done: one try at a time, under a mask until its own reply, and the same form never again once
 * it succeeded, unless it `repeats`, such as a goods put into the cart. Who has left meanwhile hears where he is now what
 * has become of it, unless the caller `tellsAway` himself.
 *
 * A lost reply is neither yes nor no: the question reads what has become of it, and what has been done counts as a
 * success. Until that is known, the next tap asks about that very try first, whatever the form says by now: "done" is
 * said only of what was sent. For what cannot be read, `lost` tells the person that no reply came, and leads him to
 * where he can see for himself; then it is up to him.
 *
 *     const { submit } = useSubmission()
 *     const waiting = addedTo(readWaiting, ({ WithdrawID }) => WithdrawID)
 *     if (await submit('提交中', { WithdrawAmount }, addWithdrawal, waiting)) page.back()
 */
export function useSubmission({
  repeats = false,
  tellsAway = false,
  lost = (): unknown => Alert('网络中断，没有收到结果。可能已经提交成功，请先确认，再决定是否重新提交。')
} = {}) {
  const isSubmitting = ref(false)
  const isDone = ref(false)
  /** What was done last. */
  let done = ''
  /** Its reply, when he had gone on before it came. */
  let missed: Reply | undefined
  /** What is still open: of a form its last try, of things that are done one by one each by itself. */
  const tries = new Map<string, Try>()
  const page = thisPage()
  const isHere = usePresence()

  /**
   * Completes with the reply when the service said "Success", otherwise with nothing: the person has been told why.
   * `form` is all that is sent. `send` gets it as it was at the tap, and may take several steps; when it gives nothing,
   * it has come to nothing or said itself what came of it.
   */
  async function submit<Form, Data, Found extends Data>(
    text: string,
    form: Form,
    send: (form: Form) => Promise<Reply<Data> | undefined>,
    question?: Question<Form, Found>,
    { refused = ({ ErrMsg }) => showToast(ErrMsg), renew, arrived }: Ways<Form, Found> = {}
  ): Promise<Reply<Data> | undefined> {
    const wanted = copyOf(form)
    const written = text + textOf(wanted)
    const owner = workOwner()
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
    const tellRefusal = (reply: Reply) => (isHere() ? refused(reply) : showToast(reply.ErrMsg))
    const subject = repeats ? written : text

    /**
     * Asks what has become of the open try. Gives `false` when the service has nothing of it; otherwise the person has
     * been told, or the reply says that what he wants is done.
     */
    async function settle(last: Try, isTold = false): Promise<Reply<Data> | undefined | false> {
      let known: Known<Found> | undefined
      if (last.find) {
        mask.text = '正在确认结果...'
        known = (await askUntilKnown(last.find, () => {
          last.find = undefined
        })) as Known<Found> | undefined
        mask.text = text
      }
      if (known === false) return false
      if (known === undefined) {
        // Where the service cannot be asked, who has been told decides himself.
        if (!last.find) {
          tries.delete(subject)
          if (isTold) return false
        }
        void lost()
        return undefined
      }
      const isSame = !last.isMixed && last.written === written
      if (renew && !isSame) {
        // Until the new content is there, the next tap goes the same way: it adds nothing beside the old.
        last.isMixed = true
        const reply = await renew(known as Found, wanted)
        if (reply?.Status === 'Success') tries.delete(subject)
        return reply && { ...reply, Data: known as Found }
      }
      tries.delete(subject)
      if (isSame) return success(known as Found)
      if (isHere() && arrived) void arrived(known as Found)
      else void Alert(`之前的内容已经${deedOf(text)}成功，可能与现在填写的不同。请先确认，再决定是否重新提交。`)
      return undefined
    }

    async function sendOnce(): Promise<Reply<Data> | undefined> {
      const earlier = tries.get(subject)
      const settled = earlier ? await settle(earlier, true) : false
      if (settled !== false) return settled
      if (!earlier && question?.look) await quietly(question.look).catch(takeFailure)
      // What one member wanted is not done for the next.
      if (workOwner() !== owner) return undefined
      try {
        const reply = await send(wanted)
        tries.delete(subject)
        return reply
      } catch (error) {
        if (error instanceof RefusedError) tries.delete(subject)
        if (!(error instanceof TransportError) || !error.mayHaveArrived || error.isHarmless) throw error
        takeFailure()
      }
      const isMixed = Boolean(earlier && (earlier.isMixed || earlier.written !== written))
      const last: Try = { written, find: question && (() => question.find(wanted)), isMixed }
      tries.set(subject, last)
      const found = await settle(last)
      if (found !== false) return found
      showToast(`网络中断，${deedOf(text)}没有成功，请重试`)
      return undefined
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
      mask.hide()
    }
    return undefined
  }

  return {
    submit,
    isSubmitting: readonly(isSubmitting),
    isDone: readonly(isDone),
    /** Nobody knows yet what has become of a try. */
    isUnsure: () => tries.size > 0
  }
}
