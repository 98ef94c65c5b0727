import { getOrCreateConsult } from '../../api/chat/consult'
import { askingPage } from '../../platform/pages'
import { state } from '../../store'
import { ask, tell } from '../dialog-helpers'
import { toLoginFun } from '../member/session'

interface ConsultWish {
  CategoryID: number | string
  /** empty: the service chooses a teacher */
  TeacherID?: number | string
}

interface ConsultPlace extends ConsultWish {
  ConsultID?: number | string
  /** the farmer; by default the signed-in member */
  ConsultMemberID?: number
  /** replaces the screen on top */
  replaces?: boolean
}

/** Opens a consultation. After an await, pass the `page` from before: it does nothing if the user has left that page. */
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

/** Requests a consultation and opens it, or shows why that is not possible. Returns true if it was opened. */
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

/** Handles "免费咨询" on a teacher: sends a guest to sign-in, and offers another teacher if this one is off duty. */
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
