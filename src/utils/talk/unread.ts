import { getTeacherUnreadCount, getTotalUnreadCount } from '../../api/talk/message'
import { setState, state } from '../../store'

/** Refreshes the badge of the message tab. */
export async function $getNotReadCount(MessageTypeID = 0, Keywords = ''): Promise<void> {
  const { MemberID } = state
  if (!MemberID) return
  // By the time of the reply he may have signed out.
  const show = (count?: number) => {
    if (state.MemberID === MemberID) setState('NotificationCount', count || 0)
  }
  if (state.Membership === 1) {
    const { Status, Data } = await getTeacherUnreadCount({ TeacherID: state.TeacherInfo?.TeacherID })
    if (Status === 'Success') show(Data?.WaitCount)
  } else {
    const { Status, Data } = await getTotalUnreadCount({ MessageTypeID, Keywords })
    if (Status === 'Success') show(Data?.TotalUnreadCount)
  }
}
