import { computed, reactive, ref, shallowRef } from 'vue'
import { getScoreAccount } from '../../api/money/account'
import { getCartGoodsCount } from '../../api/orders/cart'
import { getCommentCount, getCommentList, type GoodsComment } from '../../api/goods/comment'
import {
  getGoodsAddition,
  getGoodsInfo,
  getGoodsStock,
  type GoodsInfoReply,
  type RegionStock
} from '../../api/goods/goods'
import { getGoodsCoupons, type CouponOffer } from '../../api/goods/promotion'
import { newestOnly } from '../../composables/reading'
import { changeGoodsFavorite } from '../../composables/shop/change-goods-favorite'
import { useDeliveryRegion } from '../../composables/shop/use-delivery-region'
import { useTrialHost, type TrialRequest } from '../trial/use-trial-host'
import { openLink } from '../../platform/links'
import { onReturn, thisPage } from '../../platform/page-life'
import { getStorage } from '../../platform/storage'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { openForMember, toLoginFun } from '../../utils/member/session'
import { useOffers, useTerm } from './use-offers'
import { usePurchase } from './use-purchase'

export type GoodsPageType = 'goods' | 'giftTopic' | 'points'

/**
 * One goods with all that a person may want to know and do: the goods page and the view in other screens draw it.
 * `isPlaced` is that view. It knows no points, trials and internal purchases.
 */
