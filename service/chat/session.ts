import type { ChatMessage, LastMessage, MessageSendReply } from '../../src/api/chat/message'
import {
  evaluateSession,
  getAppliedInvoices,
  getCartGoodsView,
  getSessionDetail,
  getSessionEvaluateConfig,
  getSessionEvaluation,
  getSessionMessages,
  getSessionUnread,
  readSessionMessages,
  recognizeSessionAudio,
  revokeSessionMessages,
  sendSessionAudio,
  sendSessionCard,
  sendSessionPicture,
  sendSessionText,
  sendSessionVideo,
  type CardIDs,
  type InvoiceCard,
  type OrderCard,
  type SessionCard
} from '../../src/api/chat/session'
import type { ConsultEvaluation } from '../../src/api/chat/consult'
import type { InvoiceHistoryEntry } from '../../src/api/money/issued-invoice'
import { $formatDateTimeS } from '../../src/utils/dates'
import { goodsOfService, infoOf } from '../orders/after-sales'
import { cartOf } from '../orders/cart'
import { keyOf, messagesNear, recall, write, type Log } from './chat-log'
import { goodsCard } from './consult'
import { findGoods, yuan } from '../content/goods'
import { member as person, type Member } from '../content/members'
import { inHours } from '../content/promotions'
import { couponFacts, couponsOf } from '../goods/coupon'
import { savedGoods } from '../goods/favourite'
import { answer, page, refuse } from '../host/answer'
import { minutesAgo } from '../host/times'
import { perWorld, type World } from '../host/world'
import { invoicesOf } from '../money/invoice-book'
import { historyOf } from '../money/issued-invoice'
import { carrier, parcelsOf } from '../orders/logistics'
import { addressOf, isPresent, listeners, tellMember } from './messaging'
import { findOrder, ordersOf, statusNames, statusOf, type BookedOrder } from '../orders/order-book'
import { topics } from '../goods/promotion'
import { keepFile, keepPicture } from '../member/upload'
import { servicesOf } from '../orders/work-orders'

/** The customer service: one chat for each member, and a staff member who answers after a few seconds. */

const staff = { ...person(9001, '', '客服小禾'), ImUser: 'KeFu9001' }

interface Chat {
  log: Log
  /** the app that the member uses */
  SystemID: number
  /** id of the current or the last conversation */
  ConsultID: number
  isEnded: boolean
  mutedUntil: number
  evaluations: Map<number, ConsultEvaluation>
}
const chats = perWorld(() => new Map<number, Chat>())

const addresses = ({ ImUser }: Member) => ({ CustomerImUser: ImUser, AdminImUser: staff.ImUser })

type Body = Parameters<typeof write>[3]
/** Adds a message of the member (`isOwn`) or of the staff to the log. */
function addMessage(
  chat: Chat,
  member: Member,
  isOwn: boolean,
  body: Body,
  more: Partial<ChatMessage> = {},
  time = Date.now()
): ChatMessage {
  const { MemberID, Nickname, ImagePath } = isOwn ? member : staff
  const CustomerID = isOwn ? MemberID : 0
  return write(
    chat.log,
    'ConsultMessageID',
    isOwn ? member : staff,
    body,
    {
      CustomerID,
      MessageSender: { CustomerID, Nickname, ImagePath },
      ConsultCustomerID: member.MemberID,
      SystemID: chat.SystemID,
      ConsultID: chat.ConsultID,
      // The content of a card is only in MessageBody.
      ...(body.format === 'card' && { MessageContent: '' }),
      ...more
    },
    time
  )
}
const text = (body: string): Body => ({ format: 'text', body })
const card = (body: SessionCard): Body => ({ format: 'card', body })
const system = (body: string): Body => ({ type: 'system', format: 'text', body })

/** Ends the conversation. The member can then evaluate it. */
const endConversation = (chat: Chat, member: Member, time?: number) => {
  chat.isEnded = true
  return addMessage(
    chat,
    member,
    false,
    system('本次服务已结束，感谢您的咨询'),
    { MessageTypeID: 1, MessageActionID: 8, EvaluateStatusID: 1, IsRead: 1 },
    time
  )
}

