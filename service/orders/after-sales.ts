import {
  applyForRefund,
  cancelWorkOrder,
  getAfterSaleDetail,
  getApplication,
  getApplicationChoices,
  getProgress,
  getRefundChoices,
  getReturnInfo,
  getServiceableOrders,
  getServiceTypes,
  getWorkOrders,
  modifyRefund,
  sendReturnInfo,
  submitApplication,
  type AftersaleApplication,
  type ServiceAddress,
  type WorkOrder,
  type WorkOrderGoods,
  type WorkOrderListEntry
} from '../../src/api/orders/after-sales'
import type { ServiceState } from '../../src/api/goods/goods'
import { $formatDateTimeS, dateText } from '../../src/utils/dates'
import { addressFrom } from './address'
import { ownOrder } from './consignee'
import { findGoods, money, yuan } from '../content/goods'
import { answer, page, refuse, type Visit } from '../host/answer'
import type { World } from '../host/world'
import { headOf, linesOf } from './order'
import { findOrder, ordersOf, statusOf, type BookedOrder } from './order-book'
import {
  bookService,
  dueOf,
  findPiece,
  finishTime,
  isFetched,
  partsOfLine,
  refundOf,
  returnPrice,
  sendTime,
  serviceAddress,
  servicesOf,
  stepAfter,
  surplusOf,
  type BookedService,
  type Piece
} from './work-orders'

const RefundModeList = [
  { RefundID: 1, RefundName: '退到充值账户', IsDefault: 0 },
  { RefundID: 2, RefundName: '原路退回', IsDefault: 1 }
]
const reasons = ['不想要了', '商品有质量问题', '与商品描述不符', '迟迟没有收到货', '发错或少发商品'].map(
  (ReasonName, place) => ({ ReasonID: place + 1, ReasonName })
)
const ReturnModeList = [
  { returnModeID: 1, returnModeName: '自行寄回', IsDefault: 1 },
  { returnModeID: 2, returnModeName: '上门取件', IsDefault: 0 }
]
const PickupTimeList = ['09:00-12:00', '12:00-15:00', '15:00-18:00'].map((Show, place) => ({
  PickTimeID: place + 1,
  Show
}))
const carriers = ['禾达快运', '乡村速递', '丰路物流', '邮政包裹'].map((BrandName, place) => ({
  BrandID: place + 1,
  BrandName
}))
const warehouse: ServiceAddress = {
  RealName: '售后仓 刘师傅',
  MobileNumber: '13900008888',
  Province: '山东省',
  City: '潍坊市',
  County: '寿光市',
  Address: '洛城街道物流园3号库'
}
const types = { 1: '退货', 3: '换货', 6: '退款' }
const names = { 1: '待审核', 2: '待寄回', 3: '处理中', 4: '已完成', 5: '已取消' }

type Step = [at: number, name: string, message: string]
/** All steps of an application. Those that have not been reached are dated in the future. */
function stepsOf(service: BookedService): Step[] {
  const { type, addedAt, acceptedAt, cancelledAt = Infinity, returned = '' } = service
  const steps: Step[] = [
    [addedAt, '提交申请', '您的申请已提交，等待售后人员审核'],
    [
      acceptedAt,
      '审核通过',
      type === 6
        ? '商家已同意退款，正在办理'
        : isFetched(service)
          ? '审核通过，快递员将按预约时间上门取件'
          : '审核通过，请寄回商品并填写退回信息'
    ],
    ...(type === 6 ? [] : [[sendTime(service), '寄回商品', '商品正在退回，仓库收到后会尽快验收'] satisfies Step]),
    [
      finishTime(service),
      type === 3 ? '换货完成' : '退款成功',
      type === 3 ? '新商品已寄出，请注意查收' : `已退回${returned}，请注意查收`
    ]
  ]
  return Number.isFinite(cancelledAt)
    ? [...steps.filter(([at]) => at <= cancelledAt), [cancelledAt, '已取消', '本次申请已取消']]
    : steps
}
const reachedOf = (service: BookedService) => stepsOf(service).filter(([at]) => at <= Date.now())
function statusOfService(service: BookedService): keyof typeof names {
  if (service.cancelledAt) return 5
  const reached = reachedOf(service).length as 1 | 2 | 3 | 4
  return service.type === 6 && reached > 1 ? ((reached + 1) as 3 | 4) : reached
}

