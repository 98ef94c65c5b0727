import { getInvoiceStat, type InvoiceHead } from '../../src/api/money/invoice'
import {
  applyNewInvoice,
  applyReturn,
  cancelExchange,
  cancelInvoice,
  cancelReturn,
  exchangeInvoice,
  getExchangeDetail,
  getExchangedInvoices,
  getExchangeReasons,
  getFinishList,
  getGoodsOfOrder,
  getHasApplyList,
  getInvoiceControl,
  getInvoiceDetail,
  getInvoicesOfOrder,
  getIssuedInvoices,
  getOrderInvoice,
  getOrdersOfInvoice,
  getReplacedInvoices,
  getReturnAddress,
  getReturnDetail,
  getReturnedInvoices,
  getReturnReasons,
  getWaitApplyList,
  getWaitingInvoices,
  modifyOrderInvoice,
  queryApplyOptions,
  type InvoiceApplicationInfo,
  type InvoiceDelivery,
  type InvoiceHistoryEntry,
  type InvoiceOrderEntry,
  type InvoiceRequest,
  type IssuedInvoice
} from '../../src/api/money/issued-invoice'
import { isMobileNumber } from '../../src/utils/member/mobile-number'
import { ownOrder } from '../orders/consignee'
import { answer, page, refuse } from '../host/answer'
import type { World } from '../host/world'
import { itemTypes, showTypes, titlesOf } from './invoice'
import {
  applyID,
  bookInvoice,
  claimID,
  invoicesOf,
  invoicesOfOrder,
  isClaimDone,
  isIssued,
  isOrdered,
  isPaper,
  isSpecial,
  issueTime,
  orderedTitle,
  whyNoInvoice,
  type BookedInvoice
} from './invoice-book'
import { yuan } from '../content/goods'
import { isFound, linesOf, timeOf } from '../orders/order'
import { billOf, findOrder, ordersOf, statusOf, type BookedOrder } from '../orders/order-book'
import { optionsFor, proofOf } from './proof'

answer(getInvoiceStat, (_params, { world, member: { MemberID } }) => ({
  WaitCount: waitingOrders(world, MemberID).filter(order => !whyNoInvoice(order)).length,
  InvoicedCount: listed(world, MemberID).issued.length,
  InvoiceTitleCount: titlesOf(world, MemberID).length,
  IsCanSpecialInvoice: 1 as const,
  Proof: proofOf(world, MemberID) ?? {}
}))
answer(queryApplyOptions, (_params, { world, member }) => ({
  InvoiceShowTypeList: showTypes,
  InvoiceItemTypeList: itemTypes.map(({ InvoiceItemTypeID, InvoiceItemType }) => ({
    InvoiceItemID: InvoiceItemTypeID,
    InvoiceItem: InvoiceItemType
  })),
  ...optionsFor(world, member.MemberID)
}))

// Orders: without an invoice, with an application, and with an issued invoice

/** Orders without an invoice. Those that can be invoiced now come first. */
const waitingOrders = (world: World, MemberID: number) =>
  ordersOf(world, MemberID)
    .filter(
      order =>
        order.paidAt &&
        statusOf(order) !== 7 &&
        billOf(order) > 0 &&
        !isOrdered(order) &&
        !invoicesOfOrder(world, order).length
    )
    .sort((a, b) => Number(Boolean(whyNoInvoice(a))) - Number(Boolean(whyNoInvoice(b))))

const entryOf = (
  world: World,
  order: BookedOrder,
  InvoiceDetail: InvoiceOrderEntry['InvoiceDetail'] = {}
): InvoiceOrderEntry => ({
  CoreOrderDetail: {
    CoreOrderID: order.CoreOrderID,
    IsCanApply: whyNoInvoice(order) ? 0 : 1,
    InvoiceStatusTips: whyNoInvoice(order) || '可申请开票',
    CanApplyInvoiceAmount: yuan(billOf(order)),
    RealPayAmount: yuan(order.amounts.payment),
    AddTime: timeOf(order.placedAt),
    TotalGoodsCount: order.lines.reduce((sum, { count }) => sum + count, 0)
  },
  InvoiceDetail,
  OrderGoodsList: linesOf(world, order).map(line => ({ ...line, CoreOrderID: order.CoreOrderID }))
})
answer(getWaitApplyList, ({ PageID, PageSize, Keywords }, { world, member }) => ({
  IsCanCombineInvoice: 1,
  CoreOrderList: page(
    waitingOrders(world, member.MemberID).filter(order => isFound(order, Keywords)),
    PageID,
    PageSize
  ).map(order => entryOf(world, order))
}))
/** The orders whose newest invoice has been issued or, without `areIssued`, is pending. */
const invoicedOrders = (world: World, MemberID: number, Keywords: string, areIssued: boolean) =>
  ordersOf(world, MemberID)
    .filter(order => isFound(order, Keywords))
    .flatMap(order => {
      const [invoice] = invoicesOfOrder(world, order)
      if (!invoice)
        return !areIssued && isOrdered(order)
          ? [entryOf(world, order, { AddTime: timeOf(order.placedAt), InvoiceAmount: yuan(billOf(order)) })]
          : []
      return isIssued(world, invoice) === areIssued
        ? [
            entryOf(world, order, {
              AddTime: timeOf(invoice.appliedAt),
              IssueTime: timeOf(issueTime(invoice)),
              InvoiceAmount: yuan(invoice.cents)
            })
          ]
        : []
    })
