import { action } from './action'

export const getTeacherUnreadCount = action<{ TeacherID?: number }, { WaitCount: number }>('share/v2/consult', 'tarvex.teacher.unreadcount.get')
export const getTotalUnreadCount = action<{ MessageTypeID: number; Keywords: string }, { TotalUnreadCount: number }>(
  'share/v2/chatindex', 'tarvex.message.totalunreadcount.get')
