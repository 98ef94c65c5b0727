import {
  getPreparedCharge,
  getPreparedChargeResult,
  getPreparedChargeStatus,
  getPreparedOrder,
  getPreparedResult,
  getPreparedStatus,
  payPreparedCharge,
  payPreparedOrder,
  type Customer,
  type MallConfig,
  type PayParameters,
  type Salesman
} from '../../src/api/money/advisor-payment'
import { $formatDateTimeS } from '../../src/utils/dates'
import { money, products } from '../content/goods'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { paymentOrder } from '../member/phone'

const salesman: Salesman = {
  PortraitPath: 'avatar/14.jpg',
  RealName: '刘顾问',
  ShowMobileNumber: '139****6688',
  MobileNumber: '13900006688',
  Logo: 'static/logo.png'
}
const customer: Customer = { RealName: '赵建国', MobileNumber: '13700002211', CompanyName: '寿光市建国家庭农场' }
const mall: MallConfig = {
  IsOpenMall: 1,
  OpenMallLogo: 'static/logo.png',
  OpenMallDescribe: '更多正品农资，到商城看看',
  OpenMallAppID: 'wx-mall',
  OpenMallPage: 'pages/index/index'
}
const lines = (
  [
    ['大量元素水溶肥', 4],
    ['硫酸钾型', 10],
    ['20%草铵膦', 2]
  ] as const
).map(([begin, GoodsCount]) => {
  const product = products.find(({ name }) => name.startsWith(begin))!
  const goods = product.goods[0]!
  return {
    GoodsTypeID: 1,
    GoodsFormID: 1,
    GoodsID: goods.GoodsID,
    GoodsImagePath: goods.ThumbImagePath,
    GoodsAliasName: product.name,
    GoodsAttribute: goods.values.map(AttributeValue => ({ AttributeValue })),
    SalePrice: money(goods.price),
    FinalPrice: money(goods.price * 0.95),
    GoodsCount
  }
})
const amount = lines.reduce((sum, { SalePrice, GoodsCount }) => sum + Number(SalePrice) * GoodsCount, 0)
const due = money(amount * 0.95)

/** The status of orders (from 9001) and recharges (from 9101) that an advisor has prepared. Guests may open them too. */
const statuses = perWorld(
  () =>
    new Map([
      [9001, 2],
      [9002, 1],
      [9003, 7],
      [9101, 1],
      [9102, 3],
      [9103, 4]
    ])
)
function statusOf(world: World, id: string): number {
  const status = statuses(world).get(Number(id))
  if (status === undefined) throw refuse('订单不存在')
  return status
}
const LeftTimeArr = { LeftDays: 0, LeftleftHour: 23, LeftMinute: 40, LeftSeconds: 12 }
/** Returns a payment inside a WeChat mini program, which has other fields than one in a phone app. */
function pay(world: World, id: string, amount: string, paid: number): PayParameters {
  const order = paymentOrder(world, amount, () => statuses(world).set(Number(id), paid))
  return {
    timeStamp: order.timestamp!,
    nonceStr: order.noncestr!,
    package: `prepay_id=${order.prepayid}`,
    signType: 'MD5',
    paySign: order.sign!
  }
}

answer(getPreparedStatus, ({ CoreOrderID }, { world }) => ({ CoreOrderStatusID: statusOf(world, CoreOrderID) }))
answer(getPreparedOrder, ({ CoreOrderID }) => ({
  SalesmanDetail: salesman,
  MemberDetail: customer,
  CoreOrderDetail: {
    CoreOrderID: Number(CoreOrderID),
    AddTime: $formatDateTimeS(Date.now() - 1200000),
    DeliveryModeID: 1,
    PaymentAmount: due
  },
  ConsigneeDetail: {
    RealName: '赵建国',
    MobileNumber: '13700002211',
    ProvinceName: '山东省',
    CityName: '潍坊市',
    CountyName: '寿光市',
    Address: '稻田镇建国家庭农场'
  },
  CoreOrderGoodsDetail: lines,
  CoreOrderGoodsCount: 16,
  CoreOrderAmount: money(amount),
  DeductionAmount: money(amount * 0.05),
  ExtraGiftGoodsList: 0,
  CoreOrderGiftGoodsDetail: [],
  LeftTimeArr,
  InvoiceDetail: {
    InvoiceType: '普通发票',
    InvoiceStyle: '电子',
    InvoiceTitle: customer.CompanyName,
    TaxpayerCode: '92370783MA3C8K2X1Y',
    InvoiceItemType: '商品明细',
    InvoiceStatusID: 1
  }
}))
answer(payPreparedOrder, ({ CoreOrderID }, { world }) => {
  if (statusOf(world, CoreOrderID) !== 2) throw refuse('订单已支付或已取消')
  return pay(world, CoreOrderID, due, 3)
})
answer(getPreparedResult, () => ({
  CoreOrderDetail: { OrderAmount: money(amount), DeductionAmount: money(amount * 0.05), RealPayAmount: due },
  MallConfig: mall,
  SalesmanDetail: salesman
}))

const charged = '1000.00'
answer(getPreparedChargeStatus, ({ ChargeOrderID }, { world }) => ({
  ChargeOrderDetail: { ChargeOrderStatusID: statusOf(world, ChargeOrderID) }
}))
answer(getPreparedCharge, ({ ChargeOrderID }, { world }) => ({
  SalesmanDetail: salesman,
  MemberDetail: customer,
  LeftTimeArr,
  CoreOrderAmount: charged,
  ChargeOrderDetail: {
    ChargeOrderID: Number(ChargeOrderID),
    ChargeOrderStatusID: statusOf(world, ChargeOrderID),
    AddTime: $formatDateTimeS(Date.now() - 1200000),
    ChargeAmount: charged,
    NeedPayAmount: charged
  }
}))
answer(payPreparedCharge, ({ ChargeOrderID }, { world }) => {
  if (statusOf(world, ChargeOrderID) !== 1) throw refuse('充值单已支付或已取消')
  return pay(world, ChargeOrderID, charged, 3)
})
answer(getPreparedChargeResult, () => ({
  ChargeOrderDetail: { OrderAmount: charged, RealPayAmount: charged },
  MallConfig: mall,
  SalesmanDetail: salesman
}))