function chatOf(world: World, member: Member): Chat {
  const existing = chats(world).get(member.MemberID)
  if (existing) return existing
  const chat: Chat = {
    log: [],
    SystemID: 0,
    ConsultID: 8800 + member.MemberID,
    isEnded: true,
    mutedUntil: 0,
    evaluations: new Map()
  }
  chats(world).set(member.MemberID, chat)
  const sent = ordersOf(world, member.MemberID).find(order => parcelsOf(order).length)
  if (!sent || member.MemberID !== 1001) return chat
  const turns: [isOwn: boolean, body: Body, minutes: number][] = [
    [true, text('我买的诱虫板发货了吗？'), 2000],
    [true, card(orderCard(sent)), 1999],
    [false, text('已经发出了，点开可以看到哪里了。'), 1996],
    [false, card(logisticsCard(sent)), 1996],
    [true, text('好的，谢谢'), 1990]
  ]
  for (const [isOwn, body, minutes] of turns) addMessage(chat, member, isOwn, body, { IsRead: 1 }, minutesAgo(minutes))
  endConversation(chat, member, minutesAgo(1985)).EvaluateStatusID = 2
  chat.evaluations.set(chat.ConsultID, {
    EvaluateItemResult: scores.map(item => ({ ...item, Score: 5 })),
    EvaluateContent: '回复很快',
    NextDesireID: 0
  })
  chat.ConsultID++
  chat.isEnded = false
  addMessage(chat, member, true, text('上次的发票开好了吗？'), { IsRead: 1 }, minutesAgo(366))
  addMessage(chat, member, false, card(invoiceFile(world, member)!), { IsRead: 1 }, minutesAgo(361))
  addMessage(chat, member, false, text('好的，发票已经开好，请在发票中心查看。'), { IsRead: 1 }, minutesAgo(360))
  return chat
}

/** The newest message and the unread count, for the message list. */
export function newestOf(
  world: World,
  member: Member
): { time: number; UnreadCount: number; LastMessage: LastMessage } | undefined {
  const { log } = chatOf(world, member)
  const last = log.at(-1)
  if (!last) return undefined
  const { MessageFormatID = 1, MessageBody, ResourceDuration, MessageSender, AddTime } = last
  return {
    time: new Date(AddTime!.replace(' ', 'T')).getTime(),
    UnreadCount: log.filter(({ CustomerID, IsRead }) => !CustomerID && !Number(IsRead)).length,
    LastMessage: {
      MessageFormatID,
      MessageContent: MessageBody.body,
      ResourceDuration,
      Nickname: MessageSender!.Nickname
    }
  }
}

// Cards

function orderCard(order: BookedOrder): OrderCard {
  return {
    CardType: 'CoreOrder',
    CoreOrderID: order.CoreOrderID,
    CoreOrderStatus: statusNames[statusOf(order)],
    AddTime: $formatDateTimeS(order.placedAt),
    GoodsTotalCount: order.lines.reduce((sum, { count }) => sum + count, 0),
    OrderGoodsList: order.lines.map(({ GoodsID, count, finalPrice }) => {
      const { product, goods } = findGoods(GoodsID)!
      return {
        GoodsImagePath: goods.ThumbImagePath,
        GoodsAliasName: product.name,
        GoodsAttribute: goods.values,
        GoodsCount: count,
        ...(order.kind === 'points' ? { ScoreFinalPrice: order.points } : { FinalPrice: yuan(finalPrice) })
      }
    })
  }
}
const logisticsCard = (order: BookedOrder): SessionCard => ({
  CardType: 'Logistics',
  CoreOrderID: order.CoreOrderID,
  LogoPath: 'static/logistics.png',
  WaybillNumber: parcelsOf(order)[0]!.WaybillNumber,
  ...carrier
})

