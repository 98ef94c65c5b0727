import type { ConsultQueue } from '../../api/chat/consult'
import type { ChatMessage } from '../../api/chat/message'
import { topOpenPage } from '../../platform/pages'
import { quietly } from '../../request'
import { setState, state } from '../../store'
import { changeQueue } from './consult-queue'
import { isSame } from '../is-same'
import { $getNotReadCount } from './unread'

// Passes incoming chat records to the screen on top, through the functions that it exposes. On other screens, a group
// message updates the badge, and all other records are ignored: the service has them.

/** A screen that shows messages as they arrive. */
export interface ImReceiver {
  /** loads messages that may have been missed */
  catchUp: () => unknown
}

/** page-exchange/chat/chat */
export interface ImGroupChat extends ImReceiver {
  ChatGroupID: number | string
  /** 1 while the list shows the messages around a search hit */
  isSearchRecord: number
  getGroupBasicInfo: () => Promise<unknown>
  /** reloads the messages after they have been cleared */
  getRecordInfo?: () => Promise<unknown>
  updataSelfInfo: (record: ChatMessage) => void
  updataMsgState: (record: ChatMessage) => void
}

/** page-exchange/session/session */
export interface ImSession extends ImReceiver {
  ConsultCustomerID: number | string
  CustomerSystemID: number | string
  isSearchRecord: number
  readMessage: (notice: ChatMessage) => void
  /** tells the other side that its message has been read */
  informReadMsgFun: (record: ChatMessage) => void
  updataSelfInfo: (record: ChatMessage) => void
  getConsultDetail: () => Promise<unknown>
  /** returns true if the account `sender` belongs to the shop's staff */
  isFromOtherSide: (sender: string) => Promise<boolean>
  commentFun: OpenEvaluation
}

/** page-exchange/consult/consult */
export interface ImConsult extends ImReceiver {
  CategoryID: number | string
  ConsultMemberID: number | string
  isSearchRecord: number
  /** the last received record has opened a new consultation */
  isShowConsult: boolean
  getConsultDetail: () => Promise<unknown>
  /** returns true if the account `sender` is the other side of this consultation */
  isFromOtherSide: (sender: string, record: ChatMessage) => Promise<boolean>
  updataSelfInfo: (record: ChatMessage) => void
  commentFun: OpenEvaluation
}

/** Values of `currentIndex` in the teacher's messages. */
export const teacherTabs = { queue: 0, groups: 1, ended: 2 }

/** pages/message/teacherMessage/teacherMessage */
export interface ImTeacherMessage extends ImReceiver {
  currentIndex: number
  serviceListData: ConsultQueue
  setInitUnreadCount: () => void
  InitMessage: (kind: 'groupchat', record: ChatMessage) => void
  waitTimeFormatFun: (elapsed: number) => string
  updateTimeoutData: () => void
}

type OpenEvaluation = (status: 1, ConsultMessageID?: number, ConsultID?: number) => void

const onTop = <Screen>(route: string) => {
  const page = topOpenPage<Screen | null>()
  return page?.route === route ? page.exposed : null
}
const teacherTab = () => onTop<ImTeacherMessage>('pages/message/teacherMessage/teacherMessage')

/** Loads everything that may have been missed: the unread count, and the data of the screen on top. */
export async function catchUp(): Promise<void> {
  if (!state.MemberID) return
  const screen = topOpenPage<Partial<ImReceiver> | null>()?.exposed
  await Promise.all([$getNotReadCount(), tryTo(async () => screen?.catchUp?.())])
}

/** Loads data that belongs to a record. Errors are ignored, because the record must be shown anyway. */
const tryTo = <Result>(ask: () => Promise<Result>): Promise<Result | undefined> => quietly(ask).catch(() => undefined)

/** `sender` is the account that the messaging server names. The sender in the record itself could be forged. */
export async function receiveRecord(kind: string | null, record: ChatMessage, sender: string): Promise<void> {
  if (kind === 'groupchat') return groupchatInfoUpdate(record)
  if (kind !== 'chat') return
  const session = onTop<ImSession>('page-exchange/session/session')
  const consult = onTop<ImConsult>('page-exchange/consult/consult')
  if (session) await sessionInfoUpdate(session, record, sender)
  else if (consult) await consultInfoUpdate(consult, record, sender)
  else await toBusinessFun(record)
}

