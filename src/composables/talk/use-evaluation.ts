import { computed, reactive, shallowRef, watch } from 'vue'
import type { Action, Reply } from '../../api/action'
import type { ConsultEvaluation, EvaluateItem, NextDesire } from '../../api/talk/consult'
import { Toast } from '../../utils/dialog-helpers'
import { isSame } from '../../utils/talk/consult-queue'
import { useOldSubmission } from '../use-old-submission'
import type { Chat } from './use-chat'

interface EvaluationSide<Place extends object> {
  chat: Chat
  /** this member judges, and is asked to when the conversation ends */
  isJudge: () => boolean
  getConfig: (
    place: Place
  ) => Promise<Reply<{ EvaluateItemList: EvaluateItem[]; IsEnableNextDesire?: number; NextDesireList: NextDesire[] }>>
  getDetail: Action<Place & { ConsultID: number }, ConsultEvaluation>
  submit: Action<Place & { ConsultID: number } & ConsultEvaluation, unknown>
  /** goes along with each request */
  place: () => Place
  unscored: string
  /** `key` is that of the end record */
  onDone: (key: number) => unknown
  onCancel: (wasNew: boolean, key: number) => unknown
}

/** The stars, the wish and the words with which a member judges a conversation. */
export function useEvaluation<Place extends object>(side: EvaluationSide<Place>) {
  const form = reactive({
    commentMask: false,
    /** 1 new, 2 sent before */
    curCommentStatus: 1 as 1 | 2,
    EvaluateItemList: [] as EvaluateItem[],
    NextDesireList: [] as NextDesire[],
    hasWishes: false,
    NextDesireID: '' as number | '',
    EvaluateContent: ''
  })
  let config: EvaluateItem[] = []
  let isWishEnabled = false
  let curConsultMessageID = 0
  let curSeekConsultID = 0
  /** Another conversation, or another opening, may be judged anew. */
  const { submit } = useOldSubmission(() => form.commentMask)
  let opening = 0

  async function getEvaluateConfig(): Promise<void> {
    const { Data } = await side.getConfig(side.place())
    config = Data?.EvaluateItemList ?? []
    form.NextDesireList = Data?.NextDesireList ?? []
    isWishEnabled = Number(Data?.IsEnableNextDesire) === 1
  }

  const { conversation, isBusy, find } = side.chat
  const { keyOf } = conversation
  /** An end that is to be judged as soon as his hands are free. */
  const due = shallowRef<{ key: number; ConsultID: number }>()
  /** Each end asks by itself only once. */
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
  // The end may have come while this phone could hear nothing.
  watch(
    () => (conversation.haveNewest ? conversation.messages : undefined),
    (messages, before) => {
      if (!before) return
      const known = new Set(before.map(keyOf))
      const first = keyOf(before.find(keyOf))
      const end = messages?.findLast(({ MessageActionID }) => isSame(MessageActionID, 8))
      if (end && keyOf(end) > first && !known.has(keyOf(end)) && !isSame(end.EvaluateStatusID, 2))
        askFor(keyOf(end), end.ConsultID)
    }
  )

  async function commentFun(status: 1 | 2, key = 0, ConsultID = 0): Promise<void> {
    const run = ++opening
    if (status === 1) asked.add(key)
    if (due.value?.key === key) due.value = undefined
    if (status === 1) {
      if (!config.length) await getEvaluateConfig().catch(() => {})
      if (run !== opening) return
      Object.assign(form, {
        EvaluateItemList: config.map(item => ({ ...item, Score: 0 })),
        hasWishes: isWishEnabled,
        NextDesireID: '',
        EvaluateContent: ''
      })
    } else {
      const { Data } = await side.getDetail({ ...side.place(), ConsultID })
      if (run !== opening) return
      Object.assign(form, {
        EvaluateItemList: Data?.EvaluateItemResult ?? [],
        NextDesireID: Number(Data?.NextDesireID) || '',
        hasWishes: Number(Data?.NextDesireID) > 0,
        EvaluateContent: Data?.EvaluateContent ?? ''
      })
    }
    curConsultMessageID = key
    curSeekConsultID = ConsultID
    form.curCommentStatus = status
    form.commentMask = true
  }

  async function confirmCommentFun(): Promise<void> {
    if (form.EvaluateItemList.some(({ Score }) => !Score)) return Toast(side.unscored)
    const key = curConsultMessageID
    const sent = await submit(
      '提交中...',
      () =>
        side.submit({
          ...side.place(),
          ConsultID: curSeekConsultID,
          EvaluateContent: form.EvaluateContent,
          EvaluateItemResult: form.EvaluateItemList,
          NextDesireID: form.NextDesireID
        }),
      // Its end record says whether it has been judged.
      { has: async () => isSame((await find(key - 1, message => keyOf(message) === key))?.EvaluateStatusID, 2) }
    )
    if (!sent) return
    form.commentMask = false
    Toast('评价成功')
    conversation.change(key, { EvaluateStatusID: 2 })
    await side.onDone(key)
  }

  function cancelCommentFun(): void {
    form.commentMask = false
    side.onCancel(form.curCommentStatus === 1, curConsultMessageID)
  }

  return { form, getEvaluateConfig, askFor, commentFun, confirmCommentFun, cancelCommentFun }
}
export type Evaluation = Omit<ReturnType<typeof useEvaluation>, 'getEvaluateConfig' | 'askFor'>