answer(getHasApplyList, ({ PageID, PageSize, Keywords }, { world, member }) => ({
  CoreOrderList: page(invoicedOrders(world, member.MemberID, Keywords, false), PageID, PageSize)
}))
answer(getFinishList, ({ PageID, PageSize, Keywords }, { world, member }) => ({
  CoreOrderList: page(invoicedOrders(world, member.MemberID, Keywords, true), PageID, PageSize)
}))

// Applications

/** Checks an application and returns the values of the invoice. */
function checkApplication(
  world: World,
  MemberID: number,
  {
    InvoiceTypeID,
    InvoiceStyleID,
    InvoiceItemTypeID,
    TitleTypeID,
    InvoiceTitle = '',
    TaxpayerCode,
    MobileNumber = ''
  }: InvoiceRequest
) {
  const kind =
    Number(InvoiceTypeID) === 2 ? (Number(InvoiceStyleID) === 1 ? 3 : 4) : Number(InvoiceStyleID) === 1 ? 2 : 1
  if (!InvoiceTitle) throw refuse('请选择发票抬头')
  if (kind > 2 && Number(TitleTypeID) !== 2) throw refuse('专用发票只能开给公司')
  if (kind > 2 && proofOf(world, MemberID)?.ProofStatusID !== 3) throw refuse('您的专票资质尚未审核通过')
  if (kind !== 2 && kind !== 3 && !isMobileNumber(MobileNumber)) throw refuse('请填写正确手机号')
  const savedTitle = titlesOf(world, MemberID).find(title => title.InvoiceTitle === InvoiceTitle)
  return {
    MemberID,
    kind,
    InvoiceItemTypeID: Number(InvoiceItemTypeID) || 1,
    MobileNumber,
    title: { ...savedTitle, InvoiceTitle, TitleTypeID: Number(TitleTypeID), TaxpayerCode }
  }
}
const tipsFor = (invoice: BookedInvoice) => ({
  ApplyInvoiceTips: isPaper(invoice) ? '申请成功，纸质发票开具后将邮寄给您，请注意查收。' : ''
})

answer(applyNewInvoice, ({ CoreOrderID, ...request }, { world, member: { MemberID } }) => {
  const orders = CoreOrderID.map(id => ownOrder(world, MemberID, id))
  if (!orders.length || orders.some(order => whyNoInvoice(order) || invoicesOfOrder(world, order).length))
    throw refuse('订单已申请过发票，或暂时不能申请')
  return tipsFor(
    bookInvoice(world, {
      ...checkApplication(world, MemberID, request),
      orders: orders.map(order => order.CoreOrderID)
    })
  )
})
answer(
  exchangeInvoice,
  ({ InvoiceID, ExchangeReasonID, Memo, useInvoiceStyleID: _style, ...request }, { world, member: { MemberID } }) => {
    const old = claimable(world, MemberID, InvoiceID)
    const wanted = checkApplication(world, MemberID, request)
    old.claim = { isExchange: true, ReasonID: Number(ExchangeReasonID), Memo, askedAt: Date.now() }
    return tipsFor(bookInvoice(world, { ...wanted, orders: old.orders, replaces: old.InvoiceID }))
  }
)

const contentOf = (id: unknown) =>
  itemTypes.find(({ InvoiceItemTypeID }) => InvoiceItemTypeID === Number(id))?.InvoiceItemType ?? ''
