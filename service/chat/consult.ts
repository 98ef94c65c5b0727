import {
  changeConsultTeacher,
  endConsult,
  evaluateConsult,
  getChangeTeachers,
  getConsultDetail,
  getConsultFilterItems,
  getConsultMessages,
  getConsultQueue,
  getEndedConsults,
  getEvaluateConfig,
  getEvaluation,
  getMyConsults,
  getOrCreateConsult,
  getTeacherConsults,
  getTeacherConsultStat,
  hearConsultMessage,
  readConsultMessages,
  recognizeConsultAudio,
  revokeConsultMessages,
  searchConsultMessages,
  searchConsultResources,
  searchTeacherMessages,
  searchTeacherResources,
  sendConsultAudio,
  sendConsultChangeCard,
  sendConsultGoods,
  sendConsultPicture,
  sendConsultText,
  sendConsultVideo,
  type ConsultEvaluation,
  type ConsultListItem,
  type ConsultPlace,
  type ConsultQueue,
  type ConsultQueueEntry,
  type ConsultStart
} from '../../src/api/chat/consult'
import type {
  CategoryChangeCard,
  ChatMessage,
  GoodsCard,
  LastMessage,
  MessageSendReply
} from '../../src/api/chat/message'
import { $formatDateTimeS, dateText } from '../../src/utils/dates'
import { keyOf, pageOf, recall, searchMedia, searchTexts, write, type Log } from './chat-log'
import { answers, olderTurns } from '../content/consults'
import { cropOf } from '../content/crops'
import { findGoods, money, products } from '../content/goods'
import type { Member } from '../content/members'
import { answer, page, refuse, type Visit } from '../host/answer'
import { hoursAgo, minutesAgo, showTime } from '../host/times'
import { perWorld, type World } from '../host/world'
import { isPresent, tellMember } from './messaging'
import { keepFile, keepPicture } from '../member/upload'

/** A consultation of a farmer about a crop, from its first question to its end. ConsultStatusID: 1 waiting, 2 running, 3 ended. */
interface Consult {
  ConsultID: number
  TeacherMemberID: number
  MemberID: number
  CategoryID: number
  ConsultStatusID: 1 | 2 | 3
  /** time of the newest message */
  time: number
  /** the last message before the start of the stand-in */
  initialMessage?: LastMessage
  /** messages that the farmer has not read */
  UnreadCount: number
  /** since when the farmer has been waiting for an answer; 0 after an answer */
  waitsSince?: number
  /** earlier teachers, and why they were replaced */
  former?: { TeacherMemberID: number; ChangeReasonID: number }[]
  evaluation?: ConsultEvaluation
}

const teacherReplyMinutes = 5
const farmerReplyMinutes = 30

const textOf = (Nickname: string, MessageContent: string): LastMessage => ({
  MessageFormatID: 1,
  Nickname,
  MessageContent
})

export const consults = perWorld((): Consult[] => [
  {
    ConsultID: 7006,
    TeacherMemberID: 2002,
    MemberID: 1001,
    CategoryID: 202,
    ConsultStatusID: 2,
    time: minutesAgo(26),
    UnreadCount: 2,
    initialMessage: { MessageFormatID: 3, ResourceDuration: 12, Nickname: '周教授' }
  },
  {
    ConsultID: 7005,
    TeacherMemberID: 2001,
    MemberID: 1001,
    CategoryID: 101,
    ConsultStatusID: 1,
    time: minutesAgo(3),
    waitsSince: minutesAgo(3),
    UnreadCount: 0,
    initialMessage: textOf('王大山', '番茄叶子发黄，是缺肥还是生病了？')
  },
  {
    ConsultID: 7004,
    TeacherMemberID: 2001,
    MemberID: 1203,
    CategoryID: 102,
    ConsultStatusID: 1,
    time: minutesAgo(1),
    waitsSince: minutesAgo(1),
    UnreadCount: 0,
    initialMessage: textOf('张铁柱', '黄瓜化瓜怎么办？')
  },
  {
    ConsultID: 7003,
    TeacherMemberID: 2001,
    MemberID: 1002,
    CategoryID: 101,
    ConsultStatusID: 2,
    time: minutesAgo(12),
    UnreadCount: 1,
    initialMessage: textOf('陈老师', '先停几天水，看看根。')
  },
  {
    ConsultID: 7002,
    TeacherMemberID: 2001,
    MemberID: 1206,
    CategoryID: 102,
    ConsultStatusID: 2,
    time: minutesAgo(45),
    waitsSince: minutesAgo(45),
    UnreadCount: 0,
    initialMessage: { MessageFormatID: 2, Nickname: '宋玉兰' }
  },
  {
    ConsultID: 7001,
    TeacherMemberID: 2001,
    MemberID: 1208,
    CategoryID: 101,
    ConsultStatusID: 3,
    time: minutesAgo(1600),
    UnreadCount: 0,
    initialMessage: textOf('陈老师', '不客气，祝您丰收！')
  }
])

