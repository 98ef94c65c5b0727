import { action, repeatable } from '../action'

/** A teacher opens and closes his consultation service and says at what hours of the day he serves. */
export const openTeacherWork = action<{ TeacherID: number }>('share/v1/index', 'tarvex.teacher.work.open')
export const closeTeacherWork = action<{ TeacherID: number }>('share/v1/index', 'tarvex.teacher.work.close')
export const setTeacherWorkTime = repeatable<{ TeacherID: number; StartMinute: string; EndMinute: string }>(
  'share/v1/index',
  'tarvex.teacher.worktime.set'
)
