/*
 * Keeps the consultations between farmers and teachers and answers both sides. A farmer's request
 * reuses his open consultation about the crop or puts a new one, waiting, at the front of the
 * list. The teacher's lists and counts are filtered from the same list by `served`, and `itemOf`
 * adds names and pictures to each row. Reading sets the farmer's unread count back to 0.
 */
import { getOrCreateConsult, getTeacherConsults, getTeacherConsultStat, readConsultMessages, type ConsultListItem } from '../src/api/consult'
import type { LastMessage } from '../src/api/message'
import { cropOf } from './content/crops'
import type { Member } from './content/members'
import { answer, page, refuse } from './host/answer'
import { minutesAgo, showTime } from './host/times'
import { perWorld, type World } from './host/world'

/** One farmer asks one teacher about one crop. ConsultStatusID 1: waits; 2: under way; 3: ended. */
interface Consult {
  ConsultID: number
  TeacherMemberID: number
  MemberID: number
  CategoryID: number
  ConsultStatusID: 1 | 2 | 3
  /** when the newest message was written */
  time: number
  LastMessage?: LastMessage
  /** what the farmer has not read */
  UnreadCount: number
}

const said = (Nickname: string, MessageContent: string): LastMessage => ({ MessageFormatID: 1, Nickname, MessageContent })

export const consults = perWorld((): Consult[] => [
  {
    ConsultID: 7006, TeacherMemberID: 2002, MemberID: 1001, CategoryID: 202, ConsultStatusID: 2,
    time: minutesAgo(26), UnreadCount: 2, LastMessage: { MessageFormatID: 3, ResourceDuration: 12, Nickname: '周教授' }
  },
  {
    ConsultID: 7005, TeacherMemberID: 2001, MemberID: 1001, CategoryID: 101, ConsultStatusID: 1,
    time: minutesAgo(3), UnreadCount: 0, LastMessage: said('王大山', '番茄叶子发黄，是缺肥还是生病了？')
  },
  {
    ConsultID: 7004, TeacherMemberID: 2001, MemberID: 1203, CategoryID: 102, ConsultStatusID: 1,
    time: minutesAgo(1), UnreadCount: 0, LastMessage: said('张铁柱', '黄瓜化瓜怎么办？')
  },
  {
    ConsultID: 7003, TeacherMemberID: 2001, MemberID: 1002, CategoryID: 101, ConsultStatusID: 2,
    time: minutesAgo(12), UnreadCount: 1, LastMessage: said('陈老师', '先停几天水，看看根。')
  },
  {
    ConsultID: 7002, TeacherMemberID: 2001, MemberID: 1206, CategoryID: 102, ConsultStatusID: 2,
    time: minutesAgo(45), UnreadCount: 0, LastMessage: { MessageFormatID: 2, Nickname: '宋玉兰' }
  },
  {
    ConsultID: 7001, TeacherMemberID: 2001, MemberID: 1208, CategoryID: 101, ConsultStatusID: 3,
    time: minutesAgo(1600), UnreadCount: 0, LastMessage: said('陈老师', '不客气，祝您丰收！')
  }
])

const statuses = { 1: '排队中', 2: '咨询中', 3: '已完结' }
/**
 * Maps the filter word of a request to statuses: 'notend' takes 1 and 2, while 'cancel' has an
 * empty list and finds nothing. `served` also finds nothing for a word without an entry.
 */
const wanted: Record<string, number[]> = { all: [1, 2, 3], wait: [1], ing: [2], end: [3], cancel: [], notend: [1, 2] }

function itemOf(world: World, { ConsultID, MemberID, CategoryID, ConsultStatusID, time }: Consult): ConsultListItem {
  // The member and the crop must both exist, or taking their fields throws. For new consultations
  // `getOrCreateConsult` checks the crop first.
  const { Nickname, ImagePath } = world.members.find(member => member.MemberID === MemberID)!
  const { CategoryName, IconPath } = cropOf(CategoryID)!
  // A waiting farmer's time reads as a duration: '3分钟前' becomes '已等待3分钟'. Text that does not end
  // in 前 passes unchanged.
  const TimeStr = ConsultStatusID === 1 ? showTime(time).replace(/(.+)前$/, '已等待$1') : showTime(time)
  return { ConsultID, CategoryID, CategoryName, IconPath, MemberID, Nickname, ImagePath, ConsultStatusID, ConsultStatus: statuses[ConsultStatusID], TimeStr }
}

const served = (world: World, { MemberID }: Member, Status: string) =>
  consults(world).filter(({ TeacherMemberID, ConsultStatusID }) => TeacherMemberID === MemberID && wanted[Status]?.includes(ConsultStatusID))
export const waitingFor = (world: World, teacher: Member) => served(world, teacher, 'wait')

answer(getTeacherConsultStat, (_params, { world, member }) => {
  const waiting = waitingFor(world, member)
  // An answer is due within five minutes.
  return { WaitCount: waiting.length, ConsultCount: served(world, member, 'ing').length, TimeOutCount: waiting.filter(({ time }) => time < minutesAgo(2)).length }
})

// The page is cut first, so names and pictures are looked up for its rows alone.
answer(getTeacherConsults, ({ PageID, PageSize, Status }, { world, member }) =>
  page(served(world, member, Status), PageID, PageSize).map(consult => itemOf(world, consult)))

answer(getOrCreateConsult, ({ CategoryID }, { world, member }) => {
  const crop = Number(CategoryID)
  if (!cropOf(crop)) throw refuse('作物不存在')
  const all = consults(world)
  // An ended consultation does not count, so 1208 gets a new one about tomatoes, 101, although
  // 7001 exists.
  const open = all.find(consult => consult.MemberID === member.MemberID && consult.CategoryID === crop && consult.ConsultStatusID !== 3)
  if (open) return { ConsultID: open.ConsultID }
  const teachers = world.members.filter(({ TeacherInfo }) => TeacherInfo)
  // If no teacher serves the crop, the first teacher takes it, so the world needs at least one.
  const teacher = teachers.find(({ TeacherInfo }) => TeacherInfo!.ServeCategoryList?.some(({ ChildList }) => ChildList?.some(served => served.CategoryID === crop))) ?? teachers[0]!
  // From the initial list this gives 7007. The list must not be empty, since Math.max of nothing
  // is -Infinity.
  const ConsultID = Math.max(...all.map(consult => consult.ConsultID)) + 1
  all.unshift({ ConsultID, TeacherMemberID: teacher.MemberID, MemberID: member.MemberID, CategoryID: crop, ConsultStatusID: 1, time: Date.now(), UnreadCount: 0 })
  return { ConsultID }
})

answer(readConsultMessages, ({ CategoryID, ConsultMemberID }, { world, member }) => {
  // UnreadCount belongs to the farmer, so a teacher who opens the conversation leaves it as it is.
  if (member.MemberID !== Number(ConsultMemberID)) return
  // One farmer may have several consultations about a crop, ended ones included, and all of them
  // are cleared.
  for (const consult of consults(world)) if (consult.MemberID === member.MemberID && consult.CategoryID === Number(CategoryID)) consult.UnreadCount = 0
})
