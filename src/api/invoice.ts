import { action } from './action'

/** `IsCanSpecialInvoice` 1: the shop offers special VAT invoices. */
export const getInvoiceStat = action<object, { IsCanSpecialInvoice?: 0 | 1 }>('sharemall/v1/invoice', 'tarvex.invoice.stat.query')

/** Whom an invoice names as the buyer. The company's address, phone, bank and account stand on special invoices. */
export interface InvoiceHead {
  InvoiceID: number
  InvoiceTitle: string
  /** 1 a person, 2 a company */
  TitleTypeID: number | string
  TaxpayerCode?: string
  RegisterAddress?: string
  RegisterPhoneNumber?: string
  BankName?: string
  AccountNumber?: string
  IsDefault?: '0' | '1'
}
export interface TitleType { TitleTypeID: number; TitleType: string }
export const queryInvoiceList = action<object, { InvoiceList?: InvoiceHead[]; TitleTypeList?: TitleType[] }>('sharemall/v1/invoice', 'tarvex.invoice.list.query')

/** What a company has proved to get special invoices. */
export interface InvoiceProof {
  /** 3: approved */
  ProofStatusID: number
  CompanyName: string
  TaxpayerCode: string
  RegisterAddress: string
  PhoneNumber: string
  BankName: string
  AccountNumber: string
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
export const queryAccountInvoice = action<object, Partial<InvoiceOptions>>('sharemall/v1/account', 'tarvex.account.invoice.query')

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
export interface CompanySuggestion { CompanyName: string; TaxpayerCode: string }
export const searchCompanies = action<{ Keywords: string }, { List?: CompanySuggestion[] }>('sharemall/v1/invoice', 'tarvex.fuzzysearch.query')