const orderOf = (world: World, { CoreOrderID }: BookedService) => findOrder(world, CoreOrderID)!
function goodsOf(
  { CoreOrderID }: BookedOrder,
  { OrderGoodsID, GoodsID, finalPrice, isGift }: Piece,
  GoodsCount: number
): WorkOrderGoods {
  const { product, goods } = findGoods(GoodsID)!
  return {
    GoodsID,
    OrderGoodsID,
    CoreOrderID,
    GoodsTypeID: isGift ? 2 : 1,
    GoodsImagePath: goods.ThumbImagePath,
    GoodsAliasName: product.name,
    GoodsName: product.name,
    GoodsAttribute: goods.values.map(AttributeValue => ({ AttributeValue })),
    FinalPrice: yuan(finalPrice),
    GoodsCount
  }
}
export function goodsOfService(world: World, service: BookedService): WorkOrderGoods[] {
  const order = orderOf(world, service)
  return service.type === 6
    ? order.lines.map(line => goodsOf(order, line, line.count))
    : [goodsOf(order, findPiece(order, service.OrderGoodsID)!, service.count)]
}
export function infoOf(world: World, service: BookedService): WorkOrder {
  const { WorkOrderID, CoreOrderID, type, form, addedAt } = service
  const status = statusOfService(service)
  return {
    WorkOrderID,
    CoreOrderID,
    WorkOrderTypeID: type,
    WorkOrderType: types[type],
    WorkOrderStatusID: status,
    WorkOrderStatus: status === 2 && isFetched(service) ? '待取件' : names[status],
    Message: reachedOf(service).at(-1)![2],
    AddTime: $formatDateTimeS(addedAt),
    ApplyQuestion: form.ApplyQuestion,
    ApplyAmount: type === 3 ? undefined : yuan(service.due.money),
    ReasonID: form.ReasonID,
    Reason: reasons.find(({ ReasonID }) => ReasonID === Number(form.ReasonID))?.ReasonName,
    ...(type !== 3 && {
      RefundModeID: form.RefundModeID,
      RefundMode: RefundModeList.find(({ RefundID }) => RefundID === Number(form.RefundModeID))?.RefundName
    }),
    ...(type !== 6 && {
      ReturnModeID: form.ReturnModeID,
      ReturnMode: ReturnModeList.find(({ returnModeID }) => returnModeID === Number(form.ReturnModeID))?.returnModeName
    }),
    image: [
      ...form.ImageList.map(ImagePath => ({ ImageTypeID: '1', ImagePath })),
      ...form.VedioList.map(ImagePath => ({ ImageTypeID: '2', ImagePath }))
    ]
  }
}

function ownService({ world, member }: Visit, WorkOrderID: unknown): BookedService {
  const found = servicesOf(world, member.MemberID).find(each => each.WorkOrderID === Number(WorkOrderID))
  if (!found) throw refuse('服务单不存在')
  return found
}
/** Returns the application that is being changed, if any. Refuses to change one that has been accepted. */
function openService(visit: Visit, WorkOrderID: unknown): BookedService | undefined {
  const found = Number(WorkOrderID) ? ownService(visit, WorkOrderID) : undefined
  if (found && statusOfService(found) !== 1) throw refuse('服务单已受理，不能再修改')
  return found
}

// Which items can be returned or exchanged

const days = 15
/** Returns why there can be no application for an item of an order, or an empty text. */
function whyNoService(world: World, order: BookedOrder, piece: Piece, changed?: unknown): string {
  if (piece.isGift) return '赠品不单独受理售后'
  if (order.finishedAt && order.finishedAt + days * 86400000 < Date.now()) return `签收已超过${days}天，不能申请售后`
  return surplusOf(world, piece, changed) && !refundOf(world, order.CoreOrderID) ? '' : '已申请售后，不能重复申请'
}
function stateOf(world: World, order: BookedOrder, piece: Piece): ServiceState {
  const Tips = statusOf(order) === 5 ? whyNoService(world, order, piece) : ''
  return {
    CoreOrderID: order.CoreOrderID,
    OrderGoodsID: piece.OrderGoodsID,
    Tips,
    IsShowApplyServiceBtn: statusOf(order) === 5 && !piece.isGift ? 1 : 0,
    CanApply: Tips ? 0 : 1,
    WorkOrderIDList: servicesOf(world, order.MemberID)
      .filter(each => each.OrderGoodsID === piece.OrderGoodsID)
      .map(({ WorkOrderID }) => WorkOrderID)
  }
}