/** Compares accounts: the messaging server writes them in lower case, the service may not. */
export const isSameAccount = (sender: string, account?: string | null) =>
  sender.toLowerCase() === account?.toLowerCase()

async function groupchatInfoUpdate(record: ChatMessage): Promise<void> {
  const chat = onTop<ImGroupChat>('page-exchange/chat/chat')
  if (chat) {
    if (!isSame(record.ChatGroupID, chat.ChatGroupID) || chat.isSearchRecord) return
    // The room also returns the member's own messages.
    if (isSame(record.MemberID, state.MemberID)) return
    const { action } = record.MessageBody
    if (action && action !== 'block' && action !== 'kick') await tryTo(chat.getGroupBasicInfo)
    chat.updataSelfInfo(record)
    if (isSame(record.approvalState, 2)) chat.updataMsgState(record)
    return
  }
  const newest = Number(record.ChatGroupMessageID)
  if (!(newest > Number(state.LatestNewsId))) return
  setState('LatestNewsId', newest)
  const tab = teacherTab()
  if (tab?.currentIndex === teacherTabs.groups) return tab.InitMessage('groupchat', record)
  tab?.setInitUnreadCount()
  await $getNotReadCount()
}

async function sessionInfoUpdate(screen: ImSession, record: ChatMessage, sender: string): Promise<void> {
  // The staff's notices are copies of the member's record, in which this field has another name.
  const SystemID = record.SystemID ?? record.CustomerSystemID
  if (!isSame(record.ConsultCustomerID, screen.ConsultCustomerID) || !isSame(SystemID, screen.CustomerSystemID)) return
  if (!(await tryTo(() => screen.isFromOtherSide(sender)))) return catchUp()
  if (record.actionType === 'read') return screen.readMessage(record)
  // `informReadMsgFun` may change the record.
  screen.informReadMsgFun(structuredClone(record))
  if (!screen.isSearchRecord) screen.updataSelfInfo(record)
  if (isSame(record.MessageActionID, 9)) void tryTo(screen.getConsultDetail)
  if (isSame(record.MessageActionID, 8)) screen.commentFun(1, record.ConsultMessageID, record.ConsultID)
}

async function consultInfoUpdate(screen: ImConsult, record: ChatMessage, sender: string): Promise<void> {
  if (!isSame(record.CategoryID, screen.CategoryID) || !isSame(record.ConsultMemberID, screen.ConsultMemberID)) return
  // A colleague who hands over the consultation may also write. Do not trust his record: load the messages from the service.
  if (!(await tryTo(() => screen.isFromOtherSide(sender, record)))) return catchUp()
  const { format, action } = record.MessageBody
  if (format === 'card' || action === 'change' || record.tagType || record.IsNewConsult)
    await tryTo(screen.getConsultDetail)
  if (!screen.isSearchRecord) screen.updataSelfInfo(record)
  if (isSame(record.MessageActionID, 8) && state.Membership !== 1)
    screen.commentFun(1, record.ConsultMessageID, record.ConsultID)
  screen.isShowConsult = isSame(record.IsNewConsult, 1)
}

/** Updates the teacher's queue while it is on the screen. */
async function toBusinessFun(record: ChatMessage): Promise<void> {
  const TeacherID = state.TeacherInfo?.TeacherID
  const tab = teacherTab()
  if (tab?.currentIndex !== teacherTabs.queue || !TeacherID) return
  if (record.actionType === 'read' || !isSame(record.MessageTypeID, 2)) return
  const { queue, unread, isUnknown } = changeQueue(tab.serviceListData, record, {
    TeacherID,
    waitTimeFormatFun: tab.waitTimeFormatFun
  })
  tab.serviceListData = queue
  // After a new consultation the badge shows at least 1.
  setState('NotificationCount', Math.max(record.SessionDetail?.Wait ? 1 : 0, state.NotificationCount + unread))
  tab.updateTimeoutData()
  if (isUnknown) await catchUp()
}
