import { computed, reactive, ref, watch } from 'vue'
import { getScoreAccount } from '../../api/money/account'
import {
  addCartGoods,
  addCartGoodsBatch,
  getCartGoodsCount,
  type CartBatch,
  type CartGoodsReply,
  type CartGoodsRequest
} from '../../api/orders/cart'
import type { AttrGoodsEntry, GoodsInfo, GoodsInfoReply, LastPriceInfo } from '../../api/goods/goods'
import type { GoodsPackage } from '../../api/goods/promotion'
import { newestOnly } from '../../composables/newest-only'
import { useAddToCart } from '../../composables/goods/use-add-to-cart'
import { useQuantity } from '../../composables/goods/use-quantity'
import { useSku } from '../../composables/goods/use-sku'
import { onReturn, thisPage } from '../../platform/page-life'
import { state } from '../../store'
import { getIsSatisfyMassTips, publicMassTipsFun } from '../../utils/goods/mass-tips'
import { Alert, Loading, Toast } from '../../utils/dialog-helpers'
import { gridQuantity, limitsOf } from '../../utils/goods/quantity'
import { withThumbs } from '../../utils/goods/sku'
import { toLoginFun } from '../../utils/member/session'
import type { useOffers } from './use-offers'
import type { DeliverableStock } from './use-region-stock'
import type { ShownGoods } from './use-shown-goods'

/** 1: ordinary purchase, 2: group buy, 3: won in a draw, 6: paid with points. */
type PurchaseKind = 1 | 2 | 3 | 6

/** The query of the checkout, apart from the cart lines. */
interface OrderFacts {
  detailType: string
  goodDetailType: PurchaseKind
  DrawLotsID: number | string
  GroupBuyRuleID: number | string
}

const pointsAlert = (text: string) => void Alert(text, '提示', '我知道了')