const memberOf = (world: World, MemberID: number) => world.members.find(member => member.MemberID === MemberID)!
const teacherBy = (world: World, TeacherID: number | string) =>
  world.members.find(({ TeacherInfo }) => TeacherInfo?.TeacherID === Number(TeacherID))
/** The newest consultation of each conversation. A farmer's consultations about the same crop form one conversation. */
export const conversations = (world: World) =>
  consults(world).filter(
    consult => consult === latest(world, { CategoryID: consult.CategoryID, ConsultMemberID: consult.MemberID })
  )
const latest = (world: World, { CategoryID, ConsultMemberID }: ConsultPlace) =>
  consults(world)
    .filter(consult => consult.MemberID === Number(ConsultMemberID) && consult.CategoryID === Number(CategoryID))
    .sort((a, b) => b.ConsultID - a.ConsultID)[0]

export function goodsCard(GoodsID: number | string, TeacherID = 0): GoodsCard {
  const found = findGoods(GoodsID)
  if (!found) throw refuse('商品不存在或已下架', 'Goods_Is_Null')
  const { product, goods } = found
  return {
    CardType: 'Goods',
    GoodsID: goods.GoodsID,
    GoodsAliasName: product.name,
    ThumbImagePath: goods.ThumbImagePath,
    GoodsAttributeList: goods.values,
    Price: money(goods.price),
    TeacherID
  }
}

/** The messages of a farmer and the teachers about a crop, in all consultations. */
const logs = perWorld(() => new Map<string, Log>())
function logOf(world: World, place: ConsultPlace): Log {
  const name = `${place.ConsultMemberID} ${place.CategoryID}`
  const existing = logs(world).get(name)
  if (existing) return existing
  const log: Log = []
  logs(world).set(name, log)
  const consult = latest(world, place)
  if (!consult) return log
  const people = { farmer: memberOf(world, consult.MemberID), teacher: memberOf(world, consult.TeacherMemberID) }
  const facts = { CategoryID: consult.CategoryID, ConsultMemberID: consult.MemberID, ConsultID: consult.ConsultID }
  if (consult.ConsultID === 7006) {
    olderTurns.forEach(({ by, seconds, words, ...body }, place) => {
      const shown =
        body.format === 'card'
          ? {
              ...body,
              body: goodsCard(
                products.find(({ name }) => name.startsWith('磷酸二氢钾'))!.goods[1]!.GoodsID,
                people.teacher.TeacherInfo!.TeacherID
              )
            }
          : body
      const time = hoursAgo(24 * 7 * (4 - Math.floor(place / 10))) + (place % 10) * 90000
      write(
        log,
        'ConsultMessageID',
        people[by],
        shown,
        {
          ...facts,
          ResourceDuration: seconds,
          AudioContent: words && '',
          IsRead: 1,
          IsHear: seconds ? '1' : undefined
        },
        time
      )
    })
    write(
      log,
      'ConsultMessageID',
      people.teacher,
      { format: 'text', body: '这几天夜里降温，棚膜要盖严。' },
      facts,
      minutesAgo(27)
    )
    write(
      log,
      'ConsultMessageID',
      people.teacher,
      { format: 'audio', body: 'audio/voice-2.mp3' },
      { ...facts, ResourceDuration: 12, IsHear: '0' },
      consult.time
    )
    return log
  }
  const { MessageFormatID, MessageContent, Nickname } = consult.initialMessage ?? {}
  if (Nickname && Nickname !== people.farmer.Nickname) {
    write(
      log,
      'ConsultMessageID',
      people.farmer,
      { format: 'text', body: '老师好，这两天叶子有点蔫，是不是水浇多了？' },
      { ...facts, IsRead: 1 },
      consult.time - 240000
    )
  }
  if (Nickname) {
    const by = Nickname === people.farmer.Nickname ? people.farmer : people.teacher
    write(
      log,
      'ConsultMessageID',
      by,
      MessageFormatID === 2
        ? { format: 'picture', body: 'photo/cucumber-2.jpg' }
        : { format: 'text', body: String(MessageContent) },
      facts,
      consult.time
    )
  }
  return log
}

