import type { InvoiceHead } from '../../src/api/money/invoice'
import type { OrderInvoiceState } from '../../src/api/orders/order'
import { money } from '../content/goods'
import { minutesAgo } from '../host/times'
import { perWorld, type World } from '../host/world'
import { titlesOf, titleOf } from './invoice'
import { isDone, processingTime } from './invoice-desk'
import { billOf, olderOrderID, findOrder, ordersOf, statusOf, type BookedOrder } from '../orders/order-book'
import { proofOf } from './proof'

/** An invoice that a member has applied for. It is issued after `processingTime`. */
export interface BookedInvoice {
  InvoiceID: number
  MemberID: number
  orders: number[]
  /** 1 ordinary electronic, 2 ordinary on paper, 3 special on paper, 4 special electronic */
  kind: number
  InvoiceItemTypeID: number
  title: Omit<InvoiceHead, 'InvoiceID' | 'IsDefault'>
  MobileNumber: string
  cents: number
  appliedAt: number
  /** true: the invoice is never issued */
  staysPending?: boolean
  isCancelled?: boolean
  /** a request to exchange or return the invoice */
  claim?: { isExchange: boolean; ReasonID: number; Memo: string; askedAt: number; staysPending?: boolean }
  /** id of the invoice that this one replaces */
  replaces?: number
}

export const isPaper = ({ kind }: Pick<BookedInvoice, 'kind'>) => kind === 2 || kind === 3
export const isSpecial = ({ kind }: Pick<BookedInvoice, 'kind'>) => kind > 2
export const isIssued = (world: World, { staysPending, appliedAt }: BookedInvoice) =>
  !staysPending && isDone(world, appliedAt)
export const isClaimDone = (world: World, { claim }: BookedInvoice) =>
  Boolean(claim && !claim.staysPending && isDone(world, claim.askedAt))
/**
 * Applications and requests have ids of their own, so that the app fails visibly if it confuses them with `InvoiceID`.
 */
export const applyID = ({ InvoiceID }: BookedInvoice) => InvoiceID + 40000
export const claimID = ({ InvoiceID }: BookedInvoice) => InvoiceID + 60000
export const issueTime = ({ appliedAt }: BookedInvoice) => appliedAt + processingTime

const firstInvoice = 330101
const person = { InvoiceTitle: '王大山', TitleTypeID: 1 }
const day = 24 * 60
/** The farmer's invoices, one of each kind and state. */
const initialInvoices: [orders: number[], kind: number, more?: Partial<BookedInvoice>][] = [
  [[4], 1, { title: person }],
  [[5, 6], 1],
  [[7], 2, { title: person }],
  [[8], 3],
  [[9], 4],
  [[10], 2, { title: person, staysPending: true }],
  [[11], 2, { claim: { isExchange: true, ReasonID: 1, Memo: '', askedAt: minutesAgo(day), staysPending: true } }],
  [[11], 2, { replaces: 6, staysPending: true }],
  [
    [12],
    1,
    { title: person, claim: { isExchange: true, ReasonID: 2, Memo: '请开合作社的抬头', askedAt: minutesAgo(5 * day) } }
  ],
  [[12], 1, { replaces: 8 }],
  [[13], 2, { claim: { isExchange: false, ReasonID: 2, Memo: '', askedAt: minutesAgo(2 * day), staysPending: true } }],
  [[14], 1, { title: person, claim: { isExchange: false, ReasonID: 1, Memo: '', askedAt: minutesAgo(4 * day) } }]
]

const centsOf = (world: World, orders: number[]) =>
  orders.reduce((sum, CoreOrderID) => sum + billOf(findOrder(world, CoreOrderID)!), 0)
const invoices = perWorld<BookedInvoice[]>(world =>
  initialInvoices.map(([places, kind, more], place) => {
    const orders = places.map(olderOrderID)
    return {
      InvoiceID: firstInvoice + place,
      MemberID: 1001,
      orders,
      kind,
      InvoiceItemTypeID: kind > 2 ? 2 : 1,
      title: titlesOf(world, 1001)[1]!,
      MobileNumber: '13800000001',
      cents: centsOf(world, orders),
      appliedAt: minutesAgo((place + 3) * day),
      ...more,
      ...(more?.replaces && {
        replaces: firstInvoice + more.replaces,
        appliedAt: minutesAgo(more.staysPending ? day : 5 * day)
      })
    }
  })
)

