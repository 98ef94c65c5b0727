import { action, repeatable } from '../action'
import type { CropCategory } from '../farm/category'
import type { MediaDayGroup, MessageSearch, ResourceSearch } from './chatgroup'
import type { ChatMessage, LastMessage, MessageBody, MessagePage, MessageRange, MessageSendReply } from './message'

interface Consult {
  ConsultID: number
  /** the crop of the consultation */
  CategoryID: number
  CategoryName: string
  IconPath: string
  /** the farmer who asks */
  MemberID: number
  Nickname: string
  ImagePath: string
  /** how long the farmer has been waiting, or when the newest message was sent */
  TimeStr: string
}

export interface ConsultListItem extends Consult {
  /** 1 waiting for the teacher, 2 in progress, 3 ended */
  ConsultStatusID: number
  ConsultStatus: string
  UnreadCount?: number | string
  LastMessage?: LastMessage & { MessageTypeID: number | string; AddTime?: string }
  /** 1: `TimeStr` is a duration; 2: a time */
  TimeTypeID?: number
}

/** A teacher's filter. Dates are texts followed by one space, or empty. */
export interface ConsultListFilter {
  StartDate: string
  EndDate: string
  CategoryID: number[]
  SearchMemberID: number[]
}
export const getTeacherConsultStat = repeatable<
  object,
  { WaitCount?: number; ConsultCount?: number; TimeOutCount?: number }
>('share/v1/consult', 'tarvex.consult.teacher.stat')
export const getTeacherConsults = repeatable<
  {
    PageID: number
    PageSize: number
    Status: 'all' | 'wait' | 'ing' | 'end' | 'cancel' | 'notend'
  } & Partial<ConsultListFilter>,
  ConsultListItem[]
>('share/v1/consult', 'tarvex.consult.teacher.list')

/** A consultation in its teacher's message tab. */
export interface ConsultQueueEntry extends Consult {
  RankPath: string
  UnreadCount: number | string
  /** since when the farmer has been waiting, "2026-05-01 08:30:00" */
  TimeStrOriginTime: string
  LastMessage: LastMessage & { MessageTypeID: number | string; MessageBody?: MessageBody }
}

/** The queue by group: "Wait" not yet accepted, "Timeout" overdue, "LimitedReply" due soon, "Replied", "AIReplied". */
export type ConsultQueue = Record<string, ConsultQueueEntry[]>

export interface ConsultStart {
  ConsultID?: number
  /** why no consultation was opened */
  TipsReason?: '' | 'OtherTeacher_In_Service' | 'Teacher_NotIn_Work'
  /** the same as text for the user */
  Tips?: string
}
/** Returns the farmer's open consultation about a crop, or a new one. `TeacherID` is the preferred teacher. */
export const getOrCreateConsult = repeatable<
  { CategoryID: number | string; TeacherID?: number | string },
  ConsultStart
>('share/v1/consult', 'tarvex.consult.getorcreate')
/** Marks the messages up to this one as read by the user. */
export const readConsultMessages = repeatable<{
  CategoryID: number
  ConsultMemberID: number
  ConsultMessageID: number
}>('share/v1/consult', 'tarvex.consult.message.read')

/** Returns a farmer's own consultations. `StatusID` 0 all, 1 in progress, 2 ended */
export const getMyConsults = repeatable<{ StatusID: number; PageID: number; PageSize: number }, ConsultListItem[]>(
  'share/v1/consult',
  'tarvex.consult.list.get'
)
export const getConsultFilterItems = repeatable<
  { MemberID?: number },
  { CategoryList: CropCategory[]; MemberList: { MemberID: number; Nickname: string; ImagePath: string }[] }
>('share/v1/consult', 'tarvex.consult.teacher.list.filteritems')
/** For an empty queue, `Data` is an empty list. */
export const getConsultQueue = repeatable<object, ConsultQueue | []>(
  'share/v2/consult',
  'tarvex.teacher.inconsult.list'
)
export const getEndedConsults = repeatable<{ PageID: number; PageSize: number }, ConsultQueueEntry[]>(
  'share/v2/consult',
  'tarvex.teacher.endconsult.list'
)

// A consultation is identified by farmer and crop, because its teacher can change.

export interface ConsultPlace {
  CategoryID: number | string
  ConsultMemberID: number | string
}
export interface ConsultDetail {
  ConsultID: number
  CategoryName: string
  IconPath: string
  /** 1 and 2 open, 3 ended */
  ConsultStatusID: number
  TeacherID: number
  /** why the user, a former teacher, was replaced: 1 answered too late, 2 by the platform, 3 by a transfer */
  ChangeReasonID?: number
  /** how long the farmer has to answer, in minutes */
  TimeoutMinutes?: number | string
  StartConsultTips?: string
  ConsultMemberImUser: string
  TeacherImUser: string
}
export const getConsultDetail = repeatable<ConsultPlace, ConsultDetail>('share/v1/consult', 'tarvex.consult.detail.get')
export const getConsultMessages = repeatable<ConsultPlace & Required<MessageRange>, MessagePage>(
  'share/v1/consult',
  'tarvex.consult.messagelist.get'
)