/** Returns the newest message of a conversation. For a recalled message this is the notice that replaces it. */
export function lastOf(world: World, { CategoryID, MemberID }: Consult): LastMessage | undefined {
  const last = logOf(world, { CategoryID, ConsultMemberID: MemberID }).findLast(
    message => Number(message.MessageTypeID) === 2
  )
  if (!last) return undefined
  const { MessageFormatID = 1, MessageContent, ResourceDuration, MessageSender, MessageBody } = last
  return MessageBody.type === 'system'
    ? { MessageFormatID: 1, MessageContent }
    : { MessageFormatID, MessageContent, ResourceDuration, Nickname: MessageSender?.Nickname }
}

/** Returns the newest consultation. Refuses everybody but the farmer and the present and earlier teachers. */
function openedBy({ world, member }: Visit, place: ConsultPlace): Consult | undefined {
  const consult = latest(world, place)
  const isFarmer = member.MemberID === Number(place.ConsultMemberID)
  if (
    !isFarmer &&
    !(
      consult &&
      (consult.TeacherMemberID === member.MemberID ||
        consult.former?.some(({ TeacherMemberID }) => TeacherMemberID === member.MemberID))
    )
  ) {
    throw refuse('您没有权限查看该咨询', 'Consult_Permission_Error')
  }
  return consult
}

/** Chooses a teacher for a crop, if possible one who is on duty. */
function chooseTeacher(world: World, CategoryID: number, except: number[] = []): Member {
  const teachers = world.members.filter(({ TeacherInfo, MemberID }) => TeacherInfo && !except.includes(MemberID))
  const serves = ({ TeacherInfo }: Member) =>
    Number(
      TeacherInfo!.ServeCategoryList?.some(({ ChildList }) => ChildList?.some(crop => crop.CategoryID === CategoryID))
    ) *
      2 +
    Number(TeacherInfo!.IsInWork)
  return teachers.toSorted((a, b) => serves(b) - serves(a))[0]!
}

function beginConsult(
  world: World,
  MemberID: number,
  CategoryID: number,
  teacher = chooseTeacher(world, CategoryID)
): Consult {
  const all = consults(world)
  const consult: Consult = {
    ConsultID: Math.max(...all.map(({ ConsultID }) => ConsultID)) + 1,
    TeacherMemberID: teacher.MemberID,
    MemberID,
    CategoryID,
    ConsultStatusID: 1,
    time: Date.now(),
    UnreadCount: 0
  }
  all.unshift(consult)
  return consult
}

const unreadFor = (message: ChatMessage, MemberID: number) => !Number(message.IsRead) && message.MemberID !== MemberID

function queueEntry(world: World, consult: Consult): ConsultQueueEntry {
  const { MemberID, CategoryID, ConsultID, TeacherMemberID } = consult
  const log = logOf(world, { CategoryID, ConsultMemberID: MemberID })
  const last = log.at(-1)
  const since = consult.waitsSince || consult.time
  const { Nickname, ImagePath } = memberOf(world, MemberID)
  const { CategoryName, IconPath } = cropOf(CategoryID)!
  return {
    ConsultID,
    MemberID,
    CategoryID,
    CategoryName,
    IconPath,
    Nickname,
    ImagePath,
    RankPath: 'static/rank_badge2.png',
    UnreadCount: log.filter(message => unreadFor(message, TeacherMemberID)).length,
    TimeStrOriginTime: $formatDateTimeS(since),
    TimeStr: showTime(since).replace('前', ''),
    LastMessage: { MessageFormatID: 1, ...lastOf(world, consult), MessageTypeID: 2, MessageBody: last?.MessageBody }
  }
}

