import { computed, reactive, shallowRef, watch } from 'vue'
import type { Action, Reply } from '../../api/action'
import type { ConsultEvaluation, EvaluateItem, NextDesire } from '../../api/chat/consult'
import { onLoad, onShow } from '../../platform/page-life'
import { quietly } from '../../request'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { newestOnly } from '../newest-only'
import { useSubmission } from '../use-submission'
import type { Chat } from './use-chat'

interface EvaluationSide<Place extends object> {
  chat: Chat
  /** this member evaluates the conversation, and is asked to when it ends */
  isJudge: () => boolean
  getConfig: (
    place: Place
  ) => Promise<Reply<{ EvaluateItemList: EvaluateItem[]; IsEnableNextDesire?: number; NextDesireList: NextDesire[] }>>
  getDetail: Action<Place & { ConsultID: number }, ConsultEvaluation>
  submit: Action<Place & { ConsultID: number } & ConsultEvaluation, unknown>
  /** fields that each request contains */
  place: () => Place
  unscored: string
  /** `key`: the message that ended the conversation */
  onDone: (key: number) => unknown
  onCancel: (wasNew: boolean, key: number) => unknown
}

/** The evaluation of a conversation: scores, a wish for next time, and a text. */
export function useEvaluation<Place extends object>(side: EvaluationSide<Place>) {
  const form = reactive({
    commentMask: false,
    /** 1: a new evaluation; 2: one that was sent before */
    curCommentStatus: 1 as 1 | 2,
    EvaluateItemList: [] as EvaluateItem[],
    NextDesireList: [] as NextDesire[],
    hasWishes: false,
    NextDesireID: '' as number | '',
    EvaluateContent: ''
  })
  let config: EvaluateItem[] = []
  let isWishEnabled = false
  /** The end message of the conversation that the form is about. */
  let judged = { key: 0, ConsultID: 0 }

  function showItems(): void {
    form.EvaluateItemList = config.map(item => ({ ...item, Score: 0 }))
    form.hasWishes = isWishEnabled
  }
  const getEvaluateConfig = newestOnly(
    () => side.getConfig(side.place()),
    ({ Data }) => {
      config = Data?.EvaluateItemList ?? []
      form.NextDesireList = Data?.NextDesireList ?? []
      isWishEnabled = Data?.IsEnableNextDesire === 1
      // The user may have opened the form before this reply.
      if (form.curCommentStatus === 1 && !form.EvaluateItemList.length) showItems()
    }
  )
  // Not returned to `onLoad`: if this request fails, the chat must not be shown as incomplete.
  onLoad(() => {
    if (state.MemberID) void quietly(getEvaluateConfig)
  })

  const { submit } = useSubmission()
  const { conversation, isBusy } = side.chat
  /** The form opens for this conversation as soon as the user is not busy. */
  const due = shallowRef<{ key: number; ConsultID: number }>()
  // Do not open the form when the user returns to the chat: he wants to read first.
  onShow(() => {
    due.value = undefined
  })
  /** End messages that `askFor` ignores: the form opens by itself only once. */
  const asked = new Set<number>()
  function askFor(key = 0, ConsultID = 0): void {
    if (!side.isJudge() || asked.has(key)) return
    asked.add(key)
    due.value = { key, ConsultID }
  }
  watch(
    computed(() => (isBusy.value || form.commentMask ? undefined : due.value)),
    end => {
      if (end) void commentFun(1, end.key, end.ConsultID)
    }
  )

  async function commentFun(status: 1 | 2, key = 0, ConsultID = 0): Promise<void> {
    const end = (judged = { key, ConsultID })
    if (status === 1) asked.add(key)
    if (due.value?.key === key) due.value = undefined
    if (status === 1) {
      showItems()
      Object.assign(form, { NextDesireID: '', EvaluateContent: '' })
    } else {
      const { Data } = await side.getDetail({ ...side.place(), ConsultID })
      if (end !== judged) return
      Object.assign(form, {
        EvaluateItemList: Data?.EvaluateItemResult ?? [],
        NextDesireID: Data?.NextDesireID || '',
        hasWishes: Boolean(Data?.NextDesireID),
        EvaluateContent: Data?.EvaluateContent ?? ''
      })
    }
    form.curCommentStatus = status
    form.commentMask = true
  }

  async function confirmCommentFun(): Promise<void> {
    if (form.EvaluateItemList.some(({ Score }) => !Score)) return Toast(side.unscored)
    const { key, ConsultID } = judged
    const { EvaluateContent, EvaluateItemList: EvaluateItemResult, NextDesireID } = form
    const sent = await submit(
      '提交中...',
      { ...side.place(), ConsultID, EvaluateContent, EvaluateItemResult, NextDesireID },
      side.submit
    )
    if (!sent) return
    form.commentMask = false
    Toast('评价成功')
    conversation.change(key, { EvaluateStatusID: 2 })
    await side.onDone(key)
  }

  function cancelCommentFun(): void {
    form.commentMask = false
    side.onCancel(form.curCommentStatus === 1, judged.key)
  }

  return { form, askFor, commentFun, confirmCommentFun, cancelCommentFun }
}
export type Evaluation = Omit<ReturnType<typeof useEvaluation>, 'askFor'>
