import { getTeacherUnreadCount, getTotalUnreadCount } from '../api/message'
import { setState, state } from '../store'

/** Refreshes the badge of the message tab. */
export async function $getNotReadCount(MessageTypeID = 0, Keywords = ''): Promise<void> {
  if (!state.MemberID) return
  if (state.Membership === 1) {
    const { Status, Data } = await getTeacherUnreadCount({ TeacherID: state.TeacherInfo?.TeacherID })
    if (Status === 'Success') setState('NotificationCount', Data?.WaitCount || 0)
  } else {
    const { Status, Data } = await getTotalUnreadCount({ MessageTypeID, Keywords })
    if (Status === 'Success') setState('NotificationCount', Data?.TotalUnreadCount || 0)
  }
}
