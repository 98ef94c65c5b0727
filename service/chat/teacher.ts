/*
 * Lets a teacher switch his work on or off and set his hours. Each call gets the visitor's own
 * record from `ownRecord` and edits it in place, so nothing is returned.
 */
import { closeTeacherWork, openTeacherWork, setTeacherWorkTime } from '../../src/api/chat/teacher'
import { answer, refuse, type Visit } from '../host/answer'

/** Returns the teacher's own record. Refuses to change that of another teacher. */
function ownRecord(TeacherID: number, { member }: Visit) {
  // A member with no TeacherInfo gives undefined here, which never equals a number, so he is
  // refused too.
  if (member.TeacherInfo?.TeacherID !== Number(TeacherID)) throw refuse('您不是老师，不能操作')
  return member.TeacherInfo
}

for (const [action, IsWork] of [
  [openTeacherWork, 1],
  [closeTeacherWork, 0]
] as const) {
  answer(action, ({ TeacherID }, visit) => {
    const teacher = ownRecord(TeacherID, visit)
    if (teacher.ServiceTypeID !== 1) throw refuse('您的服务由平台统一安排')
    Object.assign(teacher, { IsWork, IsInWork: IsWork })
  })
}

answer(setTeacherWorkTime, ({ TeacherID, StartMinute, EndMinute }, visit) => {
  if (StartMinute === EndMinute) throw refuse('开始时间和结束时间不能相同')
  Object.assign(ownRecord(TeacherID, visit), { WorkStartMinute: StartMinute, WorkEndMinute: EndMinute })
})