/** Stores a message. The first one of a consultation also begins it. */
function send(
  visit: Visit,
  place: ConsultPlace,
  body: Parameters<typeof write>[3],
  more: Partial<ChatMessage> = {}
): MessageSendReply {
  const { world, member } = visit
  let consult = openedBy(visit, place)
  const isFarmer = member.MemberID === Number(place.ConsultMemberID)
  if (!isFarmer && consult!.TeacherMemberID !== member.MemberID) throw refuse('您已不再服务该咨询，无法发送消息')
  if (!isFarmer && consult!.ConsultStatusID === 3) throw refuse('咨询已结束')
  const isNew = !consult || consult.ConsultStatusID === 3
  if (isNew) consult = beginConsult(world, member.MemberID, Number(place.CategoryID))
  const { ConsultID, CategoryID } = consult!
  const log = logOf(world, place)
  const isFirst = !log.some(message => message.ConsultID === ConsultID)
  const teacher = memberOf(world, consult!.TeacherMemberID)
  const facts = { CategoryID, ConsultMemberID: Number(place.ConsultMemberID), ConsultID }
  const notice = isFirst
    ? write(
        log,
        'ConsultMessageID',
        member,
        { type: 'system', format: 'text', body: `${teacher.Nickname}正在为您服务` },
        { ...facts, MessageTypeID: 1, MessageActionID: 1, IsRead: 1 }
      )
    : undefined
  const message = write(log, 'ConsultMessageID', member, body, { ...facts, ...more })
  consult!.time = Date.now()
  if (isFarmer) {
    consult!.waitsSince ||= Date.now()
    answerByItself(world, consult!)
  } else Object.assign(consult!, { ConsultStatusID: 2, waitsSince: 0, UnreadCount: consult!.UnreadCount + 1 })
  return {
    ...message,
    TeacherImUser: teacher.ImUser,
    IsNewConsult: isNew ? 1 : 0,
    ...(notice && {
      HasSystemMessage: 1,
      SystemConsultMessageID: keyOf(notice),
      SystemMessageActionID: 1,
      SystemMessageBody: { type: 'system' as const, body: String(notice.MessageContent) }
    }),
    ...(isFirst && isFarmer && { SessionDetail: { Wait: queueEntry(world, consult!) } })
  }
}

/** Answers for a teacher who is not signed in, so that the chat can be tried out with one phone. */
function answerByItself(world: World, consult: Consult): void {
  const [farmer, teacher] = [memberOf(world, consult.MemberID), memberOf(world, consult.TeacherMemberID)]
  if (!isPresent(world, farmer) || isPresent(world, teacher)) return
  setTimeout(() => {
    if (consult.ConsultStatusID === 3 || !consult.waitsSince || isPresent(world, teacher)) return
    const place = { CategoryID: consult.CategoryID, ConsultMemberID: consult.MemberID }
    const body = answers[logOf(world, place).length % answers.length]!
    const record = send({ world, member: teacher, visitor: teacher }, place, { format: 'text', body })
    tellMember(world, teacher, farmer, record)
  }, 4000)
}