const invoicesFor = (world: World, { MemberID }: Member) =>
  invoicesOf(world, MemberID).map(invoice => historyOf(world, invoice))
const invoiceCard = ({
  InvoiceID,
  InvoiceStyleID = 1,
  InvoiceTitle = '',
  InvoiceAmount = '',
  AddTime = '',
  InvoiceStatus
}: InvoiceHistoryEntry): InvoiceCard => ({
  CardType: 'Invoice',
  InvoiceID,
  InvoiceStyleID,
  InvoiceTitle,
  InvoiceAmount,
  IssueDate: AddTime.slice(0, 10),
  InvoiceStatus
})
/** A card with the newest electronic invoice that has been issued. */
function invoiceFile(world: World, member: Member): InvoiceCard | undefined {
  const invoice = invoicesFor(world, member).find(
    ({ InvoiceStyleID, InvoiceStatus }) => InvoiceStyleID === 2 && InvoiceStatus === '已开票'
  )
  return (
    invoice && { ...invoiceCard(invoice), CardType: 'InvoiceExtension', InvoiceFilePath: 'static/invoice_sheet.png' }
  )
}

function cardOf(world: World, member: Member, CardType: string, ids: CardIDs): SessionCard {
  const order = findOrder(world, ids.CoreOrderID ?? 0)
  const service = servicesOf(world, member.MemberID).find(({ WorkOrderID }) => WorkOrderID === Number(ids.WorkOrderID))
  const invoice = invoicesFor(world, member).find(({ InvoiceID }) => InvoiceID === Number(ids.InvoiceID))
  if (CardType === 'Goods') {
    const points = findGoods(ids.GoodsID ?? 0)?.product.points
    return { ...goodsCard(ids.GoodsID ?? 0), ScorePrice: points ?? 0 }
  }
  if (CardType === 'CoreOrder' && order?.MemberID === member.MemberID) return orderCard(order)
  if (CardType === 'Invoice' && invoice) return invoiceCard(invoice)
  if (CardType === 'WorkOrder' && service) {
    const { WorkOrderID, WorkOrderTypeID, Message, AddTime } = infoOf(world, service)
    return {
      CardType,
      WorkOrderID,
      WorkOrderTypeID,
      WorkOrderGoodsList: goodsOfService(world, service).map(({ GoodsImagePath }) => ({ GoodsImagePath })),
      Summary: Message,
      AddTime
    }
  }
  throw refuse('发送的内容不存在')
}

// The staff's answers

const topicCard = (): SessionCard => {
  const { PromotionID, PromotionTypeID, MasterImagePath, TopicTitle } = topics[14][0]!
  return {
    CardType: 'PromotionTopic',
    PromotionID,
    PromotionTypeID,
    MasterImagePath,
    TopicTitle,
    StartTime: inHours(-48).slice(0, 10),
    EndTime: inHours(240).slice(0, 10)
  }
}
function parcelTurns(
  world: World,
  member: Member,
  order = ordersOf(world, member.MemberID).find(each => parcelsOf(each).length)
): Body[] {
  if (!order) return [text('请把订单发给我，我帮您查一下。')]
  return parcelsOf(order).length
    ? [text('包裹在路上了，点开可以看到哪里了。'), card(logisticsCard(order))]
    : [text('这个订单还没有发出，仓库正在备货，发出后会通知您。')]
}
/** The staff's answers, by words in the member's message. */
const replies: [RegExp, (world: World, member: Member) => Body[]][] = [
  [/物流|快递|发货|到哪|没到|订单|化肥/, parcelTurns],
  [
    /发票/,
    (world, member) => {
      const file = invoiceFile(world, member)
      return file ? [card(file), text('发票在这里，可以下载保存。')] : [text('您可以在“我的发票”里申请开票。')]
    }
  ],
  [
    /优惠|券/,
    (world, member) => {
      const coupon = couponsOf(world, member.MemberID)[0]
      return coupon
        ? [text('您有一张优惠券还没有用：'), card({ CardType: 'Coupon', ...couponFacts(coupon) })]
        : [text('优惠券可以在领券中心领取。')]
    }
  ],
  [/活动|便宜|打折/, () => [text('这个活动正在进行，量大更便宜：'), card(topicCard())]]
]
const isGoodbye = (words: string) => /再见|结束|没事了/.test(words)
const isInsult = (words: string) => /骗子/.test(words)