answer(getServiceableOrders, ({ Keywords = '', PageID, PageSize }, { world, member }) => {
  const word = Keywords.trim()
  const found = ordersOf(world, member.MemberID).filter(
    order =>
      (order.kind === 'mall' || order.kind === 'bulk') &&
      [4, 5].includes(statusOf(order)) &&
      (!word ||
        String(order.CoreOrderID).includes(word) ||
        order.lines.some(({ GoodsID }) => findGoods(GoodsID)!.product.name.includes(word)))
  )
  return {
    List: page(found, PageID, PageSize).map(order => {
      const refund = refundOf(world, order.CoreOrderID)
      return {
        CoreOrderDetail: headOf(order),
        IsShowApplyRefundBtn: statusOf(order) === 4 ? 1 : 0,
        IsCanApplyRefund: refund ? 0 : 1,
        RefundTips: refund && statusOf(order) === 4 ? '退款处理中，收到货后可以确认收货' : '',
        RefundWorkOrderIDList: servicesOf(world, member.MemberID)
          .filter(each => each.type === 6 && each.CoreOrderID === order.CoreOrderID)
          .map(({ WorkOrderID }) => WorkOrderID),
        CoreOrderGoodsDetail: linesOf(world, order).map((line, place) => {
          const booked = order.lines[place]!
          const parts = partsOfLine(booked)
          return {
            ...line,
            ...stateOf(world, order, booked),
            SubGoodsList: line.SubGoodsList!.map((part, index) => ({
              ...part,
              ...stateOf(world, order, parts[index]!)
            }))
          }
        })
      }
    })
  }
})

answer(getWorkOrders, ({ Keywords = '', IsFinished, PageID, PageSize, WorkOrderID }, { world, member }) => {
  const word = Keywords.trim()
  const entries = servicesOf(world, member.MemberID)
    .filter(service => {
      const isOpen = statusOfService(service) < 4
      return (
        (!WorkOrderID || WorkOrderID.map(Number).includes(service.WorkOrderID)) &&
        (IsFinished !== '1' || isOpen) &&
        (!word ||
          [service.WorkOrderID, service.CoreOrderID].some(number => String(number).includes(word)) ||
          goodsOfService(world, service).some(({ GoodsAliasName }) => GoodsAliasName.includes(word)))
      )
    })
    .map((service): WorkOrderListEntry => {
      const status = statusOfService(service)
      const { WorkOrderType, Message, WorkOrderStatus } = infoOf(world, service)
      return {
        WorkOrderID: service.WorkOrderID,
        WorkOrderType,
        GoodsList: goodsOfService(world, service),
        FinishedShow: WorkOrderStatus,
        FinishedImg: status < 4 ? '0' : '1',
        StatusMessage: Message
      }
    })
  return { [WorkOrderID ? 'WorkOrderList' : 'List']: page(entries, PageID, PageSize) }
})

function ownPiece(
  { world, member }: Visit,
  { CoreOrderID, OrderGoodsID }: { CoreOrderID?: unknown; OrderGoodsID?: unknown } | Record<string, unknown>
) {
  const order = ownOrder(world, member.MemberID, CoreOrderID as string)
  const piece = findPiece(order, OrderGoodsID)
  if (!piece || statusOf(order) !== 5) throw refuse('该商品暂不能申请售后')
  return { order, piece }
}

answer(getServiceTypes, (asked, visit) => {
  const { order, piece } = ownPiece(visit, asked)
  const reason = whyNoService(visit.world, order, piece)
  const soldOut = findGoods(piece.GoodsID)!.product.kind === 'foliar' ? '该规格暂时缺货，不能换货' : ''
  return {
    OrderGoodsDetail: goodsOf(order, piece, piece.count),
    WorkOrderTypeList: [
      { WorkOrderTypeID: 1, OrderTypeName: '退货', Tips: reason || '退回商品，退还货款', CanApply: reason ? 0 : 1 },
      {
        WorkOrderTypeID: 3,
        OrderTypeName: '换货',
        Tips: reason || soldOut || '换成同款新商品',
        CanApply: reason || soldOut ? 0 : 1
      }
    ]
  }
})