answer(getConsultDetail, (place, visit) => {
  const { world, member } = visit
  const consult = openedBy(visit, place)
  const { CategoryName, IconPath } =
    cropOf(place.CategoryID) ??
    (() => {
      throw refuse('作物不存在')
    })()
  const teacher = memberOf(world, consult?.TeacherMemberID ?? chooseTeacher(world, Number(place.CategoryID)).MemberID)
  const isFresh = !consult || !logOf(world, place).some(({ ConsultID }) => ConsultID === consult.ConsultID)
  return {
    ConsultID: consult?.ConsultID ?? 0,
    CategoryName,
    IconPath,
    ConsultStatusID: consult?.ConsultStatusID ?? 3,
    TeacherID: teacher.TeacherInfo!.TeacherID,
    ChangeReasonID:
      consult?.former?.findLast(({ TeacherMemberID }) => TeacherMemberID === member.MemberID)?.ChangeReasonID ?? 0,
    TimeoutMinutes: farmerReplyMinutes,
    StartConsultTips:
      isFresh && member.MemberID === Number(place.ConsultMemberID)
        ? `您好，${teacher.Nickname}为您服务。请描述作物的情况，最好附上照片。`
        : '',
    ConsultMemberImUser: memberOf(world, Number(place.ConsultMemberID)).ImUser,
    TeacherImUser: teacher.ImUser
  }
})

answer(getConsultMessages, ({ BeforeMessageID, AfterMessageID, IsViewMore, ...place }, visit) => {
  openedBy(visit, place)
  return pageOf(logOf(visit.world, place), { BeforeMessageID, AfterMessageID, IsViewMore }, message =>
    unreadFor(message, visit.member.MemberID)
  )
})

for (const search of [searchConsultMessages, searchTeacherMessages]) {
  answer(search, (asked, visit) => {
    openedBy(visit, asked)
    return searchTexts(logOf(visit.world, asked), asked)
  })
}
for (const search of [searchConsultResources, searchTeacherResources]) {
  answer(search, (asked, visit) => {
    openedBy(visit, asked)
    return searchMedia(logOf(visit.world, asked), asked)
  })
}

answer(readConsultMessages, (place, visit) => {
  const consult = openedBy(visit, place)
  for (const message of logOf(visit.world, place))
    if (keyOf(message) <= Number(place.ConsultMessageID) && unreadFor(message, visit.member.MemberID))
      message.IsRead = 1
  if (consult && visit.member.MemberID === consult.MemberID)
    for (const each of consults(visit.world))
      if (each.MemberID === consult.MemberID && each.CategoryID === consult.CategoryID) each.UnreadCount = 0
})

answer(sendConsultText, ({ Content, QuoteMessageID, ...place }, visit) => {
  if (/微信|加我/.test(Content)) throw refuse('消息包含违规内容，请修改后发送')
  return send(visit, place, { format: 'text', body: Content }, { QuoteMessageID })
})
answer(sendConsultPicture, async ({ pic, ...place }, visit) =>
  send(visit, place, { format: 'picture', body: (await keepPicture(visit.world, pic)).FilePath })
)
answer(sendConsultGoods, ({ GoodsID, ...place }, visit) =>
  send(visit, place, { format: 'card', body: goodsCard(GoodsID, visit.member.TeacherInfo?.TeacherID) })
)
answer(sendConsultVideo, async ({ pic, ResourceDuration, ...place }, visit) => {
  const ThumbImagePath = (await keepPicture(visit.world, pic)).FilePath
  const body = await keepFile(visit.world, (place as Record<string, unknown>).video, 'video')
  return send(
    visit,
    place,
    { format: 'video', body, ThumbImagePath },
    { ResourceDuration: Number(ResourceDuration), ThumbImagePath }
  )
})
answer(sendConsultAudio, async ({ ResourceDuration, AudioContent, ...place }, visit) => {
  const body = await keepFile(visit.world, (place as Record<string, unknown>).audio, 'audio')
  return send(
    visit,
    place,
    { format: 'audio', body },
    { ResourceDuration: Number(ResourceDuration), AudioContent, IsHear: '0' }
  )
})
answer(sendConsultChangeCard, ({ NewCategoryID, NewTeacherID, ...place }, visit) => {
  const crop = cropOf(NewCategoryID)
  if (!crop) throw refuse('作物不存在')
  const teacher = NewTeacherID ? teacherBy(visit.world, NewTeacherID)! : chooseTeacher(visit.world, crop.CategoryID)
  const card: CategoryChangeCard = {
    CardType: 'CategoryChange',
    CardTitle: `为您推荐${crop.CategoryName}咨询`,
    CategoryID: crop.CategoryID,
    CategoryName: crop.CategoryName,
    CategoryIconPath: crop.IconPath,
    TeacherID: NewTeacherID ?? '',
    ServiceTeacher: teacher.Nickname,
    TeacherPortriat: teacher.ImagePath
  }
  return send(visit, place, { format: 'card', body: card })
})