function answerLater(world: World, member: Member, chat: Chat, message: ChatMessage): void {
  if (!isPresent(world, member)) return
  const tell = (record: object) => tellMember(world, staff, member, { ...record, ...addresses(member) })
  setTimeout(() => tell({ ...message, actionType: 'read' }), 1000)
  setTimeout(() => {
    const words = String(
      message.AudioContent || (typeof message.MessageContent === 'string' ? message.MessageContent : '')
    )
    if (isInsult(words)) {
      chat.mutedUntil = Date.now() + 600000
      tell(
        addMessage(chat, member, false, system('您的发言不当，已被禁言10分钟'), {
          MessageTypeID: 1,
          MessageActionID: 9
        })
      )
    } else if (isGoodbye(words)) tell(endConversation(chat, member))
    else {
      const order = (message.MessageBody.body as Partial<OrderCard>).CoreOrderID
      const turns = order
        ? parcelTurns(world, member, findOrder(world, order))
        : (replies.find(([word]) => word.test(words))?.[1](world, member) ?? [text('收到，我马上为您核实，请稍等。')])
      for (const body of turns) tell(addMessage(chat, member, false, body))
    }
  }, 2500)
}

/** The member's phone reports which messages have been read. */
listeners.set(addressOf(staff), (world, member, { actionType, ConsultMessageID }) => {
  if (actionType !== 'read') return
  for (const message of chatOf(world, member).log)
    if (!message.CustomerID && keyOf(message) <= Number(ConsultMessageID)) message.IsRead = 1
})

function send(world: World, member: Member, body: Body, more: Partial<ChatMessage> = {}): MessageSendReply {
  const chat = chatOf(world, member)
  const isNew = chat.isEnded
  if (isNew) Object.assign(chat, { ConsultID: chat.ConsultID + 1, isEnded: false })
  const notice = isNew
    ? addMessage(chat, member, false, system(`${staff.Nickname}为您服务`), {
        MessageTypeID: 1,
        MessageActionID: 1,
        IsRead: 1
      })
    : undefined
  const message = addMessage(chat, member, true, body, more)
  answerLater(world, member, chat, message)
  return {
    ...message,
    ...addresses(member),
    ...(notice && {
      HasSystemMessage: 1,
      SystemConsultMessageID: keyOf(notice),
      SystemMessageActionID: 1,
      SystemMessageBody: { type: 'system' as const, body: String(notice.MessageContent) }
    })
  }
}

answer(getSessionDetail, ({ CustomerSystemID }, { world, member }) => {
  const { ConsultID, mutedUntil } = Object.assign(chatOf(world, member), { SystemID: Number(CustomerSystemID) })
  return { ConsultID, IsProhibitedCustomer: mutedUntil > Date.now() ? 1 : 0, ...addresses(member) }
})
answer(getSessionUnread, (_query, { world, member }) => ({ UnreadCount: newestOf(world, member)?.UnreadCount ?? 0 }))
answer(getSessionMessages, ({ BeforeMessageID }, { world, member }) => ({
  List: messagesNear(chatOf(world, member).log, { BeforeMessageID, AfterMessageID: '' })
}))