answer(getApplicationChoices, (asked, visit) => {
  const changed = openService(visit, asked.WorkOrderID)
  const { order, piece } = ownPiece(visit, asked)
  const PickupDateList = [1, 2, 3, 4].map(ahead => {
    const date = new Date(Date.now() + ahead * 86400000)
    return {
      Date: dateText(date),
      ShowDate: `${date.getMonth() + 1}月${date.getDate()}日 周${'日一二三四五六'[date.getDay()]}`
    }
  })
  return {
    // `FinalPrice` is not rounded: the app multiplies it by the count and rounds the result.
    OrderGoodsDetail: {
      ...goodsOf(order, piece, piece.count),
      FinalPrice: String(returnPrice(visit.world, order, piece, changed)),
      SurplusNumber: surplusOf(visit.world, piece, changed?.WorkOrderID)
    },
    RefundModeList,
    ReasonList: reasons,
    ReturnModeList,
    PickupDateList,
    PickupTimeList,
    PickupDate: changed?.form.PickupDate,
    PickupTime: PickupTimeList.find(({ PickTimeID }) => PickTimeID === Number(changed?.form.PickTimeID))?.Show,
    ConsigneeDetail: serviceAddress(order.consignee)
  }
})
answer(getRefundChoices, (asked, visit) => {
  const order = ownOrder(visit.world, visit.member.MemberID, asked.CoreOrderID!)
  const changed = openService(visit, asked.WorkOrderID)
  return {
    ReasonList: reasons,
    RefundModeList,
    CoreOrderDetail: {
      GoodsCount: order.lines.reduce((sum, { count }) => sum + count, 0),
      PaymentAmount: money((order.amounts.payment + order.amounts.balance) / 100)
    },
    WorkOrderInfo: changed && infoOf(visit.world, changed)
  }
})
answer(getApplication, (asked, visit) => {
  const service = ownService(visit, asked.WorkOrderID)
  const piece = findPiece(orderOf(visit.world, service), service.OrderGoodsID)
  if (!piece) throw refuse('服务单不存在')
  return {
    WorkOrderInfo: {
      ...infoOf(visit.world, service),
      SurplusNumber: surplusOf(visit.world, piece, service.WorkOrderID)
    },
    PickAddress: service.pickup,
    ReceiveAddress: service.receiver,
    workOrderGoodsDetail: {
      ApplyCount: service.count,
      GoodsID: piece.GoodsID,
      OrderGoodsID: piece.OrderGoodsID,
      WorkOrderID: service.WorkOrderID
    }
  }
})

// Submitting an application, and its progress

const isInList = <Entry extends object>(list: Entry[], key: keyof Entry, id: unknown) =>
  list.some(entry => Number(entry[key]) === Number(id))
const addressOf = (RealName = '', MobileNumber = '', CountyID = 0, Address = '') =>
  serviceAddress(addressFrom({ RealName, MobileNumber, ProvinceID: 0, CityID: 0, CountyID, Address }, { AddressID: 0 }))

function submit(
  visit: Visit,
  changed: BookedService | undefined,
  facts: Pick<BookedService, 'CoreOrderID' | 'type' | 'OrderGoodsID' | 'count' | 'pickup' | 'receiver'>,
  form: AftersaleApplication
) {
  if (!isInList(reasons, 'ReasonID', form.ReasonID)) throw refuse('请选择申请原因')
  const {
    ReasonID,
    ApplyQuestion = '',
    RefundModeID,
    ReturnModeID,
    ImageList = [],
    VedioList = [],
    PickupDate,
    PickTimeID
  } = form
  const booked = {
    ...facts,
    MemberID: visit.member.MemberID,
    form: { ReasonID, ApplyQuestion, RefundModeID, ReturnModeID, ImageList, VedioList, PickupDate, PickTimeID },
    parcels: [],
    addedAt: changed?.addedAt ?? Date.now(),
    acceptedAt: Date.now() + stepAfter
  }
  return { WorkOrderID: bookService(visit.world, booked, changed).WorkOrderID }
}