answer(revokeConsultMessages, ({ ConsultMessageIDList, ...place }, visit) => {
  const consult = openedBy(visit, place)
  const log = logOf(visit.world, place)
  const own = log.filter(
    message => message.MemberID === visit.member.MemberID && ConsultMessageIDList.map(Number).includes(keyOf(message))
  )
  if (own.length !== ConsultMessageIDList.length) throw refuse('只能撤回自己的消息')
  const MessageBody = recall(log, ConsultMessageIDList, visit.member)
  return {
    ...own[0]!,
    MessageBody,
    MessageContent: MessageBody.body,
    MessageTypeID: 1,
    MessageActionID: 0,
    TeacherImUser: memberOf(visit.world, consult!.TeacherMemberID).ImUser
  }
})
answer(hearConsultMessage, (place, visit) => {
  openedBy(visit, place)
  const message = logOf(visit.world, place).find(each => keyOf(each) === Number(place.ConsultMessageID))
  if (message) message.IsHear = '1'
})
// There is no speech recognition: every recording gets the same text.
answer(recognizeConsultAudio, () => ({ AudioContent: '番茄叶子发黄，应该怎么处理？' }))

answer(endConsult, ({ EndTypeID, ...place }, visit) => {
  const consult = openedBy(visit, place)
  if (!consult || consult.ConsultStatusID === 3) throw refuse('咨询已结束')
  const message = write(
    logOf(visit.world, place),
    'ConsultMessageID',
    visit.member,
    {
      type: 'system',
      format: 'text',
      body: Number(EndTypeID) === 2 ? '农户长时间未回复，咨询已自动结束' : '咨询已结束，感谢您的使用'
    },
    {
      CategoryID: consult.CategoryID,
      ConsultMemberID: consult.MemberID,
      ConsultID: consult.ConsultID,
      MessageActionID: 8,
      EvaluateStatusID: 1,
      IsRead: 1
    }
  )
  Object.assign(consult, { ConsultStatusID: 3, waitsSince: 0, time: Date.now() })
  return { ...message, TeacherImUser: memberOf(visit.world, consult.TeacherMemberID).ImUser }
})

answer(getChangeTeachers, ({ CategoryID }, { world }) => {
  if (!cropOf(CategoryID)) throw refuse('作物不存在')
  return world.members.flatMap(({ TeacherInfo, Nickname, ImagePath }) =>
    TeacherInfo ? [{ TeacherID: TeacherInfo.TeacherID, Nickname, ImagePath }] : []
  )
})
answer(changeConsultTeacher, ({ NewTeacherID, TeacherID: _own, ...place }, visit) => {
  const { world, member } = visit
  const consult = openedBy(visit, place)
  if (consult?.TeacherMemberID !== member.MemberID || consult.ConsultStatusID === 3) throw refuse('您已不再服务该咨询')
  const next = NewTeacherID
    ? teacherBy(world, NewTeacherID)
    : chooseTeacher(world, consult.CategoryID, [member.MemberID])
  if (!next) throw refuse('暂无可更换的老师')
  const message = write(
    logOf(world, place),
    'ConsultMessageID',
    member,
    { type: 'system', format: 'text', body: `已为您更换为${next.Nickname}`, action: 'change' },
    {
      CategoryID: consult.CategoryID,
      ConsultMemberID: consult.MemberID,
      ConsultID: consult.ConsultID,
      MessageActionID: 10,
      IsRead: 1
    }
  )
  consult.former = [...(consult.former ?? []), { TeacherMemberID: member.MemberID, ChangeReasonID: 3 }]
  Object.assign(consult, { TeacherMemberID: next.MemberID, ConsultStatusID: 1, waitsSince: Date.now() })
  const record = { ...message, OldTeacherID: member.TeacherInfo!.TeacherID, NewTeacherID: next.TeacherInfo!.TeacherID }
  // The old teacher's app tells the farmer, and the service tells the new teacher.
  tellMember(world, member, next, { ...record, SessionDetail: { Wait: queueEntry(world, consult) } })
  return { ...record, TeacherImUser: next.ImUser }
})