answer(getOrderInvoice, ({ CoreOrderID }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  if (!isOrdered(order)) {
    const waiting = invoicesOfOrder(world, order).find(invoice => !isIssued(world, invoice))
    if (!waiting) throw refuse('订单没有待开的发票')
    const { RealName, MobileNumber } = deliveryOf(world, waiting)
    return { InvoiceDetail: { ...infoOf(world, waiting), RealName, MobileNumber, CanModify: 0 } }
  }
  const { ShowInvoiceTypeID = 1, InvoiceDetail: { InvoiceItemTypeID = 1, MobileNumber = '' } = {} } = order.invoice!
  const kind = Number(ShowInvoiceTypeID)
  const { RegisterAddress, RegisterPhoneNumber, ...title }: Partial<InvoiceHead> = orderedTitle(world, order) ?? {}
  return {
    InvoiceDetail: {
      ...title,
      Address: RegisterAddress,
      PhoneNumber: RegisterPhoneNumber,
      TitleTypeID: Number(title.TitleTypeID),
      InvoiceShowTypeID: kind,
      InvoiceStyle: isPaper({ kind }) ? '纸质' : '电子',
      InvoiceType: isSpecial({ kind }) ? '专用发票' : '普通发票',
      InvoiceItemTypeID: Number(InvoiceItemTypeID),
      InvoiceItemType: contentOf(InvoiceItemTypeID),
      InvoiceAmount: yuan(billOf(order)),
      AddTime: timeOf(order.placedAt),
      InvoiceStatusID: 1,
      RealName: order.consignee.RealName,
      MobileNumber,
      CanModify: 1
    }
  }
})
answer(
  modifyOrderInvoice,
  ({ CoreOrderID, InvoiceFrom, InvoiceID, ShowInvoiceTypeID, InvoiceDetail }, { world, member }) => {
    const order = ownOrder(world, member.MemberID, CoreOrderID)
    if (!isOrdered(order)) throw refuse('发票已开具，不能修改')
    order.invoice = {
      IsApplyInvoice: 1,
      ShowInvoiceTypeID: Number(ShowInvoiceTypeID),
      InvoiceFrom,
      InvoiceID,
      InvoiceDetail: { ...InvoiceDetail, InvoiceItemTypeID: Number(InvoiceDetail.InvoiceItemTypeID) }
    }
  }
)

// Invoices and their state

function ownInvoice(world: World, MemberID: number, isIt: (invoice: BookedInvoice) => boolean): BookedInvoice {
  const invoice = invoicesOf(world, MemberID).find(isIt)
  if (!invoice) throw refuse('发票不存在')
  return invoice
}
function claimable(world: World, MemberID: number, InvoiceID: number | string): BookedInvoice {
  const invoice = ownInvoice(world, MemberID, each => each.InvoiceID === Number(InvoiceID))
  if (!isIssued(world, invoice) || invoice.claim) throw refuse('这张发票正在处理中，请勿重复申请')
  return invoice
}

function listed(world: World, MemberID: number) {
  const all = invoicesOf(world, MemberID)
  return {
    issued: all.filter(invoice => isIssued(world, invoice) && !invoice.claim),
    waiting: all.filter(invoice => !isIssued(world, invoice) && !invoice.replaces),
    exchanged: all.filter(({ claim }) => claim?.isExchange),
    returned: all.filter(({ claim }) => claim?.isExchange === false)
  }
}
const descriptionOf = (invoice: BookedInvoice) => ({
  InvoiceStyleID: isPaper(invoice) ? 1 : 2,
  InvoiceTypeID: isSpecial(invoice) ? 2 : 1,
  InvoiceStyle: isPaper(invoice) ? '纸质' : '电子',
  InvoiceType: isSpecial(invoice) ? '专用发票' : '普通发票',
  InvoiceItemType: contentOf(invoice.InvoiceItemTypeID),
  InvoiceTitle: invoice.title.InvoiceTitle,
  TaxpayerCode: invoice.title.TaxpayerCode ?? '',
  InvoiceAmount: yuan(invoice.cents)
})
export function historyOf(world: World, invoice: BookedInvoice): InvoiceHistoryEntry {
  const { claim, appliedAt, InvoiceID, replaces } = invoice
  const isDone = isClaimDone(world, invoice)
  const entry = {
    ...descriptionOf(invoice),
    InvoiceID,
    InvoiceApplyID: applyID(invoice),
    AddTime: timeOf(claim?.askedAt ?? appliedAt)
  }
  if (!claim)
    return {
      ...entry,
      InvoiceStatus: isIssued(world, invoice) ? '已开票' : '待开票',
      isOverExchange: Boolean(replaces),
      isOverReturn: false
    }
  return claim.isExchange
    ? {
        ...entry,
        InvoiceExchangeID: claimID(invoice),
        InvoiceExchangeStatusID: isDone ? 2 : 1,
        InvoiceExchangeStatus: isDone ? '已换开' : '换开中'
      }
    : {
        ...entry,
        InvoiceReturnID: claimID(invoice),
        InvoiceReturnStatusID: isDone ? 2 : 1,
        InvoiceReturnStatus: isDone ? '已退回' : '退回中'
      }
}
const successorOf = (world: World, { MemberID, InvoiceID }: BookedInvoice) =>
  ownInvoice(world, MemberID, ({ replaces }) => replaces === InvoiceID)

