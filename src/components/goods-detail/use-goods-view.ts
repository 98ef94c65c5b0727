import { computed, reactive, ref, shallowRef } from 'vue'
import { getCommentCount, getCommentList, type GoodsComment } from '../../api/goods/comment'
import { getGoodsAddition } from '../../api/goods/goods'
import { getGoodsCoupons, type CouponOffer } from '../../api/goods/promotion'
import { newestOnly } from '../../composables/newest-only'
import { changeGoodsFavorite } from '../../composables/goods/change-goods-favorite'
import { useTrialHost, type TrialRequest } from '../trial/use-trial-host'
import { openLink } from '../../platform/links'
import { thisPage } from '../../platform/page-life'
import { getStorage } from '../../platform/storage'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { openForMember, toLoginFun } from '../../utils/member/session'
import { useOffers, useTerm } from './use-offers'
import { usePurchase } from './use-purchase'
import { useRegionStock } from './use-region-stock'
import { useShownGoods } from './use-shown-goods'

/**
 * Everything that the detail screen shows and does. `isEmbedded` is true for an item inside another screen, which has no
 * points, trials or internal purchases.
 */
export function useGoodsView({ isEmbedded = false } = {}) {
  const page = thisPage()
  const shown = useShownGoods(isEmbedded)
  const { GoodsID, InnerBuyID, pageType, info, isPoints, getProductDetail } = shown
  /** Colour of the trial campaign from which the item was opened. */
  const TopicMasterColor = ref('')

  /** The item as a favourite. `FavoriteID` is 0 if it is not one, and undefined until it has been loaded. */
  const favorite = ref<{ GoodsID: number | string; FavoriteID?: number | string }>({ GoodsID: 0 })
  const AllCount = ref(0)
  /** undefined until the first reply */
  const GoodsCommentList = shallowRef<GoodsComment[]>()
  const CouponCodeList = shallowRef<CouponOffer[]>([])

  const getCouponList = newestOnly(
    () => getGoodsCoupons({ GoodsID: GoodsID.value }),
    ({ Data }) => {
      CouponCodeList.value = Data?.CouponList ?? []
    }
  )
  const getDetailExtraInfo = newestOnly(
    async () => {
      const goods = favorite.value
      const { Data } = await getGoodsAddition({ GoodsID: goods.GoodsID, InnerBuyID: InnerBuyID.value })
      return { goods, FavoriteID: Data?.FavoriteID ?? 0 }
    },
    ({ goods, FavoriteID }) => {
      goods.FavoriteID ??= FavoriteID
    }
  )
  const getAllCount = newestOnly(
    () => getCommentCount({ GoodsID: GoodsID.value }),
    ({ Data }) => {
      AllCount.value = Data.AllCount ?? 0
    }
  )
  const getComments = newestOnly(
    () => getCommentList({ GoodsID: GoodsID.value }),
    ({ Data }) => {
      GoodsCommentList.value = (Data?.GoodsCommentList ?? []).slice(0, 2)
    }
  )

  function getExtraPageDataFun(): void {
    if (!isPoints.value) {
      void offers.getProductCampaign()
      void getCouponList()
    }
    void getDetailExtraInfo()
    void getAllCount()
    void getComments()
  }

  const stock = useRegionStock(isEmbedded)
  /** Completes when the item can be bought. Coupons, reviews and campaigns may arrive later. */
  async function initLoadInfo(id: number | string): Promise<void> {
    if (Number(id) !== Number(GoodsID.value)) {
      favorite.value = { GoodsID: id }
      stock.GoodsID.value = id
    }
    GoodsID.value = id
    // Lets the browser draw the screen first.
    setTimeout(() => {
      getExtraPageDataFun()
      if (!isPoints.value) void purchase.getCartNumber()
    }, 30)
    await Promise.all([getProductDetail(), stock.getDelivery()])
  }
  const reloadPageData = () => void initLoadInfo(GoodsID.value)

  /** Shows the item that was chosen in the popup, which is another one of the same product. */
  function switchTo(id: number | string): void {
    GoodsID.value = id
    favorite.value = { GoodsID: id }
    void getProductDetail()
    getExtraPageDataFun()
  }

  const offers = useOffers(() => (isPoints.value ? 0 : Number(GoodsID.value)), reloadPageData)
  const lastPrice = computed(() =>
    info.value?.LastPriceInfo?.IsShowLastPrice === 1 ? info.value!.LastPriceInfo : undefined
  )
  const promotionTime = useTerm(() => lastPrice.value && { EndTime: lastPrice.value.PromotionEndTime }, reloadPageData)

  const purchase = usePurchase(shown, stock, offers, switchTo)

  /** The open popup, apart from those for the purchase, the region and the trial order. */
  const popup = ref<'' | 'coupon' | 'group' | 'promotion'>('')
  const trial = useTrialHost()

  async function customerService(): Promise<void> {
    if (!state.MemberID) return toLoginFun()
    const kind = Number(state.IsOpenfireCustomerService)
    if (kind === 1)
      page.open('page-exchange/session/session', { GoodsID: GoodsID.value, GoodsDetail: info.value?.GoodsDetail })
    else if (kind === 2 && !(await openLink(getStorage<string>('WXCustomerServiceUrl') ?? '')))
      Toast('无法打开客服会话')
  }

  return reactive({
    isEmbedded,
    GoodsID,
    InnerBuyID,
    pageType,
    TopicMasterColor,
    info,
    isPoints,
    isFavorite: computed(() => Boolean(Number(favorite.value.FavoriteID))),
    AllCount,
    GoodsCommentList,
    CouponCodeList,
    goods: computed(() => info.value?.GoodsDetail),
    lastPrice,
    promotionTime,
    regionStock: stock.regionStock,
    fee: stock.fee,
    offers,
    purchase,
    popup,
    initLoadInfo,
    getCouponList,
    setFavorite: () => changeGoodsFavorite(favorite.value),
    customerService,
    openActivityFun(): void {
      if (state.MemberID) popup.value = 'promotion'
      else toLoginFun()
    },
    async changeCreatOrder(): Promise<void> {
      if (!(await purchase.requireChoice(true))) return
      const { sku, ValidCount: StockCount } = purchase
      const offer = offers.trialDetail.value
      trial.open({
        goods: { ...sku, StockCount, ...offer, GoodsID: sku.GoodsID } as TrialRequest['goods'],
        PromotionID: offer?.PromotionID ?? '',
        TopicMasterColor: TopicMasterColor.value
      })
    },
    shopCar: () =>
      isEmbedded ? page.open('page-mall/shopcart/shopcart') : openForMember('page-mall/shopcart/shopcart'),
    toGoodDetail: (id: number | string) =>
      page.open('page-module/product-detail/product-detail', { GoodsID: id, InnerBuyID: InnerBuyID.value }),
    lookSizeEvent: () =>
      page.open('page-mall/size-detail/size-detail', {
        SizeMapImagePath: info.value?.GoodsDetail?.SizeMapImagePath,
        GoodsID: GoodsID.value
      }),
    toEvaluateList: () => page.open('page-mall/product-evaluate/product-evaluate', { goodsID: GoodsID.value }),
    /** Functions, because the reactive record would unwrap the refs that the popups expect. */
    delivery: () => stock.delivery,
    trial: () => trial
  })
}
export type GoodsView = ReturnType<typeof useGoodsView>
