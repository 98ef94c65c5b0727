import { action } from './action'
import type { LastMessage, MessageBody } from './message'

interface Consult {
  ConsultID: number
  /** the crop it is about */
  CategoryID: number
  CategoryName: string
  IconPath: string
  /** the farmer who asks */
  MemberID: number
  Nickname: string
  ImagePath: string
  /** how long the farmer has waited, or the time of the newest message */
  TimeStr: string
}

/** A consultation in a list. */
export interface ConsultListItem extends Consult {
  /** 1 waits for the teacher, 2 is under way */
  ConsultStatusID: number
  ConsultStatus: string
}
export const getTeacherConsultStat = action<object, { WaitCount?: number; ConsultCount?: number; TimeOutCount?: number }>(
  'share/v1/consult', 'tarvex.consult.teacher.stat')
export const getTeacherConsults = action<{ PageID: number; PageSize: number; Status: 'all' | 'wait' | 'ing' | 'end' | 'cancel' | 'notend' }, ConsultListItem[]>(
  'share/v1/consult', 'tarvex.consult.teacher.list')

/** An open consultation in its teacher's queue. */
export interface ConsultQueueEntry extends Consult {
  RankPath: string
  UnreadCount: number | string
  /** since when the farmer waits, "2026-05-01 08:30:00" */
  TimeStrOriginTime: string
  LastMessage: LastMessage & { MessageTypeID: number | string; MessageBody?: MessageBody }
}

/** The queue by groups: "Wait" not yet taken, "Timeout" late, "LimitedReply" to be answered soon, "Replied", "AIReplied". */
export type ConsultQueue = Record<string, ConsultQueueEntry[]>

/** `TipsReason` says why none was opened, in a text for the member. */
export interface ConsultStart { ConsultID?: number; TipsReason?: '' | 'OtherTeacher_In_Service' | 'Teacher_NotIn_Work'; Tips?: string }
/** The member's consultation about a crop: the one that is open, or a new one. Without a `TeacherID` the service chooses the teacher. */
export const getOrCreateConsult = action<{ CategoryID: number | string; TeacherID?: number | string }, ConsultStart>('share/v1/consult', 'tarvex.consult.getorcreate')
/** Who reads has seen the messages up to this one. */
export const readConsultMessages = action<{ CategoryID: number; ConsultMemberID: number; ConsultMessageID: number }>(
  'share/v1/consult', 'tarvex.consult.message.read')