/** Choosing an item by attributes and count, and adding it to the cart or ordering it. */
export function usePurchase(
  { isEmbedded, GoodsID, InnerBuyID, info, isPoints, getProductDetail }: ShownGoods,
  stock: DeliverableStock,
  offers: ReturnType<typeof useOffers>,
  switchTo: (GoodsID: number | string) => void
) {
  const page = thisPage()

  const sku = useSku<AttrGoodsEntry & Partial<GoodsInfo & LastPriceInfo>>(({ GoodsID: id, StockCount }) => {
    startWith(Number(StockCount) ? limits.value.min : 0)
    if (!isPoints.value) offers.choose(id)
    stock.GoodsID.value = id
    void stock.getStock()
  })
  const { GoodsDetail, AttributeList, thumbs } = sku
  function checkAttrbute(index: number, key: string): Promise<void> {
    lookUp()
    return sku.checkAttrbute(index, key)
  }

  const GoodsCount = ref(0)
  const getCartNumber = newestOnly(getCartGoodsCount, ({ Data }) => {
    GoodsCount.value = Data.GoodsCount ?? 0
  })
  // The cart may have changed on another screen.
  onReturn(() => {
    if (!isPoints.value) void getCartNumber()
  })

  const ScoreUsableAmount = ref<number>()
  const getRedeem = newestOnly(
    async () => (state.MemberID ? (await getScoreAccount()).Data.AccountDetail : undefined),
    account => {
      if (state.MemberID) ScoreUsableAmount.value = Number(account?.ScoreUsableAmount) || 0
    }
  )
  /** How many pieces the member's points pay for. Unlimited until the points have been loaded. */
  const affordable = computed(() =>
    isPoints.value
      ? Math.floor((ScoreUsableAmount.value ?? Infinity) / (Number(GoodsDetail.value.ScorePrice) || 1))
      : undefined
  )
  /** Pieces that can be ordered: the shop's stock, limited by what can be delivered to the region. */
  const ValidCount = computed(() => {
    const { StockCount, GoodsID: id } = GoodsDetail.value
    const regionStock = stock.regionStock.value
    const deliverable =
      regionStock && Number(regionStock.GoodsID) === Number(id) ? Number(regionStock.ValidCount) || 0 : undefined
    return StockCount === undefined ? (deliverable ?? 0) : Math.min(Number(StockCount), deliverable ?? Infinity)
  })
  const limits = computed(() => ({ ...limitsOf(GoodsDetail.value, ValidCount.value), affordable: affordable.value }))
  const isExchange = computed(() => affordable.value === undefined || affordable.value >= limits.value.min)
  const { buyNumber, changeBuyNumber, setBuyNumber, lookUp, startWith } = useQuantity(gridQuantity, () => limits.value)

  /** The open popup: with a button for the cart, one to buy, or both. */
  const form = ref<'' | 'cart' | 'buy' | 'both'>('')
  const chosenKind = ref<PurchaseKind>(1)
  const spellIndex = ref(0)
  /** The chosen rule of the group buy, with its price and id. */
  const rule = computed(() =>
    chosenKind.value === 2
      ? (offers.runningGroup.value?.RuleList?.[spellIndex.value] ?? offers.runningGroup.value?.RuleList?.[0])
      : undefined
  )
  /** Without a running group buy the item is bought in the ordinary way. */
  const kind = computed<PurchaseKind>(() => (chosenKind.value === 2 && !rule.value ? 1 : chosenKind.value))
  const detailType = computed(() => (kind.value === 2 ? '立即拼团' : '立即购买'))
  /** The open popup of a combined item, named after its buttons. */
  const multi = ref<'' | 'attrType' | 'addCardType' | 'buyNowType'>('')

  /** Applies a reply about the item on the screen. An open popup keeps what has been chosen. */
  function renew({ GoodsDetail: goods, LastPriceInfo }: GoodsInfoReply): void {
    if (isPoints.value && ScoreUsableAmount.value === undefined) void getRedeem()
    const fresh = { ...goods, ...LastPriceInfo, GoodsAttributeList: goods.GoodsAttributeList ?? [] }
    if (form.value) return void sku.renew(fresh)
    void sku.getGoodsAttributeList(fresh)
    buyNumber.value = limitsOf(goods, 0).min
  }
  // At once, because `waitForShown` reads the result as soon as the item has been loaded.
  watch(info, reply => reply?.GoodsDetail && renew(reply), { flush: 'sync' })

  /** Waits for the item on the screen if another colour was tapped just before. */
  async function waitForShown(): Promise<boolean> {
    const isCurrent = () => Number(GoodsDetail.value.GoodsID) === Number(GoodsID.value)
    if (!isCurrent()) await Loading(getProductDetail())
    return isCurrent()
  }

  const { addToCart } = useAddToCart()
  async function choose(wanted: typeof form.value, group: typeof multi.value, what: PurchaseKind = 1): Promise<void> {
    if (!(await waitForShown())) return
    if (what === 6) {
      if (Number(stock.regionStock.value?.DeliveryAmount) > 0) return pointsAlert('该积分商品有运费，请联系客服处理')
      if (!isExchange.value) return pointsAlert('当前账户积分不够兑换此商品')
    }
    // A combined item that is paid with points is ordered as a whole.
    if (info.value?.GoodsDetail?.IsCombine === 1 && what !== 2 && !isPoints.value) {
      multi.value = group
      return
    }
    chosenKind.value = what
    form.value = wanted
  }

  function mixGroup(index: number): void {
    spellIndex.value = index
    void choose('buy', '', 2)
  }

  /** Shows the item chosen last. After an order this waits for the return, because the checkout is loading now. */
  function showChosen(): void {
    const { GoodsID: id } = GoodsDetail.value
    if (id && Number(id) !== Number(GoodsID.value)) switchTo(id)
  }
  let hasOrdered = false
  onReturn(() => {
    if (hasOrdered) showChosen()
    hasOrdered = false
  })

  /** Closes the popup and drops an incomplete choice. */
  function closePopup(isOrdered = false): void {
    form.value = ''
    chosenKind.value = 1
    spellIndex.value = 0
    sku.takeBack()
    offers.choose()
    buyNumber.value = limits.value.min
    hasOrdered = isOrdered
    if (!isOrdered) showChosen()
  }

  /**
   * Returns whether the choice is complete. With `needsOffers` its campaigns must have been loaded too, because the price
   * depends on them. A toast names what is missing.
   */
  async function requireChoice(needsOffers: boolean): Promise<boolean> {
    if (!(form.value ? sku.requireChoice() : await waitForShown())) return false
    if (!needsOffers || !offers.isWaiting.value) return true
    Toast('正在查询所选规格，请稍候')
    return false
  }

  /** Items paid with points skip the cart. */
  function redeem(): void {
    if (!isExchange.value || buyNumber.value > affordable.value!) return pointsAlert('当前账户积分不够兑换此商品')
    const query = { GoodsID: GoodsDetail.value.GoodsID, GoodsCount: buyNumber.value }
    closePopup(true)
    page.open('page-person/redeem/creat-order-redeem', query)
  }

  /** Adds the chosen item or a package to the cart. "buy" creates a line for a single order and opens the checkout. */
  async function addCart(way: 'cart' | 'buy', bundle?: GoodsPackage): Promise<void> {
    if (!(await requireChoice(chosenKind.value === 2))) return
    if (!state.MemberID) return toLoginFun()
    if (!ValidCount.value || buyNumber.value < 1 || buyNumber.value > ValidCount.value) return Toast('库存不足')
    if (isPoints.value) return redeem()
    const { GoodsID: id } = GoodsDetail.value
    const { DrawLotsID = '', PromotionID: drawPromotion } = offers.drawLotsDetail.value ?? {}
    const order: OrderFacts = {
      detailType: detailType.value,
      goodDetailType: kind.value,
      DrawLotsID: kind.value === 3 ? DrawLotsID : '',
      GroupBuyRuleID: rule.value?.GroupBuyRuleID ?? ''
    }
    const promotions = { 1: '', 2: offers.runningGroup.value?.PromotionID, 3: drawPromotion, 6: '' }
    const ProductID = info.value!.GoodsDetail.ProductID
    const line: CartGoodsRequest = {
      GoodsID: id!,
      Count: bundle ? 1 : buyNumber.value,
      InnerBuyID: InnerBuyID.value,
      PackageID: bundle?.PackageID ?? offers.PackageID.value ?? '',
      PromotionID: bundle ? undefined : promotions[kind.value],
      DrawLotsID,
      SourceName: bundle ? 'Package' : 'Goods',
      BuyNow: way === 'buy' ? 1 : 0,
      ...stock.regionIDs()
    }
    let tip = ''
    async function send(wanted: CartGoodsRequest) {
      const added = await addCartGoods(wanted)
      if (added.Status === 'Success') tip = await getIsSatisfyMassTips(ProductID)
      return added
    }
    const reply = await addToCart(line, send, way === 'buy')
    if (!reply) return
    if (way === 'cart') void getCartNumber()
    if (form.value) closePopup(way === 'buy')
    const openCheckout = way === 'buy' ? () => goOrderFun(reply.Data, order) : undefined
    if (tip) await publicMassTipsFun(tip, openCheckout)
    else openCheckout?.()
  }

  function goOrderFun({ CartGoodsIDList }: CartGoodsReply, facts: OrderFacts): void {
    page.open('page-mall/creat-order/creat-order', { goods: (CartGoodsIDList ?? []).join(','), ...facts })
  }

  async function addMultiGoodsCart(batch: CartBatch, way: 'addMultiCart' | 'buyMulti'): Promise<void> {
    if (!state.MemberID) return toLoginFun()
    const reply = await addToCart(
      { ...batch, CountyID: stock.regionIDs().CountyID },
      addCartGoodsBatch,
      way === 'buyMulti'
    )
    if (!reply) return
    multi.value = ''
    if (way === 'buyMulti')
      return goOrderFun(reply.Data, { detailType: '立即购买', goodDetailType: 1, DrawLotsID: '', GroupBuyRuleID: '' })
    void getCartNumber()
  }

  return reactive({
    sku: GoodsDetail,
    rows: computed(() => withThumbs(AttributeList.value, thumbs.value)),
    checkAttrbute,
    ValidCount,
    limits,
    isExchange,
    buyNumber,
    changeBuyNumber,
    setBuyNumber,
    form,
    kind,
    spellIndex,
    rule,
    detailType,
    multi,
    GoodsCount,
    getCartNumber,
    getRedeem,
    closePopup,
    mixGroup,
    directBuyFun: (what: PurchaseKind) => void choose('buy', 'buyNowType', what),
    requireChoice,
    addCart,
    addMultiGoodsCart,
    /** A tap on the row "已选". */
    selectBuyFun(): void {
      if (!info.value?.IsComing) void choose('both', 'attrType')
    },
    Addpurchase: () => void choose('cart', 'addCardType'),
    canTry: computed(() => !isEmbedded && Boolean(offers.trialDetail.value))
  })
}
