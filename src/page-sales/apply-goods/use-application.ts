import { computed, reactive, ref, watch } from 'vue'
import {
  applyForRefund,
  getApplication,
  getApplicationChoices,
  getRefundChoices,
  getWorkOrders,
  modifyRefund,
  submitApplication,
  type ApplicationChoices,
  type PickupDay,
  type PickupHours,
  type ServiceAddress,
  type WorkOrderGoods
} from '../../api/orders/after-sales'
import type { DeliveryAddress } from '../../api/orders/address'
import type { Choice } from '../../components/after-sales/WheelPopup.vue'
import { mediaOf, type FormFile } from '../../components/forms/form-media'
import { useAdded } from '../../composables/use-added'
import { useSubmission } from '../../composables/use-submission'
import { askBeforeLeaving } from '../../platform/overlays'
import { onLoad, thisPage } from '../../platform/page-life'
import { Toast } from '../../utils/dialog-helpers'
import { cents, yuan } from '../../utils/money'

type Kind = 'money' | 'reason' | 'way'

/** Returns a list of the service as choices, and the proposed one: the default, or else the first. */
function choicesOf<Entry extends object>(list: Entry[] | undefined, id: keyof Entry, name: keyof Entry) {
  const all = (list ?? []).map(entry => ({ value: entry[id] as number | string, text: String(entry[name] ?? '') }))
  return {
    all,
    proposed:
      all[
        Math.max(
          0,
          (list ?? []).findIndex(entry => Number((entry as { IsDefault?: unknown }).IsDefault) === 1)
        )
      ]
  }
}
const stored = (value: number | string | undefined, text = ''): Choice | undefined =>
  value ? { value, text } : undefined