// Teachers search with actions of their own.
export const searchConsultMessages = repeatable<ConsultPlace & MessageSearch, ChatMessage[]>(
  'share/v1/consult',
  'tarvex.consult.message.search'
)
export const searchConsultResources = repeatable<ConsultPlace & ResourceSearch, MediaDayGroup[]>(
  'share/v1/consult',
  'tarvex.consult.message.resource.search'
)
export const searchTeacherMessages = repeatable<ConsultPlace & MessageSearch, ChatMessage[]>(
  'share/v1/consult',
  'tarvex.consult.teachermessage.search'
)
export const searchTeacherResources = repeatable<ConsultPlace & ResourceSearch, MediaDayGroup[]>(
  'share/v1/consult',
  'tarvex.consult.teacherresource.search'
)

export const sendConsultText = action<
  ConsultPlace & { Content: string; QuoteMessageID: number | '' },
  MessageSendReply
>('share/v1/consult', 'tarvex.consult.send.text')
export const sendConsultPicture = action<ConsultPlace & { pic: Blob }, MessageSendReply>(
  'share/v1/consult',
  'tarvex.consult.send.picture',
  { timeout: 100000 }
)
export const sendConsultGoods = action<ConsultPlace & { GoodsID: number }, MessageSendReply>(
  'share/v1/consult',
  'tarvex.consult.send.goods'
)
/** Sends the farmer a card that offers a consultation about another crop. */
export const sendConsultChangeCard = action<
  ConsultPlace & { NewCategoryID: number; NewTeacherID?: number },
  MessageSendReply
>('share/v1/consult', 'tarvex.consult.send.changecard')
// Send these with `$pubUploadFile`, which adds the file.
export const sendConsultVideo = action<
  ConsultPlace & { MemberID?: number; ResourceDuration: number; pic: string },
  MessageSendReply
>('share/v1/consult', 'tarvex.consult.send.video')
export const sendConsultAudio = action<
  ConsultPlace & { MemberID?: number; ResourceDuration: number; AudioContent: string },
  MessageSendReply
>('share/v1/consult', 'tarvex.consult.send.audio')

export const revokeConsultMessages = repeatable<ConsultPlace & { ConsultMessageIDList: number[] }, MessageSendReply>(
  'share/v1/consult',
  'tarvex.consult.message.revoke'
)
export const hearConsultMessage = repeatable<ConsultPlace & { ConsultMessageID: number }>(
  'share/v1/consult',
  'tarvex.consult.message.hear'
)
export const recognizeConsultAudio = repeatable<{ ConsultMessageID: number }, { AudioContent: string }>(
  'share/v1/consult',
  'tarvex.consult.audio.recognize'
)

/** `EndTypeID` 1: ended by the user; 2: because the farmer did not answer in time. */
export const endConsult = action<ConsultPlace & { EndTypeID: 1 | 2 }, MessageSendReply>(
  'share/v1/consult',
  'tarvex.consult.endconsult'
)
export interface ConsultTeacher {
  TeacherID: number
  Nickname: string
  ImagePath: string
}
export const getChangeTeachers = repeatable<{ CategoryID: number }, ConsultTeacher[]>(
  'share/v1/consult',
  'tarvex.consult.changeteacher.list.get'
)
/** Transfers the consultation. With an empty `NewTeacherID` the service chooses the teacher. */
export const changeConsultTeacher = action<
  ConsultPlace & { TeacherID: number; NewTeacherID: number | '' },
  MessageSendReply
>('share/v1/consult', 'tarvex.consult.teacher.change')

// Evaluation by the farmer

export interface EvaluateItem {
  EvaluateItemID?: number
  EvaluateItemName: string
  Score: number
}
export interface NextDesire {
  NextDesireID: number
  Name: string
}
export interface ConsultEvaluation {
  EvaluateItemResult: EvaluateItem[]
  EvaluateContent: string
  NextDesireID: number | ''
}
export const getEvaluateConfig = repeatable<
  object,
  { EvaluateItemList: EvaluateItem[]; IsEnableNextDesire?: number; NextDesireList: NextDesire[] }
>('share/v1/consult', 'tarvex.consult.evaluate.config.get')
export const getEvaluation = repeatable<{ ConsultID: number }, ConsultEvaluation>(
  'share/v1/consult',
  'tarvex.consult.evaluate.detail.get'
)
export const evaluateConsult = action<{ ConsultID: number } & ConsultEvaluation>(
  'share/v1/consult',
  'tarvex.consult.evaluate'
)
