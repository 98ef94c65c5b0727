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

/** The fields that the prices of all kinds of orders have in common. */
export interface CheckoutQuote extends AssetQuote {
  IdentificationRankID?: number
  CanDelivery?: number
  NeedPayAmount?: string
  DeliveryAmount?: string
  promotionAmount?: string
  CouponCodeList?: MemberCoupon[]
  /** the applied coupon, if the list does not mark one */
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

/** Everything in which the kinds of orders differ. */
interface CheckoutSide<Quote extends CheckoutQuote, Order> {
  /** query of the address picker */
  picker: Record<string, string>
  ignoresCounty?: AddressHabits['ignoresCounty']
  /** set if the order is confirmed in a popup, which has an address of its own and is closed by `close` */
  popup?: Pick<PaymentHabits, 'close' | 'orders' | 'getOrders' | 'maskText'>
  getQuote: (choices: QuoteChoices) => Promise<Reply<Quote>>
  getOrder: (choices: OrderChoices, quote: Quote) => Order
  addOrder: (order: Order & { AuthCode: string }) => Promise<Reply<CreatedOrder>>
  /** stores how many points or how much balance the member spends */
  keepAssets?: (choice: AssetChoice) => Promise<Reply<unknown> | void>
  CartTypeID?: '1' | '2'
  goodDetailType?: string
  /** returns true if the order is not possible, after telling the user why */
  refuseFirst?: (quote: Quote) => boolean
  /** like `refuseFirst`, but called after address and identity have been checked */
  refuse?: (quote: Quote) => boolean
  /** the button that is shown if items are no longer available, and its action */
  unavailable: { button: string; act: () => unknown }
  onCreated?: () => unknown
  /** the required identity rank, if the price does not contain it */
  rank?: () => number
  /** returns the amount to pay, if the service calculates all of it */
  toPay?: (quote: Quote) => string
  /** label of the invoice checkbox */
  invoiceWish?: string
}

export function useCheckout<Quote extends CheckoutQuote, Order>(side: CheckoutSide<Quote, Order>) {
  const address = useOrderAddress(side.picker, {
    ignoresShopAddress: Boolean(side.popup),
    ignoresCounty: side.ignoresCounty
  })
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
  /** A popup loads the address book when it opens and when the user returns to the screen, but not with each price. */
  let hasAddresses = false

  const { quote, updatePrice, waitForPrice } = useQuote<Quote>(
    async () => {
      if (!hasAddresses) await address.getDefaultAddress()
      hasAddresses = Boolean(side.popup)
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
  /** Without an address there may be no price: then the screen is complete, and asks for an address. */
  const isLoading = computed(() => !quote.value && !address.isMissing.value)
  const assets = useAssets(
    () => quote.value,
    () => CouponCodeID.value,
    side.keepAssets ??
      (choice => setVirtualAssets({ Amount: '', Score: 0, ...choice, CartTypeID: side.CartTypeID ?? '1' })),
    updatePrice,
    Boolean(side.popup)
  )
  const { order, hasNoOrderYet, isCanPay, needsPrice } = useOrderPayment({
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
    onCreated() {
      code.done()
      side.onCreated?.()
    }
  })
  const code = useSpendCode(
    () => sendUseAccountAuthCode({ Amount: assets.amount.value, Score: assets.UseScoreAmount.value }),
    // The user may have left the app to read the code: check the price again, and that there is no order yet.
    async AuthCode => {
      if (await mayOrder()) await submitOrder(AuthCode)
    },
    () => (assets.spendsPoints.value && !Number(quote.value?.MaxScoreAmount) ? '您当前暂无可用积分' : undefined)
  )

  const goIdentify = () => open('/page-person/identify/identify', { fromPage: 'creatOrder' })
  const isVerified = () => identity.isVerifiedFor(side.rank?.() ?? (quote.value?.IdentificationRankID || 0))

  /** Returns true if there is no order yet and its price is up to date. */
  const mayOrder = async () => isCanPay.value && (await hasNoOrderYet()) && waitForPrice()

  const orderPay = oneAtATime(async () => {
    if (!(await mayOrder())) return
    const priced = quote.value!
    if (side.refuseFirst?.(priced)) return
    if (!addressInfo.value.AddressID) {
      if (await ask('您还没有收货地址哦~\n赶快设置一个吧', '去设置')) address.showAddressList()
      return
    }
    // The identity may not have been loaded yet, or may have been verified since.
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

  /** Returns true if the order must not be sent: its invoice has no title, or the user has left. Offers to choose a title. */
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
      if (await tell(ErrMsg, side.unavailable.button)) side.unavailable.act()
    } else if (Reason === 'Birthday_Is_Error') await tell(ErrMsg)
    else Toast(ErrMsg)
  }

  const toPay = computed(() => {
    if (quote.value && side.toPay) return side.toPay(quote.value)
    return CouponCodeID.value || assets.isUseScore.value || assets.isUseAmount.value
      ? yuan(cents(quote.value?.NeedPayAmount) - assets.topUp.value)
      : (quote.value?.TotalAmount ?? '')
  })

  // Cart, addresses and offers may have changed on other screens.
  keepFresh(async () => {
    if (!needsPrice()) return
    hasAddresses = false
    await updatePrice().catch((error: unknown) => {
      // Fail only if there is nothing to show: neither an older price nor the request for an address.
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
    updatePrice,
    isVerified,
    goIdentify,
    orderPay,
    /** Applies a coupon, or removes it if it is applied. */
    handlerRadioChange(coupon: MemberCoupon): void {
      CouponCodeID.value = coupon.CouponCodeID === CouponCodeID.value ? 0 : coupon.CouponCodeID
      HasModifyCoupon.value = 1
      void updatePrice()
    },
    toPay,
    invoiceWish: side.invoiceWish ?? '开票',
    /** Pickers write their choice into these fields. If it changes the price, they then call `getGoodsList`. */
    exposed: {
      addressInfo,
      getGoodsList: () => updatePrice(),
      invoiceTitleInfo: invoice.invoiceTitleInfo,
      InvoiceOrdinary: invoice.InvoiceOrdinary,
      InvoiceFrom: invoice.InvoiceFrom
    }
  }
}
export type Checkout = ReturnType<typeof useCheckout<CheckoutQuote, object>>
