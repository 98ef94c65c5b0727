import { computed, ref } from 'vue'
import type { Reply } from '../../api/action'
import type { CartRegion } from '../../api/orders/cart'
import { sendUseAccountAuthCode, setVirtualAssets, type CreatedOrder } from '../../api/orders/checkout'
import type { MemberCoupon } from '../../api/goods/coupon'
import type { InvoiceChoice } from '../../api/money/invoice'
import { keepFresh, usePresence } from '../../platform/page-life'
import { open } from '../../platform/pages'
import { Confirm, Loading, Toast, ask, tell } from '../../utils/dialog-helpers'
import { cents, yuan } from '../../utils/money'
import { oneAtATime } from '../../utils/one-at-a-time'
import { useAssets, type AssetChoice, type AssetQuote } from './use-assets'
import { useInvoiceChoice } from './use-invoice-choice'
import { useOrderAddress, type AddressHabits } from './use-order-address'
import { useOrderPayment, type PaymentHabits } from './use-order-payment'
import { useQuote } from './use-quote'
import { useRealName } from './use-real-name'
import { useSpendCode } from './use-spend-code'

/** What every order is priced as. */
export interface CheckoutQuote extends AssetQuote {
  IdentificationRankID?: number
  CanDelivery?: number
  NeedPayAmount?: string
  DeliveryAmount?: string
  promotionAmount?: string
  CouponCodeList?: MemberCoupon[]
  /** the applied coupon, when the list does not say it */
  CouponCodeID?: number
  CannotUseCouponCodeList?: MemberCoupon[]
  IsUseVirtualAssetsVerify?: number
  InvoiceApplyNode?: number
  IsInvoiceRequired?: number
}
interface QuoteChoices extends CartRegion {
  HasModifyCoupon: 0 | 1
  CouponCodeID: number
  HasModifyAmount: 0 | 1
  HasModifyScore: 0 | 1
}
interface OrderChoices extends CartRegion, InvoiceChoice {
  AddressID?: number
  Score: number | ''
  Amount: string
  CouponCodeID: number
}

/** What tells one kind of order from the others. */
interface CheckoutSide<Quote extends CheckoutQuote, Order> {
  /** how the address picker is opened */
  picker: Record<string, string>
  ignoresCounty?: AddressHabits['ignoresCounty']
  /** It lies over another screen, which stays: `close` ends it, and the address is its own. */
  popup?: Pick<PaymentHabits, 'close' | 'orders' | 'getOrders' | 'making'>
  getQuote: (choices: QuoteChoices) => Promise<Reply<Quote>>
  getOrder: (choices: OrderChoices, quote: Quote) => Order
  addOrder: (order: Order & { AuthCode: string }) => Promise<Reply<CreatedOrder>>
  /** Keeps how much of his points or balance the member spends. */
  keepAssets?: (choice: AssetChoice) => Promise<Reply<unknown> | void>
  CartTypeID?: '1' | '2'
  goodDetailType?: string
  /** Tells the person what of its own stands against the order, and is then true: first of all, or once address and identity are known. */
  refuseFirst?: (quote: Quote) => boolean
  refuse?: (quote: Quote) => boolean
  /** What follows when goods can no longer be bought. */
  goneGoods: { button: string; act: () => unknown }
  onMade?: () => unknown
  /** to which rank the buyer must be known, when the price does not say */
  rank?: () => number
  /** what is to be paid, when the service has reckoned all of it */
  toPay?: (quote: Quote) => string
  /** how the mark reads that asks for an invoice */
  invoiceWish?: string
}