/** The form that applies for a return, an exchange or a refund, or changes an application. */
export function useApplication() {
  const page = thisPage()
  const query = page.options as Record<string, string>
  const { CoreOrderID = '', fromPage = '' } = query
  const isRefund = fromPage === 'refund'
  const isChange = fromPage === 'aftersaleDetail' || query.isEdit === '1'
  const titles: Record<string, string> = {
    1: isChange && isRefund ? '修改申请' : isRefund ? '申请退款' : '申请退货',
    3: '申请换货'
  }
  const title = titles[query.WorkOrderTypeID ?? ''] ?? (fromPage === 'aftersaleDetail' ? '修改申请' : '')

  const isLoaded = ref(false)
  const WorkOrderTypeID = ref(Number(query.WorkOrderTypeID))
  const goods = ref<Partial<WorkOrderGoods>>({})
  const GoodsCount = ref(0)
  const SurplusNumber = ref(0)
  const PaymentAmount = ref('')
  const questDesc = ref('')
  const choices = reactive<Record<Kind, Choice[]>>({ money: [], reason: [], way: [] })
  const chosen = reactive<Partial<Record<Kind, Choice>>>({})
  const pictures = ref<FormFile[]>([])
  const video = ref<FormFile>()
  const media = () => ({
    ImageList: pictures.value.map(({ path }) => path),
    VedioList: video.value ? [video.value.path] : []
  })
  const written = () => JSON.stringify([questDesc.value, media()])
  const saved = ref(written())
  askBeforeLeaving(() => written() !== saved.value)

  const isPickup = computed(() => Number(chosen.way?.value) === 2)
  const pickupTimes = reactive({ days: [] as PickupDay[], hours: [] as PickupHours[] })
  /** The time marked in the popup. `pickupTime` is the confirmed one. */
  const marked = reactive<{ day?: PickupDay; slot?: PickupHours }>({})
  const pickupTime = ref<{ day: PickupDay; slot: PickupHours }>()

  const pickup = ref<ServiceAddress>()
  const ownReceiver = ref<ServiceAddress>()
  /** True if the goods are delivered to the pickup address. */
  const receiveAdressTag = ref(false)
  const receiver = computed(() => (receiveAdressTag.value ? pickup.value : ownReceiver.value))
  function changeSwitch(isSame: boolean): void {
    receiveAdressTag.value = isSame
    ownReceiver.value = pickup.value
  }

  /** Written by the address screen. */
  const addressInfo = ref<DeliveryAddress>()
  watch(
    addressInfo,
    picked => {
      if (!picked) return
      addressInfo.value = undefined
      const {
        ProvinceName,
        CityName,
        CountyName,
        OnlyAddress,
        Address,
        OriginalMobileNumber,
        MobileNumber,
        tag,
        ...person
      } = picked
      const taken: ServiceAddress = {
        ...person,
        MobileNumber: OriginalMobileNumber || MobileNumber,
        Province: ProvinceName,
        City: CityName,
        County: CountyName,
        Address: OnlyAddress || Address
      }
      if (String(tag) === '1') pickup.value = taken
      else {
        ownReceiver.value = taken
        receiveAdressTag.value = false
      }
    },
    { flush: 'sync' }
  )
  const editAdress = (tag: 1 | 2) =>
    page.open('/page-mall/address/address', { fromPage: 'aftersaleService', type: 'selected', tag })

  function takeChoices({
    ReasonList,
    RefundModeList
  }: Pick<ApplicationChoices, 'ReasonList' | 'RefundModeList'>): void {
    const money = choicesOf(RefundModeList, 'RefundID', 'RefundName')
    Object.assign(choices, { money: money.all, reason: choicesOf(ReasonList, 'ReasonID', 'ReasonName').all })
    chosen.money = money.proposed
  }

  async function getApplyRefundData(): Promise<void> {
    const { Data } = await getRefundChoices(query)
    takeChoices(Data)
    GoodsCount.value = Number(Data.CoreOrderDetail?.GoodsCount) || 0
    PaymentAmount.value = String(Data.CoreOrderDetail?.PaymentAmount ?? '')
    const earlier = Data.WorkOrderInfo
    if (!earlier) return
    questDesc.value = earlier.ApplyQuestion ?? ''
    chosen.reason = stored(earlier.ReasonID, earlier.Reason)
    chosen.money = choices.money.find(({ value }) => String(value) === String(earlier.RefundModeID)) ?? chosen.money
  }

  async function getAftersaleData(): Promise<void> {
    const { Data } = await getApplicationChoices(query)
    takeChoices(Data)
    const way = choicesOf(Data.ReturnModeList, 'returnModeID', 'returnModeName')
    choices.way = way.all
    chosen.way = way.proposed
    goods.value = Data.OrderGoodsDetail ?? {}
    SurplusNumber.value = Number(Data.OrderGoodsDetail?.SurplusNumber) || 0
    GoodsCount.value = Math.min(Number(goods.value.GoodsCount) || 0, SurplusNumber.value)
    pickup.value = ownReceiver.value = Data.ConsigneeDetail
    Object.assign(pickupTimes, { days: Data.PickupDateList ?? [], hours: Data.PickupTimeList ?? [] })
    const day = pickupTimes.days.find(({ Date }) => Date === Data.PickupDate)
    const slot = pickupTimes.hours.find(({ Show }) => Show === Data.PickupTime)
    if (!day || !slot) return
    Object.assign(marked, { day, slot })
    pickupTime.value = { day, slot }
  }

  async function getAftersaleDataInfo(): Promise<void> {
    const {
      WorkOrderInfo,
      workOrderGoodsDetail: line,
      PickAddress,
      ReceiveAddress
    } = (await getApplication(query)).Data
    if (!WorkOrderInfo) return
    const given = mediaOf(WorkOrderInfo.image)
    pictures.value = given.pictures
    video.value = given.video
    pickup.value = PickAddress ?? pickup.value
    ownReceiver.value = ReceiveAddress ?? ownReceiver.value
    GoodsCount.value = Number(line?.ApplyCount) || 0
    // `SurplusNumber` may leave out the pieces of this application.
    SurplusNumber.value = Math.max(Number(WorkOrderInfo.SurplusNumber) || 0, GoodsCount.value)
    Object.assign(goods.value, { GoodsID: line?.GoodsID, OrderGoodsID: line?.OrderGoodsID })
    chosen.money = stored(WorkOrderInfo.RefundModeID, WorkOrderInfo.RefundMode) ?? chosen.money
    chosen.reason = stored(WorkOrderInfo.ReasonID, WorkOrderInfo.Reason)
    chosen.way = stored(WorkOrderInfo.ReturnModeID, WorkOrderInfo.ReturnMode) ?? chosen.way
    questDesc.value = WorkOrderInfo.ApplyQuestion ?? ''
    WorkOrderTypeID.value = Number(WorkOrderInfo.WorkOrderTypeID)
  }
  onLoad(async () => {
    if (isRefund) await getApplyRefundData()
    else {
      await getAftersaleData()
      if (isChange) await getAftersaleDataInfo()
    }
    saved.value = written()
    isLoaded.value = true
  })

  const returnComputedPrices = computed(() => yuan(cents(GoodsCount.value * Number(goods.value.FinalPrice ?? 0))))

  /** The further fields of a return or an exchange. */
  const goodsFields = () => ({
    CoreOrderID: goods.value.CoreOrderID ?? CoreOrderID,
    OrderGoodsID: goods.value.OrderGoodsID,
    GoodsID: goods.value.GoodsID,
    WorkOrderTypeID: WorkOrderTypeID.value,
    ...(isPickup.value &&
      pickupTime.value && {
        PickupDate: pickupTime.value.day.Date,
        PickTimeID: String(pickupTime.value.slot.PickTimeID)
      }),
    PickupRealName: pickup.value?.RealName,
    PickupMobileNumber: pickup.value?.MobileNumber,
    PickupProvinceID: pickup.value?.ProvinceID,
    PickupCityID: pickup.value?.CityID,
    PickupCountyID: pickup.value?.CountyID,
    PickupAddress: pickup.value?.OnlyAddress || pickup.value?.Address,
    RealName: receiver.value?.RealName,
    MobileNumber: receiver.value?.MobileNumber,
    ProvinceID: receiver.value?.ProvinceID,
    CityID: receiver.value?.CityID,
    CountyID: receiver.value?.CountyID,
    Address: receiver.value?.OnlyAddress || receiver.value?.Address
  })

  const { submit } = useSubmission()
  /** `IsFinished: '0'` lists all applications: a refund may be finished at once. */
  const added = isChange
    ? undefined
    : useAdded(
        async () => (await getWorkOrders({ IsFinished: '0', PageID: 1, PageSize: 10 })).Data.List,
        ({ WorkOrderID }) => WorkOrderID
      )
  async function submitApply(): Promise<void> {
    const missing = [
      WorkOrderTypeID.value === 1 && !chosen.money && '请选择退款方式',
      !chosen.reason && '请选择申请原因',
      !isRefund && !questDesc.value && '请填写问题描述',
      !isRefund && !chosen.way && '请选择退回方式',
      !isRefund && GoodsCount.value < 1 && '申请数量不能为0'
    ].find(Boolean)
    if (missing) return Toast(missing)
    const application = {
      GoodsCount: GoodsCount.value,
      ReasonID: chosen.reason!.value,
      ApplyQuestion: questDesc.value,
      RefundModeID: chosen.money?.value ?? '',
      ReturnModeID: chosen.way?.value ?? '',
      ...media(),
      ...(isRefund ? { CoreOrderID, WorkOrderTypeID: '5' } : goodsFields())
    }
    const send = (wanted: typeof application) => {
      const { WorkOrderID = '' } = query
      const apply = !isRefund ? submitApplication : WorkOrderID ? modifyRefund : applyForRefund
      return apply({ ...wanted, WorkOrderID })
    }
    const findNew = added?.()
    const find = async () => {
      const found = await findNew!()
      // Another submission changes this application instead of adding a second one.
      if (found) query.WorkOrderID = String(found.WorkOrderID)
      return found
    }
    const sent = await submit('正在提交申请...', application, send, { find: findNew && find })
    if (sent)
      page.redirect('/page-sales/aftersale-detail/aftersale-detail', {
        WorkOrderID: sent.Data.WorkOrderID || query.WorkOrderID
      })
  }

  return {
    isRefund,
    isChange,
    title,
    isLoaded,
    WorkOrderTypeID,
    goods,
    GoodsCount,
    SurplusNumber,
    questDesc,
    choices,
    chosen,
    pictures,
    video,
    isPickup,
    pickupTimes,
    marked,
    pickupTime,
    pickup,
    receiver,
    receiveAdressTag,
    changeSwitch,
    addressInfo,
    editAdress,
    submitApply,
    amount: computed(() => (isRefund ? PaymentAmount.value : returnComputedPrices.value))
  }
}