export function bookInvoice(
  world: World,
  facts: Omit<BookedInvoice, 'InvoiceID' | 'cents' | 'appliedAt'>
): BookedInvoice {
  const all = invoices(world)
  const invoice = {
    ...facts,
    InvoiceID: firstInvoice + all.length,
    cents: centsOf(world, facts.orders),
    appliedAt: Date.now()
  }
  all.push(invoice)
  return invoice
}

/** Returns the title of the invoice that was requested together with the order. */
export function orderedTitle(world: World, { MemberID, invoice }: BookedOrder): InvoiceHead | undefined {
  const proof = invoice?.ShowInvoiceTypeID === 4 ? proofOf(world, MemberID) : undefined
  return proof
    ? { InvoiceID: Number(invoice!.InvoiceID) || 0, ...titleOf(proof) }
    : titlesOf(world, MemberID).find(({ InvoiceID }) => InvoiceID === Number(invoice?.InvoiceID))
}
/** True while the invoice that was requested with the order waits until the order has been received. */
export const isOrdered = (order: BookedOrder) =>
  Boolean(order.invoice?.IsApplyInvoice) && !order.finishedAt && !order.cancelledAt

/**
 * Returns a member's invoices, newest first, without cancelled ones. First creates the invoices that were requested
 * with finished orders.
 */
export function invoicesOf(world: World, MemberID: number): BookedInvoice[] {
  for (const order of ordersOf(world, MemberID)) {
    const title = order.invoice?.IsApplyInvoice && order.finishedAt ? orderedTitle(world, order) : undefined
    if (!title || invoices(world).some(({ orders }) => orders.includes(order.CoreOrderID))) continue
    const { ShowInvoiceTypeID = 1, InvoiceDetail: { InvoiceItemTypeID = 1, MobileNumber = '' } = {} } = order.invoice!
    bookInvoice(world, {
      MemberID,
      orders: [order.CoreOrderID],
      kind: Number(ShowInvoiceTypeID),
      InvoiceItemTypeID: Number(InvoiceItemTypeID),
      title,
      MobileNumber
    })
  }
  return invoices(world)
    .filter(invoice => invoice.MemberID === MemberID && !invoice.isCancelled)
    .sort((a, b) => b.appliedAt - a.appliedAt)
}

/** The invoices of an order, without returned ones. An exchanged invoice is listed as well as its replacement. */
export const invoicesOfOrder = (world: World, { MemberID, CoreOrderID }: BookedOrder) =>
  invoicesOf(world, MemberID).filter(
    invoice =>
      invoice.orders.includes(CoreOrderID) && (invoice.claim?.isExchange !== false || !isClaimDone(world, invoice))
  )

/** Returns why an order cannot be invoiced now, or an empty text. It is possible for 30 days after the order is finished. */
export function whyNoInvoice(order: BookedOrder): string {
  const { finishedAt } = order
  if (!finishedAt) return '订单完成后可申请开票'
  if (billOf(order) <= 0) return '订单没有可开票的金额'
  return Date.now() - finishedAt > 30 * day * 60000 ? '订单完成已超过30天，不能申请开票' : ''
}

export function invoiceStateOf(world: World, order: BookedOrder): OrderInvoiceState {
  if (order.kind === 'points' || order.kind === 'gift' || statusOf(order) === 7) return {}
  if (isOrdered(order)) return { ShowInvoiceDetailBtn: 1, InvoiceIDList: [], InvoiceApplyID: order.CoreOrderID }
  const held = invoicesOfOrder(world, order)
  if (held.length)
    return {
      ShowInvoiceDetailBtn: 1,
      InvoiceIDList: held.filter(invoice => isIssued(world, invoice)).map(({ InvoiceID }) => InvoiceID),
      InvoiceApplyID: applyID(held[0]!)
    }
  const CanNotApplyInvoiceReason = whyNoInvoice(order)
  return order.finishedAt
    ? {
        ShowApplyInvoiceBtn: 1,
        CanApplyInvoice: CanNotApplyInvoiceReason ? 0 : 1,
        CanNotApplyInvoiceReason,
        InvoiceAmount: money(billOf(order) / 100)
      }
    : {}
}
