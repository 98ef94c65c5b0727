import { action, repeatable } from '../action'

const endpoint = 'sharemall/v1/invoice'

export interface InvoiceStatistics {
  /** orders that wait for an invoice */
  WaitCount?: number
  InvoicedCount?: number
  InvoiceTitleCount?: number
  /** 1: the shop offers special VAT invoices */
  IsCanSpecialInvoice?: 0 | 1
  Proof?: Partial<InvoiceProof>
}
export const getInvoiceStat = repeatable<object, InvoiceStatistics>(endpoint, 'tarvex.invoice.stat.query')

/** Whom an invoice names as the buyer. The company's address, phone, bank and account stand on special invoices. */
export interface InvoiceHead {
  InvoiceID: number
  InvoiceTitle: string
  /** 1 a person, 2 a company */
  TitleTypeID: number
  TaxpayerCode?: string
  RegisterAddress?: string
  RegisterPhoneNumber?: string
  BankName?: string
  AccountNumber?: string
  IsDefault?: '0' | '1'
}
/** `TitleTypeList` has the name of each `TitleTypeID`. */
export const queryInvoiceList = repeatable<
  object,
  { InvoiceList?: InvoiceHead[]; TitleTypeList?: Record<string, string> }
>(endpoint, 'tarvex.invoice.list.query')
export const setDefaultInvoice = repeatable<{ InvoiceID: number }>(endpoint, 'tarvex.defaultinvoice.set')
export const deleteInvoice = repeatable<{ InvoiceID: number }>(endpoint, 'tarvex.invoice.delete')
export const getInvoiceTitle = repeatable<{ InvoiceID: number }, InvoiceHead>(
  endpoint,
  'tarvex.invoicetitle.detail.get'
)
/** A person's title has neither number nor company data. */
export type InvoiceTitleForm = Omit<InvoiceHead, 'InvoiceID' | 'IsDefault'> & { InvoiceID: number | '' }
export const addInvoice = action<InvoiceTitleForm>(endpoint, 'tarvex.invoice.add')
export const modifyInvoice = repeatable<InvoiceTitleForm>(endpoint, 'tarvex.invoice.detail.modify')

/** A company as it is registered. */
export interface CompanyRegistration {
  CompanyName: string
  TaxpayerCode: string
  RegisterAddress: string
  PhoneNumber: string
  BankName: string
  AccountNumber: string
}

/** What a company has proved to get special invoices. */
export interface InvoiceProof extends CompanyRegistration {
  /** 1 incomplete, 2 waits for its review, 3 approved, 4 refused */
  ProofStatusID: number
}
/** The invoice of the member's last order, with the title as it was. */
export interface LastInvoice extends InvoiceHead {
  InvoiceShowTypeID: number
  InvoiceItemTypeID: number
  MemberInvoiceID: number
  MobileNumber: string
  RealName?: string
  ProvinceID?: number
  CityID?: number
  CountyID?: number
  Address?: string
}
export interface InvoiceOptions {
  /** 3 and 4 are special invoices; 1 and 4 are sent to a phone */
  InvoiceShowTypeList: { ShowInvoiceTypeID: number; ShowInvoice: string }[]
  /** 1 the kind of goods, 2 every goods */
  InvoiceItemTypeList: { InvoiceItemTypeID: number; InvoiceItemType: string }[]
  LastOrderInvoiceDetail: Partial<LastInvoice>
  ProofData: Partial<InvoiceProof>
  SpecialCanApply: 0 | 1
  /** 1: a special invoice names the company that was proved */
  IsNeedVerifyProof?: 0 | 1
}
export const queryAccountInvoice = repeatable<object, Partial<InvoiceOptions>>(
  'sharemall/v1/account',
  'tarvex.account.invoice.query'
)

/** What of an invoice goes along with an order. */
export interface InvoiceChoice {
  IsApplyInvoice: number
  ShowInvoiceTypeID?: number
  /** "Member": one of his titles; "CoreOrder": that of his last order */
  InvoiceFrom?: 'CoreOrder' | 'Member'
  InvoiceID?: number | ''
  InvoiceDetail?: Partial<LastInvoice>
}

/** Companies whose names hold these signs. */
export interface CompanySuggestion {
  CompanyName: string
  TaxpayerCode: string
}
export const searchCompanies = repeatable<{ Keywords: string }, { List?: CompanySuggestion[] }>(
  endpoint,
  'tarvex.fuzzysearch.query'
)
/** What is known of a company; nothing, or not all of it, of some. */
export const getCompanyRegistration = repeatable<{ CompanyName: string }, { Detail?: Partial<CompanyRegistration> }>(
  endpoint,
  'tarvex.ecicreditcode.get'
)
