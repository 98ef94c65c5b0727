import {
  checkConsigneeEdit,
  confirmOrder,
  getOrderDetail,
  type CoreOrder,
  type OrderInvoiceState,
  type OrderLine
} from '../../api/orders/order'
import { useSubmission } from '../../composables/use-submission'
import { thisPage } from '../../platform/page-life'
import { Alert, Loading, Toast, ask } from '../../utils/dialog-helpers'

export type OrderButton = [text: string, run: () => unknown, look?: 'main' | 'faint']
/** The fields that list entries and order details have in common. */
interface ActedOrder {
  CoreOrderDetail: CoreOrder
  CoreOrderGoodsDetail?: OrderLine[]
  ShowInvoice?: OrderInvoiceState
}

/** The actions of the buttons in the order list and on the order screen. */
export function useOrderActions() {
  const page = thisPage()
  const { submit } = useSubmission({ repeats: true })

  const toLogistics = ({ CoreOrderDetail: { CoreOrderID } }: ActedOrder) =>
    page.open('/page-mall/logistics-log/logistics-log', { CoreOrderID })

  async function modifyAddress({ CoreOrderDetail: order }: ActedOrder): Promise<void> {
    const { CoreOrderID } = order
    if (order.CoreOrderStatusID === 3) {
      const { Status, ErrMsg } = await Loading(checkConsigneeEdit({ CoreOrderID }))
      if (!page.isOnTop) return
      if (Status !== 'Success') return void Alert(ErrMsg, '提示', '我知道了')
    }
    page.open('/page-mall/address-detail/address-detail', { CoreOrderID, type: 'modify', fromType: 'orderList' })
  }

  /** Returns true if the order is now marked as received, false after a failure, and undefined if the user cancels. */
  async function receiveGoods({ CoreOrderDetail: { CoreOrderID } }: ActedOrder): Promise<boolean | undefined> {
    if (!(await ask('确认收到货了吗?', '确认'))) return undefined
    const find = async () => (await getOrderDetail({ CoreOrderID })).Data.CoreOrderDetail.CoreOrderStatusID === 5
    if (!(await submit('加载中...', { CoreOrderID }, confirmOrder, { find }))) return false
    Toast('收货成功')
    return true
  }

  function goCommit({ CoreOrderDetail: { CoreOrderID }, CoreOrderGoodsDetail: lines }: ActedOrder): void {
    if (lines?.length === 1)
      page.open('/page-mall/comment-detail/comment-detail', {
        type: 'add',
        CoreOrderID,
        OrderGoodsID: lines[0]!.OrderGoodsID
      })
    else page.open('/page-mall/comment-center/comment-center', { CoreOrderID })
  }

  function lookAtInvoice({ CoreOrderDetail: { CoreOrderID }, ShowInvoice }: ActedOrder): void {
    const ids = ShowInvoice?.InvoiceIDList ?? []
    if (ids.length > 1) page.open('/page-invoice/invoice-multiple/invoice-multiple', { CoreOrderID })
    else
      page.open(
        '/page-invoice/invoice-detail/invoice-detail',
        ids.length
          ? { invoiceID: ids[0] }
          : { CoreOrderID, pageType: 'order', InvoiceApplyID: ShowInvoice?.InvoiceApplyID }
      )
  }

  function applyForInvoice({ CoreOrderDetail: { CoreOrderID }, ShowInvoice }: ActedOrder): void {
    if (ShowInvoice?.CanApplyInvoice === 1)
      page.open('/page-invoice/invoice-create/invoice-create', {
        CoreOrderStr: CoreOrderID,
        totalCost: ShowInvoice!.InvoiceAmount
      })
    else void Alert(String(ShowInvoice?.CanNotApplyInvoiceReason ?? ''), '提示', '我知道了')
  }
  const invoiceButtons = (order: ActedOrder): (OrderButton | false)[] => [
    Number(order.ShowInvoice?.ShowInvoiceDetailBtn) === 1 && ['查看发票', () => lookAtInvoice(order)],
    Number(order.ShowInvoice?.ShowApplyInvoiceBtn) === 1 && [
      '申请开票',
      () => applyForInvoice(order),
      order.ShowInvoice!.CanApplyInvoice === 1 ? undefined : 'faint'
    ]
  ]

  return { toLogistics, modifyAddress, receiveGoods, goCommit, invoiceButtons }
}
