import { computed, ref, watch } from 'vue'
import {
  queryAccountInvoice,
  queryInvoiceList,
  type InvoiceChoice,
  type InvoiceOptions,
  type LastInvoice
} from '../../api/money/invoice'
import { getStorage, setStorage } from '../../platform/storage'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import {
  itemisedContent,
  getInvoiceStatistics,
  isFilled,
  isSpecial,
  mayHaveSpecial,
  needsProof,
  provedTitle,
  tellUnapproved
} from '../../utils/orders/invoices'
import { newestOnly } from '../newest-only'
import { useInvoiceTitle } from './use-invoice-title'

const wishEntry = 'IsInvoicingOrder'

/**
 * The invoice that is requested with an order: kind, title, content and phone. The last choice for or against an invoice is
 * preselected; with `needsTitle` only if the last order's invoice had a title.
 */
export function useInvoiceChoice(needsTitle = false) {
  /** 1: an invoice can be requested with the order */
  const InvoiceApplyNode = ref(0)
  /** 1: the order must have an invoice */
  const IsInvoiceRequired = ref(0)
  const lastWish = Number(getStorage(wishEntry)) === 1 ? 1 : 0
  const isInvoice = ref(needsTitle ? 0 : lastWish)
  const ShowInvoiceTypeID = ref(1)
  const invoiceInfo = ref<Partial<InvoiceOptions>>({})
  const hasFixedTitle = () => ShowInvoiceTypeID.value === 4 && needsProof(invoiceInfo.value)
  const { invoiceTitleInfo, InvoiceOrdinary, InvoiceFrom, pickTitle } = useInvoiceTitle()
  const InvoiceItemTypeID = ref<number | ''>('')
  const InvoicePhone = ref('')
  /** Recipient of the last order's invoice, until the member confirms the invoice popup. */
  let recipient: Partial<LastInvoice> = {}
  const showinvoice = ref(false)
  const showContent = ref(false)

  const titleType = computed(() => invoiceTitleInfo.value.TitleTypeID)
  const InvoiceItemTypeName = computed(() =>
    isSpecial(ShowInvoiceTypeID.value)
      ? itemisedContent.name
      : (invoiceInfo.value.InvoiceItemTypeList?.find(item => item.InvoiceItemTypeID === InvoiceItemTypeID.value)
          ?.InvoiceItemType ?? '')
  )
  const InvoiceVal = computed(() =>
    invoiceTitleInfo.value.InvoiceTitle && isInvoice.value
      ? `电子(${InvoiceItemTypeID.value === 1 ? '商品类别' : '商品明细'}-${titleType.value === 1 ? '个人' : '公司'})`
      : '请选择发票抬头'
  )
  const isShowInput = computed(
    () => state.IsInvoiceRequireExtendInfo === 1 && isSpecial(ShowInvoiceTypeID.value) && titleType.value === 2
  )

  const isUnapproved = computed(() => Number(state.IsCanSpecialInvoice) === 1 && !mayHaveSpecial(invoiceInfo.value))

  /** The user has chosen for or against an invoice. */
  let hasChosen = false
  function choose(wanted: number): void {
    hasChosen = true
    isInvoice.value = wanted
  }
  function ChangeInvoice(wanted: boolean): void {
    choose(Number(wanted))
    setStorage(wishEntry, isInvoice.value)
  }
  // Also overrides a preselection that is loaded later.
  watch([IsInvoiceRequired, isInvoice], () => {
    if (IsInvoiceRequired.value === 1) isInvoice.value = 1
  })

  // Deselects an electronic special invoice if a later reply does not allow it.
  watch([isUnapproved, ShowInvoiceTypeID], () => {
    if (!isUnapproved.value || ShowInvoiceTypeID.value !== 4) return
    ShowInvoiceTypeID.value = 1
    invoiceTitleInfo.value = {}
    InvoiceOrdinary.value = {}
    recipient = {}
    InvoiceItemTypeID.value = invoiceInfo.value.InvoiceItemTypeList?.[0]?.InvoiceItemTypeID ?? ''
    if (!hasChosen) isInvoice.value = 0
  })

  /** Applies the invoice rules in a quote. */
  function applyTerms(quote: { InvoiceApplyNode?: number; IsInvoiceRequired?: number }): void {
    InvoiceApplyNode.value = quote.InvoiceApplyNode || 0
    IsInvoiceRequired.value = quote.IsInvoiceRequired || 0
  }

  /** Preselects the invoice of the member's last order. */
  const getInvoiceInfo = newestOnly(
    async () => {
      const titles = (await queryInvoiceList()).Data.InvoiceList ?? []
      return { titles, options: (await queryAccountInvoice()).Data }
    },
    ({ titles, options }) => {
      invoiceInfo.value = options
      if (!InvoicePhone.value) InvoicePhone.value = state.MobileNumber ?? ''
      const last = options.LastOrderInvoiceDetail ?? {}
      if (needsTitle && !hasChosen && last.InvoiceTitle) isInvoice.value = lastWish
      if (
        // Keep a title that the user has picked since the request.
        !invoiceTitleInfo.value.InvoiceTitle &&
        isFilled(last) &&
        (titles.some(({ InvoiceID }) => InvoiceID === last.MemberInvoiceID) || isFilled(options.ProofData))
      ) {
        invoiceTitleInfo.value = { ...last }
        InvoiceOrdinary.value = { ...last }
        ShowInvoiceTypeID.value = last.InvoiceShowTypeID || 1
        InvoicePhone.value = last.MobileNumber || InvoicePhone.value
        InvoiceItemTypeID.value = last.InvoiceItemTypeID ?? ''
        const { RealName, ProvinceID, CityID, CountyID, Address } = last
        if (!needsTitle) recipient = { RealName, ProvinceID, CityID, CountyID, Address }
      }
      if (InvoiceItemTypeID.value === '')
        InvoiceItemTypeID.value = options.InvoiceItemTypeList?.[0]?.InvoiceItemTypeID ?? ''
    }
  )
  let loading = getInvoiceInfo()
  void newestOnly(getInvoiceStatistics, () => {})()

  function changeTypeID(kind: number): void {
    ShowInvoiceTypeID.value = kind
    if (!isSpecial(kind)) {
      invoiceTitleInfo.value = { ...InvoiceOrdinary.value }
      return
    }
    InvoiceItemTypeID.value = itemisedContent.id
    if (needsProof(invoiceInfo.value))
      invoiceTitleInfo.value = provedTitle(invoiceTitleInfo.value, invoiceInfo.value.ProofData!)
    if (titleType.value === 1) invoiceTitleInfo.value = {}
  }

  return {
    InvoiceApplyNode,
    IsInvoiceRequired,
    isInvoice,
    ShowInvoiceTypeID,
    invoiceInfo,
    invoiceTitleInfo,
    InvoiceOrdinary,
    InvoiceFrom,
    InvoiceItemTypeID,
    InvoiceItemTypeName,
    InvoicePhone,
    showinvoice,
    showContent,
    InvoiceVal,
    isShowInput,
    isUnapproved,
    applyTerms,
    ChangeInvoice,
    changeTypeID,
    invoiceRadio: choose,
    /** Opens the invoice popup. Opening it counts as requesting an invoice. */
    openInvoice(): void {
      choose(1)
      showinvoice.value = true
    },
    /** Tells the user why a special invoice is not possible. */
    radioClick(kind: number): void {
      if (isSpecial(kind) && isUnapproved.value) tellUnapproved()
    },
    hasFixedTitle,
    chooseInvoiceTitle: () => hasFixedTitle() || pickTitle(isSpecial(ShowInvoiceTypeID.value)),
    InvoiceContent(): void {
      showContent.value = !isSpecial(ShowInvoiceTypeID.value)
    },
    chooseInvoice(): void {
      setStorage(wishEntry, isInvoice.value)
      if (isInvoice.value) {
        if (!ShowInvoiceTypeID.value) return Toast('请选择发票类型')
        if (!invoiceTitleInfo.value.InvoiceTitle) return Toast('请选择发票抬头')
        if (!InvoiceItemTypeID.value) return Toast('请选择发票内容')
        recipient = {}
      }
      showinvoice.value = false
    },
    closeInvoice(): void {
      showinvoice.value = false
      setStorage(wishEntry, isInvoice.value)
    },
    /** Returns true if an invoice is requested but has no title. */
    async lacksTitle(): Promise<boolean> {
      const isWanted = () => InvoiceApplyNode.value === 1 && isInvoice.value === 1
      // The options may not be loaded yet. They contain the title and content of the last invoice.
      if (isWanted() && !isFilled(invoiceInfo.value)) await loading.catch(() => (loading = getInvoiceInfo()))
      return isWanted() && !invoiceTitleInfo.value.InvoiceTitle
    },
    /** Returns the invoice fields of the order request. */
    invoiceChoice(): InvoiceChoice {
      if (InvoiceApplyNode.value !== 1 || !isInvoice.value) return { IsApplyInvoice: 0 }
      return {
        IsApplyInvoice: 1,
        ShowInvoiceTypeID: ShowInvoiceTypeID.value,
        InvoiceFrom: InvoiceFrom.value,
        InvoiceID: invoiceTitleInfo.value.InvoiceID ?? '',
        InvoiceDetail: {
          ...recipient,
          MobileNumber: InvoicePhone.value,
          InvoiceItemTypeID: Number(InvoiceItemTypeID.value)
        }
      }
    }
  }
}
export type InvoiceWish = ReturnType<typeof useInvoiceChoice>
