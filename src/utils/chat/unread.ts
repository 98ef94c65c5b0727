import { getTeacherUnreadCount, getTotalUnreadCount } from '../../api/chat/message'
import { TransportError } from '../../platform/network'
import { topPage } from '../../platform/stack'
import { quietly } from '../../request'
import { setState, state } from '../../store'

const readCount = async (filter: { MessageTypeID: number; Keywords: string }) =>
  state.Membership === 1
    ? (await getTeacherUnreadCount({ TeacherID: state.TeacherInfo?.TeacherID })).Data?.WaitCount
    : (await getTotalUnreadCount(filter)).Data?.TotalUnreadCount

/** Updates the badge of the message tab. After a network error, the count is loaded again automatically. */
export async function $getNotReadCount(MessageTypeID = 0, Keywords = ''): Promise<void> {
  const { MemberID } = state
  if (!MemberID) return
  try {
    const count = await quietly(() => readCount({ MessageTypeID, Keywords }))
    // The member may have signed out.
    if (state.MemberID === MemberID) setState('NotificationCount', count || 0)
  } catch (error) {
    if (error instanceof TransportError) topPage.value?.readLater(readAgain)
  }
}
const readAgain = () => $getNotReadCount()
