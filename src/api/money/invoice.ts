import { action, repeatable } from '../action'

const endpoint = 'sharemall/v1/invoice'

export interface InvoiceStatistics {
  /** orders for which an invoice can be requested now */
  WaitCount?: number
  InvoicedCount?: number
  InvoiceTitleCount?: number
  /** 1: the shop offers special VAT invoices */
  IsCanSpecialInvoice?: 0 | 1
  Proof?: Partial<InvoiceProof>
}
export const getInvoiceStat = repeatable<object, InvoiceStatistics>(endpoint, 'tarvex.invoice.stat.query')

/** The buyer named on an invoice. Only special invoices need a company's address, phone, bank and account. */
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
/** `TitleTypeList` has the names of the types, by `TitleTypeID`. */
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
/** For a person, the taxpayer code and the company data are left out. */
export type InvoiceTitleForm = Omit<InvoiceHead, 'InvoiceID' | 'IsDefault'> & { InvoiceID: number | '' }
export const addInvoice = action<InvoiceTitleForm>(endpoint, 'tarvex.invoice.add')
export const modifyInvoice = repeatable<InvoiceTitleForm>(endpoint, 'tarvex.invoice.detail.modify')

export interface CompanyRegistration {
  CompanyName: string
  TaxpayerCode: string
  RegisterAddress: string
  PhoneNumber: string
  BankName: string
  AccountNumber: string
}

/** A company's qualification for special invoices. */
export interface InvoiceProof extends CompanyRegistration {
  /** 1 incomplete, 2 under review, 3 approved, 4 rejected */
  ProofStatusID: number
}
/** The invoice of the member's last order, with the title that it used. */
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
  /** the kinds on offer: 1 electronic, 2 paper, 3 special on paper, 4 special electronic */
  InvoiceShowTypeList: { ShowInvoiceTypeID: number; ShowInvoice: string }[]
  /** what the invoice lists: 1 the category, 2 each item */
  InvoiceItemTypeList: { InvoiceItemTypeID: number; InvoiceItemType: string }[]
  LastOrderInvoiceDetail: Partial<LastInvoice>
  ProofData: Partial<InvoiceProof>
  SpecialCanApply: 0 | 1
  /** 1: the title of an electronic special invoice must be the company in `ProofData` */
  IsNeedVerifyProof?: 0 | 1
}
export const queryAccountInvoice = repeatable<object, Partial<InvoiceOptions>>(
  'sharemall/v1/account',
  'tarvex.account.invoice.query'
)

/** The invoice fields of a new order. */
export interface InvoiceChoice {
  IsApplyInvoice: number
  ShowInvoiceTypeID?: number
  /** where the title comes from: "Member" the saved titles, "CoreOrder" the last order */
  InvoiceFrom?: 'CoreOrder' | 'Member'
  InvoiceID?: number | ''
  InvoiceDetail?: Partial<LastInvoice>
}

export interface CompanySuggestion {
  CompanyName: string
  TaxpayerCode: string
}
export const searchCompanies = repeatable<{ Keywords: string }, { List?: CompanySuggestion[] }>(
  endpoint,
  'tarvex.fuzzysearch.query'
)
/** Returns a company's registration. For some companies all fields or some are missing. */
export const getCompanyRegistration = repeatable<{ CompanyName: string }, { Detail?: Partial<CompanyRegistration> }>(
  endpoint,
  'tarvex.ecicreditcode.get'
)