answer(submitApplication, (form, visit) => {
  const changed = openService(visit, form.WorkOrderID)
  const { order, piece } = ownPiece(visit, form)
  const type = Number(form.WorkOrderTypeID)
  const count = Number(form.GoodsCount)
  const reason = whyNoService(visit.world, order, piece, changed?.WorkOrderID)
  if (reason) throw refuse(reason)
  if (type !== 1 && type !== 3) throw refuse('请选择服务类型')
  if (!Number.isInteger(count) || count < 1 || count > surplusOf(visit.world, piece, changed?.WorkOrderID))
    throw refuse('申请数量不正确')
  if (!form.ApplyQuestion) throw refuse('请填写问题描述')
  if (!isInList(ReturnModeList, 'returnModeID', form.ReturnModeID)) throw refuse('请选择退回方式')
  return submit(
    visit,
    changed,
    {
      CoreOrderID: order.CoreOrderID,
      type,
      OrderGoodsID: piece.OrderGoodsID,
      count,
      pickup: addressOf(
        form.PickupRealName,
        form.PickupMobileNumber,
        form.PickupCountyID || form.PickupCityID,
        form.PickupAddress
      ),
      receiver: addressOf(form.RealName, form.MobileNumber, form.CountyID || form.CityID, form.Address)
    },
    form
  )
})
function refund(form: AftersaleApplication, visit: Visit) {
  const order = ownOrder(visit.world, visit.member.MemberID, form.CoreOrderID!)
  const changed = openService(visit, form.WorkOrderID)
  if (statusOf(order) !== 4) throw refuse('该订单暂不能申请退款')
  if (!changed && refundOf(visit.world, order.CoreOrderID)) throw refuse('该订单已申请退款')
  return submit(
    visit,
    changed,
    { CoreOrderID: order.CoreOrderID, type: 6, count: order.lines.reduce((sum, line) => sum + line.count, 0) },
    form
  )
}
answer(applyForRefund, refund)
answer(modifyRefund, refund)

answer(cancelWorkOrder, ({ WorkOrderID }, visit) => {
  openService(visit, WorkOrderID)!.cancelledAt = Date.now()
})

answer(getAfterSaleDetail, ({ WorkOrderID }, visit) => {
  const service = ownService(visit, WorkOrderID)
  const { money: all, balance, points } = dueOf(service)
  return {
    WorkOrderInfo: infoOf(visit.world, service),
    WorkOrderGoodsList: goodsOfService(visit.world, service),
    WorkflowList: stepsOf(service).map(([at, StatusName]) => ({ StatusName, finish: at <= Date.now() ? 1 : 0 })),
    Delivery: service.parcels,
    ...(service.type !== 6 && !service.cancelledAt && { WarehouseAddress: warehouse }),
    ...(service.type === 3 && { ReceiveAddress: service.receiver }),
    RefundDetail: {
      ReturnCashAmount: money((all - balance) / 100),
      ReturnScoreCount: points,
      ReturnBalanceAmount: yuan(balance)
    }
  }
})
answer(getProgress, ({ WorkOrderID }, visit) =>
  reachedOf(ownService(visit, WorkOrderID))
    .toReversed()
    .map(([at, name, Message]) => ({
      Message,
      AddTime: $formatDateTimeS(at),
      HandleName: '经办人',
      NickName: ['提交申请', '寄回商品', '已取消'].includes(name) ? visit.member.Nickname : '售后 小赵'
    }))
)

answer(getReturnInfo, () => ({ List: carriers, WarehouseAddress: warehouse }))
answer(sendReturnInfo, ({ WorkOrderID, DeliveryList }, visit) => {
  const service = ownService(visit, WorkOrderID)
  if (statusOfService(service) !== 2 || isFetched(service)) throw refuse('服务单不在待寄回状态')
  if (
    !DeliveryList?.length ||
    DeliveryList.some(({ BrandID, WaybillNumber }) => !isInList(carriers, 'BrandID', BrandID) || !WaybillNumber)
  )
    throw refuse('请填写退回信息')
  service.parcels = DeliveryList.map(({ AliasName, WaybillNumber }) => ({
    DeliveryAgency: AliasName,
    DeliveryNumber: WaybillNumber
  }))
  service.sentAt = Date.now()
})
