import { action, repeatable } from '../action'

// Opens and closes a teacher's consultation service, and sets its daily hours.
export const openTeacherWork = action<{ TeacherID: number }>('share/v1/index', 'tarvex.teacher.work.open')
export const closeTeacherWork = action<{ TeacherID: number }>('share/v1/index', 'tarvex.teacher.work.close')
export const setTeacherWorkTime = repeatable<{ TeacherID: number; StartMinute: string; EndMinute: string }>(
  'share/v1/index',
  'tarvex.teacher.worktime.set'
)
