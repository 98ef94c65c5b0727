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

/** Keeps whether special VAT invoices are offered. */
export async function getInvoiceStatistics(): Promise<InvoiceStatistics> {
  const { Data } = await getInvoiceStat()
  setState('IsCanSpecialInvoice', Data.IsCanSpecialInvoice || '')
  return Data
}

/** What each kind that is offered stands for: ordinary (1) or special (2), on paper (1) or electronic (2). */
export const invoiceKinds: Record<number, { InvoiceTypeID: number; InvoiceStyleID: number } | undefined> = {
  1: { InvoiceTypeID: 1, InvoiceStyleID: 2 },
  2: { InvoiceTypeID: 1, InvoiceStyleID: 1 },
  3: { InvoiceTypeID: 2, InvoiceStyleID: 1 },
  4: { InvoiceTypeID: 2, InvoiceStyleID: 2 }
}
/** Electronic ones are sent to a phone. */
export const goesToPhone = (kind: number) => invoiceKinds[kind]?.InvoiceStyleID === 2
/** Special ones name a company and list every goods. */
export const isSpecial = (kind: number) => invoiceKinds[kind]?.InvoiceTypeID === 2
export const everyGoods = { id: 2, name: '商品明细' }

type Terms = Partial<Pick<InvoiceOptions, 'SpecialCanApply' | 'IsNeedVerifyProof' | 'ProofData'>>
export const isFilled = (record?: object) => Object.keys(record ?? {}).length > 0
/** The member's company is approved. */
export const mayHaveSpecial = ({ SpecialCanApply, ProofData }: Terms) =>
  SpecialCanApply !== 0 && ProofData?.ProofStatusID === 3
/** An electronic special invoice names the company that was proved, and no other. */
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
/** Says why a special invoice cannot be had. */
export const tellUnproved = () => void tell('您的专票资质尚未审核通过，请审核通过后继续申请发票。')

/** A company's data for a form; what is not known is empty. */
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

/** What open lists expose that show orders by their invoices, or invoices by their state. */
export interface InvoiceLists {
  /** an invoice was applied for */
  dropOrders?: (CoreOrderIDs: number[]) => void
  /** it was cancelled, or is to be taken back */
  dropInvoice?: (InvoiceID: number) => void
  /** one is to be replaced */
  reloadInvoices?: () => void
}
export function tellInvoiceLists(tell: (lists: InvoiceLists) => void): void {
  for (const { exposed } of openPages()) if (exposed) tell(exposed)
}
