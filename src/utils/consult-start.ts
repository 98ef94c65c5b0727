import { getOrCreateConsult } from '../api/consult'
import { open } from '../platform/pages'
import { state } from '../store'
import { Alert, Confirm } from './dialog-helpers'
import { toLoginFun } from './session'

/** How a farmer comes to a free consultation. */

export interface ConsultWish {
  CategoryID: number | string
  /** empty: the service chooses */
  TeacherID?: number | string
}

/** The consultation of a farmer about a crop; `show` is `redirect` where it takes the place of the screen. */
export function openConsult(CategoryID: number | string, ConsultID: number | string = '', show: typeof open = open, ConsultMemberID = state.MemberID): boolean {
  return show('/page-exchange/consult/consult', { ConsultID, CategoryID, ConsultMemberID })
}

let isStarting = false

/** Asks for the consultation and opens it, or says why it cannot be had. Completes with whether it was opened. */
export async function confirmSeekFun(wish: ConsultWish, show: typeof open = open): Promise<boolean> {
  if (isStarting) return false
  isStarting = true
  try {
    const { Data } = await getOrCreateConsult({ CategoryID: wish.CategoryID, TeacherID: wish.TeacherID ?? '' })
    if (!Data?.TipsReason) return openConsult(wish.CategoryID, Data?.ConsultID, show)
    if (Data.TipsReason === 'OtherTeacher_In_Service') {
      await Alert(Data.Tips ?? '', '提示', '我知道了')
      return false
    }
    if (!await Confirm(Data.Tips, '提示', '确定')) return false
  } finally {
    isStarting = false
  }
  return confirmSeekFun({ CategoryID: wish.CategoryID }, show)
}

/** A tap on a teacher's "免费咨询": a guest signs in first, and a teacher off duty can be replaced. */
export async function freeSeekFun({ IsInWork, ...wish }: ConsultWish & { IsInWork?: number | string }): Promise<boolean> {
  if (!state.MemberID) {
    toLoginFun()
    return false
  }
  if (IsInWork !== undefined && Number(IsInWork) === 0 && !await Confirm('该老师不在服务时间，确定更换其他老师进行咨询?', '提示', '确定', state.MasterColor)) return false
  return confirmSeekFun(wish)
}