for (const [list, name] of [
  [getIssuedInvoices, 'issued'],
  [getWaitingInvoices, 'waiting'],
  [getExchangedInvoices, 'exchanged'],
  [getReturnedInvoices, 'returned']
] as const) {
  answer(list, ({ PageID, Keywords }, { world, member }) => ({
    List: page(
      listed(world, member.MemberID)[name].filter(({ orders }) =>
        orders.some(id => isFound(findOrder(world, id)!, Keywords))
      ),
      PageID
    ).map(invoice => ({
      ...historyOf(world, invoice),
      ...(name === 'exchanged' && descriptionOf(successorOf(world, invoice)))
    }))
  }))
}
answer(getInvoiceControl, () => ({ CanExchangeInvoice: true, CanReturnInvoice: true }))
answer(getInvoicesOfOrder, ({ CoreOrderID }, { world, member }) => ({
  List: invoicesOfOrder(world, ownOrder(world, member.MemberID, CoreOrderID)).map(invoice => historyOf(world, invoice))
}))

/** The largest amount on one sheet, in cents. Larger invoices consist of several sheets. */
const largestSheet = 100000
const sheetsOf = (world: World, invoice: BookedInvoice): IssuedInvoice[] =>
  isIssued(world, invoice)
    ? Array.from({ length: Math.ceil(invoice.cents / largestSheet) || 1 }, (_, place) => ({
        InvoiceCode: isPaper(invoice) ? '3700224130' : '',
        InvoiceNumber: isPaper(invoice) ? `0${invoice.InvoiceID}${place}` : `26372000000${invoice.InvoiceID}00${place}`,
        IssueTime: timeOf(issueTime(invoice)),
        InvoiceAmount: yuan(Math.min(largestSheet, invoice.cents - place * largestSheet)),
        InvoiceFilePath: isPaper(invoice) ? '' : 'invoice/invoice.pdf',
        InvoiceImagePath: isPaper(invoice) ? '' : 'invoice/invoice_sheet.png'
      }))
    : []
function infoOf(world: World, invoice: BookedInvoice): InvoiceApplicationInfo {
  const { InvoiceStyle, InvoiceType, InvoiceItemType, ...rest } = descriptionOf(invoice)
  const { RegisterAddress: Address, RegisterPhoneNumber: PhoneNumber, BankName, AccountNumber } = invoice.title
  return {
    ...rest,
    Address,
    PhoneNumber,
    BankName,
    AccountNumber,
    InvoiceID: invoice.InvoiceID,
    InvoiceStyleName: InvoiceStyle,
    InvoiceTypeName: InvoiceType,
    InvoiceContent: InvoiceItemType,
    InvoiceItemTypeID: invoice.InvoiceItemTypeID,
    AddTime: timeOf(invoice.appliedAt),
    InvoiceStatusID: isIssued(world, invoice) ? 3 : 1
  }
}
function deliveryOf(world: World, invoice: BookedInvoice): InvoiceDelivery {
  const { RealName, MobileNumber, ProvinceName, CityName, CountyName, OnlyAddress } = findOrder(
    world,
    invoice.orders[0]!
  )!.consignee
  return isPaper(invoice)
    ? {
        InvoiceID: invoice.InvoiceID,
        RealName,
        MobileNumber,
        ProvinceName,
        City: CityName,
        County: CountyName,
        Address: OnlyAddress
      }
    : { InvoiceID: invoice.InvoiceID, RealName, MobileNumber: invoice.MobileNumber }
}
answer(getInvoiceDetail, ({ InvoiceID }, { world, member }) => {
  const invoice = ownInvoice(world, member.MemberID, each => each.InvoiceID === Number(InvoiceID))
  const InvoiceList = sheetsOf(world, invoice)
  return {
    baseInfo: infoOf(world, invoice),
    InvoiceList,
    InvoiceCount: InvoiceList.length,
    CoreOrderCount: invoice.orders.length,
    invoiceDelivery: deliveryOf(world, invoice)
  }
})
answer(getOrdersOfInvoice, ({ InvoiceID }, { world, member }) => ({
  CoreOrderIDList: ownInvoice(world, member.MemberID, each => each.InvoiceID === Number(InvoiceID)).orders
}))
answer(getGoodsOfOrder, ({ CoreOrderID }, { world, member }) => ({
  CoreOrderGoodsDetail: linesOf(world, ownOrder(world, member.MemberID, CoreOrderID))
}))