answer(getOrCreateConsult, ({ CategoryID, TeacherID }, { world, member }): ConsultStart => {
  const crop = Number(CategoryID)
  if (!cropOf(crop)) throw refuse('作物不存在')
  const open = consults(world).find(
    consult => consult.MemberID === member.MemberID && consult.CategoryID === crop && consult.ConsultStatusID !== 3
  )
  const wished = TeacherID ? teacherBy(world, TeacherID) : undefined
  if (open) {
    const serving = memberOf(world, open.TeacherMemberID)
    if (wished && wished !== serving)
      return {
        ConsultID: open.ConsultID,
        TipsReason: 'OtherTeacher_In_Service',
        Tips: `${serving.Nickname}正在为您解答${cropOf(crop)!.CategoryName}的问题，请先完成当前咨询。`
      }
    return { ConsultID: open.ConsultID }
  }
  if (wished && !wished.TeacherInfo!.IsInWork)
    return { TipsReason: 'Teacher_NotIn_Work', Tips: `${wished.Nickname}现在不在服务时间，由其他老师为您服务？` }
  return { ConsultID: beginConsult(world, member.MemberID, crop, wished).ConsultID }
})

// Lists of consultations

const statuses = { 1: '排队中', 2: '咨询中', 3: '已完结' }
const statusesByFilter: Record<string, number[]> = {
  all: [1, 2, 3],
  wait: [1],
  ing: [2],
  end: [3],
  cancel: [],
  notend: [1, 2]
}

function itemOf(world: World, consult: Consult, isTeacher = true): ConsultListItem {
  const { ConsultID, MemberID, CategoryID, ConsultStatusID, time, UnreadCount } = consult
  const LastMessage = lastOf(world, consult)
  const { Nickname, ImagePath } = memberOf(world, MemberID)
  const { CategoryName, IconPath } = cropOf(CategoryID)!
  const TimeStr = ConsultStatusID === 1 ? showTime(time).replace(/(.+)前$/, '已等待$1') : showTime(time)
  return {
    ConsultID,
    CategoryID,
    CategoryName,
    IconPath,
    MemberID,
    Nickname,
    ImagePath,
    ConsultStatusID,
    ConsultStatus: statuses[ConsultStatusID],
    TimeStr,
    TimeTypeID: ConsultStatusID === 1 ? 1 : 2,
    UnreadCount: isTeacher ? queueEntry(world, consult).UnreadCount : UnreadCount,
    LastMessage: LastMessage && { ...LastMessage, MessageTypeID: 2, AddTime: showTime(time) }
  }
}

const consultsServedBy = (world: World, { MemberID }: Member, Status: string) =>
  conversations(world).filter(
    ({ TeacherMemberID, ConsultStatusID }) =>
      TeacherMemberID === MemberID && statusesByFilter[Status]?.includes(ConsultStatusID)
  )
/** The teacher's consultations in which the farmer waits for an answer. */
export const waitingFor = (world: World, teacher: Member) =>
  consultsServedBy(world, teacher, 'notend').filter(({ waitsSince }) => waitsSince)

answer(getTeacherConsultStat, (_params, { world, member }) => {
  const waiting = consultsServedBy(world, member, 'wait')
  return {
    WaitCount: waiting.length,
    ConsultCount: consultsServedBy(world, member, 'ing').length,
    TimeOutCount: waiting.filter(({ time }) => time < minutesAgo(2)).length
  }
})