export function useGoodsView({ isPlaced = false } = {}) {
  const page = thisPage()
  const GoodsID = ref<number | string>(0)
  const InnerBuyID = ref<number | string>(isPlaced ? 0 : '')
  const pageType = ref<GoodsPageType>('goods')
  /** of the gift topic that led here */
  const TopicMasterColor = ref('')
  const info = shallowRef<GoodsInfoReply>()
  const isPoints = computed(
    () => !isPlaced && (pageType.value === 'points' || info.value?.GoodsDetail?.TradeTypeID === 2)
  )

  // What stands beside the goods

  /** The goods shown, as one of the member's favourites or not. */
  const favorite = ref<{ GoodsID: number | string; FavoriteID?: number | string }>({ GoodsID: 0 })
  const GoodsCount = ref(0)
  const AllCount = ref(0)
  /** undefined until it has been answered */
  const GoodsCommentList = shallowRef<GoodsComment[]>()
  const CouponCodeList = shallowRef<CouponOffer[]>([])
  const ScoreUsableAmount = ref<number>()

  const getCartNumber = newestOnly(getCartGoodsCount, ({ Data }) => {
    GoodsCount.value = Number(Data?.GoodsCount) || 0
  })
  // He may have been in the cart.
  onReturn(() => {
    if (!isPoints.value) void getCartNumber()
  })
  const getCouponList = newestOnly(
    () => getGoodsCoupons({ GoodsID: GoodsID.value }),
    ({ Data }) => {
      CouponCodeList.value = Data?.CouponList ?? []
    }
  )
  const getRedeem = newestOnly(
    async () => (state.MemberID ? (await getScoreAccount()).Data.AccountDetail : undefined),
    account => {
      if (state.MemberID) ScoreUsableAmount.value = Number(account?.ScoreUsableAmount) || 0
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
      AllCount.value = Number(Data?.AllCount) || 0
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

  // Where it goes to, and whether it can

  const regionStock = shallowRef<RegionStock & { GoodsID: number | string }>()
  /** Asks for the goods that is being chosen, or else for the one shown. */
  const getStock: () => Promise<void> = newestOnly(
    async () => {
      const wanted = (purchase.form && purchase.sku.GoodsID) || GoodsID.value
      // Without a region nothing can be sent until the service says otherwise.
      if (!regionIDs().ProvinceID)
        regionStock.value ??= { GoodsID: wanted, ValidCount: 0, ProductValidCount: 0, IsSupportDelivery: 0 }
      const { Data } = await getGoodsStock({ GoodsID: wanted, ...regionIDs() })
      return { ...Data, GoodsID: wanted }
    },
    stock => {
      regionStock.value = stock
    }
  )
  const delivery = useDeliveryRegion(getStock, { prefersDefault: true, keepsLast: !isPlaced, staysOpen: isPlaced })
  const regionIDs = () => {
    const { ProvinceID = 0, CityID = 0, CountyID = 0 } = delivery.region.currentAddressInfo
    return { ProvinceID, CityID, CountyID }
  }
  /** The region first: what can be sent hangs on it. */
  const getDelivery = newestOnly(
    () => delivery.getDefaultShowAdress().then(getStock),
    () => {}
  )
  /** What carriers ask for it; empty when nobody has said. */
  const fee = computed(() => {
    const { DeliveryAmount, IsSupportDelivery } = regionStock.value ?? {}
    if (
      DeliveryAmount === undefined ||
      DeliveryAmount === null ||
      DeliveryAmount === '' ||
      !(isPlaced || IsSupportDelivery === 1)
    )
      return ''
    return Number(DeliveryAmount) > 0 ? `运费￥${DeliveryAmount}` : '包邮'
  })

  // The goods

  const getProductDetail = newestOnly(
    () => getGoodsInfo({ GoodsID: GoodsID.value, InnerBuyID: InnerBuyID.value }),
    ({ Data }) => {
      info.value = Data
      if (!Data.GoodsDetail) return
      if (isPoints.value) {
        pageType.value = 'points'
        CouponCodeList.value = []
        if (ScoreUsableAmount.value === undefined) void getRedeem()
      }
      purchase.renew(Data)
    }
  )

  /** Completes when the goods can be bought; the rest arrives in its own time. */
  async function initLoadInfo(id: number | string): Promise<void> {
    if (Number(id) !== Number(GoodsID.value)) favorite.value = { GoodsID: id }
    GoodsID.value = id
    // The screen is drawn first.
    setTimeout(() => {
      getExtraPageDataFun()
      if (!isPoints.value) void getCartNumber()
    }, 30)
    await Promise.all([getProductDetail(), getDelivery()])
  }
  const reloadPageData = () => void initLoadInfo(GoodsID.value)

  /** Shows another goods of the same product, the one chosen in the popup. */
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

  const purchase = usePurchase({
    isPlaced,
    GoodsID,
    InnerBuyID,
    info,
    isPoints,
    offers,
    regionStock,
    ScoreUsableAmount,
    regionIDs,
    getProductDetail,
    getStock,
    getCartNumber,
    switchTo
  })

  // What a person does with it besides buying

  /** The popup that lies over the goods. */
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
    isPlaced,
    GoodsID,
    InnerBuyID,
    pageType,
    TopicMasterColor,
    info,
    isPoints,
    isFavorite: computed(() => Boolean(Number(favorite.value.FavoriteID))),
    GoodsCount,
    AllCount,
    GoodsCommentList,
    CouponCodeList,
    ScoreUsableAmount,
    goods: computed(() => info.value?.GoodsDetail),
    lastPrice,
    promotionTime,
    regionStock,
    fee,
    offers,
    purchase,
    popup,
    initLoadInfo,
    getRedeem,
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
    shopCar: () => (isPlaced ? page.open('page-mall/shopcart/shopcart') : openForMember('page-mall/shopcart/shopcart')),
    toGoodDetail: (id: number | string) =>
      page.open('page-module/product-detail/product-detail', { GoodsID: id, InnerBuyID: InnerBuyID.value }),
    lookSizeEvent: () =>
      page.open('page-mall/size-detail/size-detail', {
        SizeMapImagePath: info.value?.GoodsDetail?.SizeMapImagePath,
        GoodsID: GoodsID.value
      }),
    toEvaluateList: () => page.open('page-mall/product-evaluate/product-evaluate', { goodsID: GoodsID.value }),
    /** kept out of the reactive record, which would unwrap what their popups expect */
    delivery: () => delivery,
    trial: () => trial
  })
}
export type GoodsView = ReturnType<typeof useGoodsView>