answer(cancelInvoice, ({ InvoiceApplyID }, { world, member: { MemberID } }) => {
  const order = findOrder(world, InvoiceApplyID)
  if (order?.MemberID === MemberID && isOrdered(order)) return void (order.invoice = { IsApplyInvoice: 0 })
  const invoice = ownInvoice(world, MemberID, each => applyID(each) === Number(InvoiceApplyID))
  if (isIssued(world, invoice)) throw refuse('发票已开具，不能取消')
  invoice.isCancelled = true
})

// Exchanges and returns

answer(getReturnReasons, () => ({
  List: ['发票信息有误', '重复开票', '订单已退货', '其他原因'].map((Reason, place) => ({ ReasonID: place + 1, Reason }))
}))
answer(getExchangeReasons, () => ({
  List: ['抬头填写错误', '需要更换发票类型', '发票内容有误', '其他原因'].map((Reason, place) => ({
    ReasonID: place + 1,
    Reason
  }))
}))
const office = ['财务部 李会计', '0536-5200188', '山东省', '潍坊市', '寿光市', '商务小区农圣街2号楼1106室'] as const
answer(getReturnAddress, () => {
  const [
    InvoiceReturnContact,
    InvoiceReturnPhone,
    InvoiceReturnProvince,
    InvoiceReturnCity,
    InvoiceReturnCounty,
    InvoiceReturnAddress
  ] = office
  return {
    InvoiceReturnContact,
    InvoiceReturnPhone,
    InvoiceReturnProvince,
    InvoiceReturnCity,
    InvoiceReturnCounty,
    InvoiceReturnAddress
  }
})
function refundOf(InvoiceStatusID?: number) {
  const [
    InvoiceRefundContact,
    InvoiceRefundPhone,
    InvoiceRefundProvince,
    InvoiceRefundCity,
    InvoiceRefundCounty,
    InvoiceRefundAddress
  ] = office
  return {
    InvoiceRefundContact,
    InvoiceRefundPhone,
    InvoiceRefundProvince,
    InvoiceRefundCity,
    InvoiceRefundCounty,
    InvoiceRefundAddress,
    InvoiceStatusID
  }
}
answer(applyReturn, ({ InvoiceID, ReturnReasonID, Memo }, { world, member }) => {
  claimable(world, member.MemberID, InvoiceID).claim = {
    isExchange: false,
    ReasonID: Number(ReturnReasonID),
    Memo,
    askedAt: Date.now()
  }
})
const findClaim = (world: World, MemberID: number, id: number | string) =>
  ownInvoice(world, MemberID, invoice => Boolean(invoice.claim) && claimID(invoice) === Number(id))
function cancelClaim(world: World, invoice: BookedInvoice): void {
  if (isClaimDone(world, invoice)) throw refuse('申请已处理完成，不能取消')
  if (invoice.claim!.isExchange) successorOf(world, invoice).isCancelled = true
  delete invoice.claim
}
answer(cancelExchange, ({ InvoiceExchangeID }, { world, member }) =>
  cancelClaim(world, findClaim(world, member.MemberID, InvoiceExchangeID))
)
answer(cancelReturn, ({ InvoiceReturnID }, { world, member }) =>
  cancelClaim(world, findClaim(world, member.MemberID, InvoiceReturnID))
)

answer(getExchangeDetail, ({ InvoiceExchangeID }, { world, member }) => {
  const invoice = successorOf(world, findClaim(world, member.MemberID, InvoiceExchangeID))
  return {
    InvoiceRefund: refundOf(),
    InvoiceInfo: infoOf(world, invoice),
    InvoiceDelivery: deliveryOf(world, invoice),
    invoiceExtensionList: sheetsOf(world, invoice),
    OrderList: invoice.orders
  }
})
answer(getReturnDetail, ({ InvoiceID }, { world, member }) => {
  const invoice = ownInvoice(world, member.MemberID, each => each.InvoiceID === Number(InvoiceID))
  return { InvoiceRefund: refundOf(isClaimDone(world, invoice) ? 3 : 1) }
})
answer(getReplacedInvoices, ({ InvoiceExchangeID }, { world, member }) => ({
  List: sheetsOf(world, findClaim(world, member.MemberID, InvoiceExchangeID))
}))
