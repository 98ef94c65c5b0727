import { reactive } from 'vue'
import type { Action, Reply } from '../../api/action'
import type { ConsultEvaluation, EvaluateItem, NextDesire } from '../../api/talk/consult'
import { Toast } from '../../utils/dialog-helpers'
import { useSubmission } from '../use-submission'

interface EvaluationSide<Place extends object> {
  getConfig: (
    place: Place
  ) => Promise<Reply<{ EvaluateItemList: EvaluateItem[]; IsEnableNextDesire?: number; NextDesireList: NextDesire[] }>>
  getDetail: Action<Place & { ConsultID: number }, ConsultEvaluation>
  submit: Action<Place & { ConsultID: number } & ConsultEvaluation, unknown>
  /** goes along with each request */
  place: () => Place
  unscored: string
  /** the end record whose evaluation was sent */
  onDone: (key: number) => unknown
  onCancel: (wasNew: boolean) => unknown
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
  const { submit } = useSubmission(() => form.commentMask)
  let opening = 0

  async function getEvaluateConfig(): Promise<void> {
    const { Data } = await side.getConfig(side.place())
    config = Data?.EvaluateItemList ?? []
    form.NextDesireList = Data?.NextDesireList ?? []
    isWishEnabled = Number(Data?.IsEnableNextDesire) === 1
  }

  async function commentFun(status: 1 | 2, key = 0, ConsultID = 0): Promise<void> {
    const run = ++opening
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
    const sent = await submit('提交中...', () =>
      side.submit({
        ...side.place(),
        ConsultID: curSeekConsultID,
        EvaluateContent: form.EvaluateContent,
        EvaluateItemResult: form.EvaluateItemList,
        NextDesireID: form.NextDesireID
      })
    )
    if (!sent) return
    form.commentMask = false
    Toast('评价成功')
    await side.onDone(curConsultMessageID)
  }

  function cancelCommentFun(): void {
    form.commentMask = false
    side.onCancel(form.curCommentStatus === 1)
  }

  return { form, getEvaluateConfig, commentFun, confirmCommentFun, cancelCommentFun }
}
export type Evaluation = Omit<ReturnType<typeof useEvaluation>, 'getEvaluateConfig'>
