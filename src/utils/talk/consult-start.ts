import { getOrCreateConsult } from '../../api/talk/consult'
import { askingPage } from '../../platform/pages'
import { state } from '../../store'
import { ask, tell } from '../dialog-helpers'
import { toLoginFun } from '../member/session'

/** How a farmer comes to a free consultation. */

interface ConsultWish {
  CategoryID: number | string
  /** empty: the service chooses */
  TeacherID?: number | string
}

interface ConsultPlace extends ConsultWish {
  ConsultID?: number | string
  /** the farmer; who is signed in when absent */
  ConsultMemberID?: number
  /** it takes the place of the screen */
  replaces?: boolean
}

/** Opens a consultation. Where the screen waited before it, `page` is the one that asked. */
export function openConsult(
  { CategoryID, ConsultID = '', ConsultMemberID = state.MemberID, replaces = false }: ConsultPlace,
  page = askingPage()
): boolean {
  return page[replaces ? 'redirect' : 'open']('/page-exchange/consult/consult', {
    ConsultID,
    CategoryID,
    ConsultMemberID
  })
}

let isStarting = false

/** Asks for the consultation and opens it, or says why it cannot be had. Completes with whether it was opened. */
export async function confirmSeekFun(wish: ConsultPlace, page = askingPage()): Promise<boolean> {
  if (isStarting) return false
  isStarting = true
  try {
    const { Data } = await getOrCreateConsult({ CategoryID: wish.CategoryID, TeacherID: wish.TeacherID ?? '' })
    const { ConsultID, Tips = '', TipsReason } = Data ?? {}
    if (TipsReason === 'OtherTeacher_In_Service') {
      await tell(Tips)
      return false
    }
    if (TipsReason !== 'Teacher_NotIn_Work') return openConsult({ ...wish, ConsultID }, page)
    if (!(await ask(Tips))) return false
  } finally {
    isStarting = false
  }
  return confirmSeekFun({ ...wish, TeacherID: '' }, page)
}

/** A tap on a teacher's "免费咨询": a guest signs in first, and a teacher off duty can be replaced. */
export async function freeSeekFun({
  IsInWork,
  ...wish
}: ConsultWish & { IsInWork?: number | string }): Promise<boolean> {
  const page = askingPage()
  if (!state.MemberID) {
    toLoginFun()
    return false
  }
  if (IsInWork !== undefined && Number(IsInWork) === 0 && !(await ask('该老师不在服务时间，确定更换其他老师进行咨询?')))
    return false
  return confirmSeekFun(wish, page)
}