answer(
  getTeacherConsults,
  ({ PageID, PageSize, Status, StartDate, EndDate, CategoryID = [], SearchMemberID = [] }, { world, member }) => {
    const crops = CategoryID.map(Number)
    const fits = ({ time, CategoryID: crop, MemberID }: Consult) =>
      (!StartDate || dateText(new Date(time)) >= StartDate.trim()) &&
      (!EndDate || dateText(new Date(time)) <= EndDate.trim()) &&
      (!crops.length || crops.includes(0) || crops.includes(crop)) &&
      (!SearchMemberID.length || SearchMemberID.map(Number).includes(MemberID))
    return page(consultsServedBy(world, member, Status).filter(fits), PageID, PageSize).map(consult =>
      itemOf(world, consult)
    )
  }
)
answer(getMyConsults, ({ StatusID, PageID, PageSize }, { world, member }) => {
  const fits = [[1, 2, 3], [1, 2], [3]][Number(StatusID)] ?? []
  return page(
    conversations(world).filter(
      ({ MemberID, ConsultStatusID }) => MemberID === member.MemberID && fits.includes(ConsultStatusID)
    ),
    PageID,
    PageSize
  ).map(consult => itemOf(world, consult, false))
})
answer(getConsultFilterItems, (_params, { world, member }) => {
  const own = consultsServedBy(world, member, 'all')
  return {
    CategoryList: [...new Set(own.map(({ CategoryID }) => CategoryID))].map(id => cropOf(id)!),
    MemberList: [...new Set(own.map(({ MemberID }) => MemberID))]
      .map(id => memberOf(world, id))
      .map(({ MemberID, Nickname, ImagePath }) => ({ MemberID, Nickname, ImagePath }))
  }
})

answer(getConsultQueue, (_params, { world, member }): ConsultQueue | [] => {
  const queue: Required<Pick<ConsultQueue, 'Wait' | 'Timeout' | 'LimitedReply' | 'Replied'>> = {
    Wait: [],
    Timeout: [],
    LimitedReply: [],
    Replied: []
  }
  const open = consultsServedBy(world, member, 'notend')
  for (const consult of open.toSorted((a, b) => b.time - a.time)) {
    const group =
      consult.ConsultStatusID === 1
        ? 'Wait'
        : !consult.waitsSince
          ? 'Replied'
          : consult.waitsSince < minutesAgo(teacherReplyMinutes)
            ? 'Timeout'
            : 'LimitedReply'
    queue[group].push(queueEntry(world, consult))
  }
  return open.length ? queue : []
})
answer(getEndedConsults, ({ PageID, PageSize }, { world, member }) =>
  page(consultsServedBy(world, member, 'end'), PageID, PageSize).map(consult => ({
    ...queueEntry(world, consult),
    TimeStr: showTime(consult.time),
    UnreadCount: 0
  }))
)

// Evaluation

answer(getEvaluateConfig, () => ({
  EvaluateItemList: ['专业水平', '服务态度', '回复速度'].map((EvaluateItemName, place) => ({
    EvaluateItemID: place + 1,
    EvaluateItemName,
    Score: 0
  })),
  IsEnableNextDesire: 1,
  NextDesireList: [
    { NextDesireID: 1, Name: '非常愿意' },
    { NextDesireID: 2, Name: '愿意' },
    { NextDesireID: 3, Name: '不愿意' }
  ]
}))
const evaluated = ({ world, member }: Visit, ConsultID: number) => {
  const consult = consults(world).find(
    each => each.ConsultID === Number(ConsultID) && [each.MemberID, each.TeacherMemberID].includes(member.MemberID)
  )
  if (!consult) throw refuse('咨询不存在')
  return consult
}
answer(
  getEvaluation,
  ({ ConsultID }, visit) =>
    evaluated(visit, ConsultID).evaluation ?? { EvaluateItemResult: [], EvaluateContent: '', NextDesireID: 0 }
)
answer(evaluateConsult, ({ ConsultID, EvaluateItemResult, EvaluateContent, NextDesireID }, visit) => {
  const consult = evaluated(visit, ConsultID)
  if (consult.evaluation) throw refuse('您已评价过该咨询')
  if (EvaluateItemResult.some(({ Score }) => Score < 1 || Score > 5)) throw refuse('请对专家进行打分')
  consult.evaluation = { EvaluateItemResult, EvaluateContent, NextDesireID: NextDesireID || 0 }
  for (const message of logOf(visit.world, { CategoryID: consult.CategoryID, ConsultMemberID: consult.MemberID })) {
    if (message.ConsultID === consult.ConsultID && Number(message.MessageActionID) === 8) message.EvaluateStatusID = 2
  }
})