answer(sendSessionText, ({ Content, QuoteMessageID }, { world, member }) => {
  if (chatOf(world, member).mutedUntil > Date.now()) throw refuse('您已被禁止咨询')
  if (/微信|加我/.test(Content)) throw refuse('消息包含违规内容，请修改后发送')
  return send(world, member, text(Content), { QuoteMessageID })
})
answer(sendSessionPicture, async ({ pic }, { world, member }) =>
  send(world, member, { format: 'picture', body: (await keepPicture(world, pic)).FilePath })
)
answer(sendSessionVideo, async ({ pic, ResourceDuration, ...fields }, { world, member }) => {
  const ThumbImagePath = (await keepPicture(world, pic)).FilePath
  const body = await keepFile(world, (fields as Record<string, unknown>).video, 'video')
  return send(world, member, { format: 'video', body, ThumbImagePath }, { ResourceDuration: Number(ResourceDuration) })
})
answer(sendSessionAudio, async ({ ResourceDuration, AudioContent, ...fields }, { world, member }) => {
  const body = await keepFile(world, (fields as Record<string, unknown>).audio, 'audio')
  return send(world, member, { format: 'audio', body }, { ResourceDuration: Number(ResourceDuration), AudioContent })
})
answer(sendSessionCard, ({ CardType, ...ids }, { world, member }) =>
  send(world, member, card(cardOf(world, member, CardType, ids)))
)

answer(revokeSessionMessages, ({ ConsultMessageIDList }, { world, member }) => {
  const { log } = chatOf(world, member)
  const own = log.find(
    message => message.CustomerID === member.MemberID && keyOf(message) === Number(ConsultMessageIDList[0])
  )
  if (!own) throw refuse('只能撤回自己的消息')
  const MessageBody = recall(log, ConsultMessageIDList, member)
  return {
    ...own,
    MessageBody,
    MessageContent: MessageBody.body,
    MessageTypeID: 1,
    MessageActionID: 0,
    ...addresses(member)
  }
})
answer(recognizeSessionAudio, ({ ConsultMessageID }, { world, member }) => ({
  // There is no speech recognition: recordings without a text get this one.
  AudioContent:
    chatOf(world, member).log.find(message => keyOf(message) === Number(ConsultMessageID))?.AudioContent ||
    '我的化肥到哪里了？'
}))
answer(readSessionMessages, ({ ConsultMessageID }, { world, member }) => {
  for (const message of chatOf(world, member).log)
    if (message.CustomerID && keyOf(message) <= (Number(ConsultMessageID) || Infinity)) message.IsRead = 1
})

// Evaluation

const scores = ['服务态度', '回复速度', '解决问题'].map((EvaluateItemName, place) => ({
  EvaluateItemID: place + 1,
  EvaluateItemName,
  Score: 0
}))
answer(getSessionEvaluateConfig, () => ({ EvaluateItemList: scores, IsEnableNextDesire: 0, NextDesireList: [] }))
answer(
  getSessionEvaluation,
  ({ ConsultID }, { world, member }) =>
    chatOf(world, member).evaluations.get(Number(ConsultID)) ?? {
      EvaluateItemResult: [],
      EvaluateContent: '',
      NextDesireID: 0
    }
)
answer(evaluateSession, ({ ConsultID, EvaluateItemResult, EvaluateContent, NextDesireID }, { world, member }) => {
  const { log, evaluations } = chatOf(world, member)
  const ended = log.find(message => message.ConsultID === Number(ConsultID) && message.MessageActionID === 8)
  if (!ended) throw refuse('服务不存在')
  if (evaluations.has(ended.ConsultID!)) throw refuse('您已评价过本次服务')
  if (EvaluateItemResult.some(({ Score }) => Score < 1 || Score > 5)) throw refuse('请对客服进行打分')
  evaluations.set(ended.ConsultID!, { EvaluateItemResult, EvaluateContent, NextDesireID: NextDesireID || 0 })
  ended.EvaluateStatusID = 2
})

// Lists from which the member chooses a card

answer(getCartGoodsView, (_query, { world, member }) => ({
  List: savedGoods([...new Set(cartOf(world, member.MemberID).map(({ GoodsID }) => GoodsID))])
}))
answer(getAppliedInvoices, ({ PageID, PageSize, Keywords }, { world, member }) => ({
  List: page(
    invoicesFor(world, member).filter(({ InvoiceTitle }) => InvoiceTitle!.includes(String(Keywords ?? '').trim())),
    PageID,
    PageSize
  )
}))
