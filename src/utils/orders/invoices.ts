import {
  getInvoiceStat,
  type CompanyRegistration,
  type InvoiceHead,
  type InvoiceOptions,
  type InvoiceStatistics
} from '../../api/money/invoice'
import { openPages } from '../../platform/pages'
import { setState } from '../../store'
import { tell } from '../dialog-helpers'

/** Loads the invoice statistics, and stores whether special VAT invoices are offered. */
export async function getInvoiceStatistics(): Promise<InvoiceStatistics> {
  const { Data } = await getInvoiceStat()
  setState('IsCanSpecialInvoice', Data.IsCanSpecialInvoice || '')
  return Data
}

/** The offered kinds by `ShowInvoiceTypeID`. Type 1: ordinary, 2: special. Style 1: on paper, 2: electronic. */
export const invoiceKinds: Record<number, { InvoiceTypeID: number; InvoiceStyleID: number } | undefined> = {
  1: { InvoiceTypeID: 1, InvoiceStyleID: 2 },
  2: { InvoiceTypeID: 1, InvoiceStyleID: 1 },
  3: { InvoiceTypeID: 2, InvoiceStyleID: 1 },
  4: { InvoiceTypeID: 2, InvoiceStyleID: 2 }
}
/** True for electronic invoices, which are sent to a phone. */
export const goesToPhone = (kind: number) => invoiceKinds[kind]?.InvoiceStyleID === 2
/** True for special invoices, which name a company and list every item. */
export const isSpecial = (kind: number) => invoiceKinds[kind]?.InvoiceTypeID === 2
export const itemisedContent = { id: 2, name: '商品明细' }

type Terms = Partial<Pick<InvoiceOptions, 'SpecialCanApply' | 'IsNeedVerifyProof' | 'ProofData'>>
export const isFilled = (record?: object) => Object.keys(record ?? {}).length > 0
/** True if the member's company has been approved for special invoices. */
export const mayHaveSpecial = ({ SpecialCanApply, ProofData }: Terms) =>
  SpecialCanApply !== 0 && ProofData?.ProofStatusID === 3
/** True if electronic special invoices may only name the approved company. */
export const needsProof = ({ IsNeedVerifyProof, ProofData }: Terms) => IsNeedVerifyProof === 1 && isFilled(ProofData)
export function provedTitle(
  title: Partial<InvoiceHead>,
  { CompanyName, PhoneNumber, TaxpayerCode, RegisterAddress, BankName, AccountNumber }: Partial<CompanyRegistration>
): Partial<InvoiceHead> {
  return {
    ...title,
    InvoiceTitle: CompanyName,
    RegisterPhoneNumber: PhoneNumber,
    TaxpayerCode,
    RegisterAddress,
    BankName,
    AccountNumber,
    TitleTypeID: 2
  }
}
/** Tells the member that his company has not been approved for special invoices yet. */
export const tellUnapproved = () => void tell('您的专票资质尚未审核通过，请审核通过后继续申请发票。')

/** Returns a company's data for a form. Missing fields are empty texts. */
export function companyOf(known: Partial<CompanyRegistration> = {}): CompanyRegistration {
  const text = (field: keyof CompanyRegistration) => String(known[field] ?? '')
  return {
    CompanyName: text('CompanyName'),
    TaxpayerCode: text('TaxpayerCode'),
    RegisterAddress: text('RegisterAddress'),
    PhoneNumber: text('PhoneNumber'),
    BankName: text('BankName'),
    AccountNumber: text('AccountNumber')
  }
}

/** Functions that open lists of orders and invoices expose, so that other screens can update them. */
export interface InvoiceLists {
  /** an invoice has been requested for these orders */
  dropOrders?: (CoreOrderIDs: number[]) => void
  /** this invoice has been cancelled, or its return has been requested */
  dropInvoice?: (InvoiceID: number) => void
  /** the replacement of an invoice has been requested */
  reloadInvoices?: () => void
}
export function tellInvoiceLists(tell: (lists: InvoiceLists) => void): void {
  for (const { exposed } of openPages()) if (exposed) tell(exposed)
}