export function useCheckout<Quote extends CheckoutQuote, Order>(side: CheckoutSide<Quote, Order>) {
  const address = useOrderAddress(side.picker, { isOwn: Boolean(side.popup), ignoresCounty: side.ignoresCounty })
  const { addressInfo } = address
  const identity = useRealName()
  const invoice = useInvoiceChoice(Boolean(side.popup))
  const isHere = usePresence()
  const region = () => ({
    ProvinceID: addressInfo.value.ProvinceID,
    CityID: addressInfo.value.CityID,
    CountyID: addressInfo.value.CountyID
  })

  const HasModifyCoupon = ref<0 | 1>(0)
  const CouponCodeID = ref(0)
  /** A popup reads the address book when it opens, and when he comes back from it. */
  let hasBook = false

  const { quote, settle, isSettled } = useQuote<Quote>(
    async () => {
      if (!hasBook) await address.getDefaultAddress()
      hasBook = Boolean(side.popup)
      return side.getQuote({
        ...region(),
        HasModifyCoupon: HasModifyCoupon.value,
        CouponCodeID: CouponCodeID.value,
        HasModifyAmount: assets.HasModifyAmount.value,
        HasModifyScore: assets.HasModifyScore.value
      })
    },
    priced => {
      const ticked = priced.CouponCodeList?.find(({ IsChecked }) => IsChecked === 1)
      CouponCodeID.value = ticked?.CouponCodeID || priced.CouponCodeID || 0
      invoice.applyTerms(priced)
      if (!isVerified()) void identity.getIdentifyInfo()
    }
  )
  /** Who has no address is told so, also when there is no price without one. */
  const isLoading = computed(() => !quote.value && !address.isMissing.value)
  const assets = useAssets(
    () => quote.value,
    () => CouponCodeID.value,
    side.keepAssets ??
      (choice => setVirtualAssets({ Amount: '', Score: 0, ...choice, CartTypeID: side.CartTypeID ?? '1' })),
    settle,
    Boolean(side.popup)
  )
  const { order, hasNoOrderYet, isCanPay, isPriced } = useOrderPayment({
    ...side.popup,
    goodDetailType: side.goodDetailType,
    getOrder: () =>
      side.getOrder(
        {
          AddressID: addressInfo.value.AddressID,
          ...region(),
          Score: assets.spendsPoints.value ? assets.UseScoreAmount.value : '',
          Amount: assets.amount.value,
          CouponCodeID: CouponCodeID.value,
          ...invoice.invoiceChoice()
        },
        quote.value!
      ),
    refused: tellRefusal,
    onMade() {
      code.done()
      side.onMade?.()
    }
  })
  const code = useSpendCode(
    () => sendUseAccountAuthCode({ Amount: assets.amount.value, Score: assets.UseScoreAmount.value }),
    // He may have been away to read it.
    async AuthCode => {
      if (await mayOrder()) await submitOrder(AuthCode)
    },
    () => (assets.spendsPoints.value && !Number(quote.value?.MaxScoreAmount) ? '您当前暂无可用积分' : undefined)
  )

  const goIdentify = () => open('/page-person/identify/identify', { fromPage: 'creatOrder' })
  const isVerified = () => identity.isVerifiedFor(side.rank?.() ?? (quote.value?.IdentificationRankID || 0))

  /** True when there is no order yet, and its price is known. */
  const mayOrder = async () => isCanPay.value && (await hasNoOrderYet()) && isSettled()

  const orderPay = oneAtATime(async () => {
    if (!(await mayOrder())) return
    const priced = quote.value!
    if (side.refuseFirst?.(priced)) return
    if (!addressInfo.value.AddressID) {
      if (await ask('您还没有收货地址哦~\n赶快设置一个吧', '去设置')) address.showAddressList()
      return
    }
    // He may have been verified meanwhile, and what is not known yet is no "no".
    if (!isVerified()) await Loading(identity.getIdentifyInfo())
    if (!isHere()) return
    if (!isVerified()) {
      if (await tell('购买农药商品需满18周岁并实名认证', '去认证')) goIdentify()
      return
    }
    if (side.refuse?.(priced)) return
    if (side.popup && (await asksForTitle())) return
    if (priced.IsUseVirtualAssetsVerify === 1 && (assets.spendsPoints.value || assets.spendsBalance.value))
      return code.ask()
    await submitOrder('')
  })

  /** True when the order cannot be sent: its invoice names nobody, and the person has been told, or he has left. */
  async function asksForTitle(): Promise<boolean> {
    const lacksTitle = await Loading(invoice.lacksTitle())
    if (isHere() && lacksTitle && (await Confirm('请选择发票抬头', '提示'))) invoice.openInvoice()
    return lacksTitle || !isHere()
  }

  async function submitOrder(AuthCode: string): Promise<void> {
    if (!(await asksForTitle())) await order(wanted => side.addOrder({ ...wanted, AuthCode }))
  }

  async function tellRefusal({ Reason, ErrMsg }: Reply): Promise<void> {
    if (Reason === 'Goods_Is_No_Buy' || Reason === 'GoodsID_6_Stock_Is_Null') {
      if (await tell(ErrMsg, side.goneGoods.button)) side.goneGoods.act()
    } else if (Reason === 'Birthday_Is_Error') await tell(ErrMsg)
    else Toast(ErrMsg)
  }

  const toPay = computed(() => {
    if (quote.value && side.toPay) return side.toPay(quote.value)
    return CouponCodeID.value || assets.isUseScore.value || assets.isUseAmount.value
      ? yuan(cents(quote.value?.NeedPayAmount) - assets.topUp.value)
      : (quote.value?.TotalAmount ?? '')
  })

  // The cart, the book and the offers may have changed meanwhile, and the service orders what is there then.
  keepFresh(async () => {
    if (!isPriced()) return
    hasBook = false
    await settle().catch((error: unknown) => {
      // Without an address there may be no price: the screen is complete, and asks for one.
      if (isLoading.value && !side.popup) throw error
    })
  })

  return {
    address,
    identity,
    invoice,
    assets,
    code,
    quote,
    isLoading,
    CouponCodeID,
    isCanPay,
    settle,
    isVerified,
    goIdentify,
    orderPay,
    /** Applies a coupon, or gives up the one that is applied. */
    handlerRadioChange(coupon: MemberCoupon): void {
      CouponCodeID.value = coupon.CouponCodeID === CouponCodeID.value ? 0 : coupon.CouponCodeID
      HasModifyCoupon.value = 1
      void settle()
    },
    toPay,
    invoiceWish: side.invoiceWish ?? '开票',
    /** What pickers that lie over the screen write into it; then they have it priced anew. */
    exposed: {
      addressInfo,
      getGoodsList: () => settle(),
      invoiceTitleInfo: invoice.invoiceTitleInfo,
      InvoiceOrdinary: invoice.InvoiceOrdinary,
      InvoiceFrom: invoice.InvoiceFrom
    }
  }
}
export type Checkout = ReturnType<typeof useCheckout<CheckoutQuote, object>>
