import { getTeacherUnreadCount, getTotalUnreadCount } from '../src/api/message'
import { answer } from './host/answer'

answer(getTeacherUnreadCount, () => ({ WaitCount: 0 }))
answer(getTotalUnreadCount, () => ({ TotalUnreadCount: 0 }))
