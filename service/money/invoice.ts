import {
  addInvoice,
  deleteInvoice,
  getCompanyRegistration,
  getInvoiceTitle,
  modifyInvoice,
  queryAccountInvoice,
  queryInvoiceList,
  searchCompanies,
  setDefaultInvoice,
  type CompanyRegistration,
  type InvoiceHead,
  type InvoiceTitleForm
} from '../../src/api/money/invoice'
import { companies, cooperative } from '../content/companies'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { ordersOf } from '../orders/order-book'
import { optionsFor } from './proof'

export const titleOf = ({
  CompanyName,
  PhoneNumber,
  TaxpayerCode,
  RegisterAddress,
  BankName,
  AccountNumber
}: CompanyRegistration) => ({
  InvoiceTitle: CompanyName,
  TitleTypeID: 2,
  TaxpayerCode,
  RegisterAddress,
  RegisterPhoneNumber: PhoneNumber,
  BankName,
  AccountNumber
})
/** The invoice titles of each member. */
const titles = perWorld((): Record<number, InvoiceHead[] | undefined> => ({
  1001: [
    { InvoiceID: 1, InvoiceTitle: '王大山', TitleTypeID: 1, IsDefault: '1' },
    { InvoiceID: 2, ...titleOf(cooperative), IsDefault: '0' }
  ]
}))
export const titlesOf = (world: World, MemberID: number): InvoiceHead[] => (titles(world)[MemberID] ??= [])

export const itemTypes = [
  { InvoiceItemTypeID: 1, InvoiceItemType: '商品类别' },
  { InvoiceItemTypeID: 2, InvoiceItemType: '商品明细' }
]
export const showTypes = ['电子普通发票', '纸质普通发票', '纸质专用发票', '电子专用发票'].map((ShowInvoice, place) => ({
  ShowInvoiceTypeID: place + 1,
  ShowInvoice
}))

answer(queryInvoiceList, (_params, { world, member }) => ({
  InvoiceList: titlesOf(world, member.MemberID),
  TitleTypeList: { 1: '个人', 2: '公司' }
}))

function ownTitle(world: World, MemberID: number, InvoiceID: unknown): InvoiceHead {
  const title = titlesOf(world, MemberID).find(each => each.InvoiceID === Number(InvoiceID))
  if (!title) throw refuse('发票抬头不存在')
  return title
}
function checked({ InvoiceTitle, TitleTypeID, ...company }: InvoiceTitleForm): Omit<InvoiceHead, 'InvoiceID'> {
  if (!InvoiceTitle?.trim()) throw refuse('请填写发票抬头')
  if (Number(TitleTypeID) !== 2) return { InvoiceTitle, TitleTypeID: 1 }
  const { TaxpayerCode = '', RegisterAddress, RegisterPhoneNumber, BankName, AccountNumber } = company
  if (!/^[0-9A-Z]{15,20}$/i.test(TaxpayerCode)) throw refuse('请填写正确的纳税人识别号')
  return { InvoiceTitle, TitleTypeID: 2, TaxpayerCode, RegisterAddress, RegisterPhoneNumber, BankName, AccountNumber }
}
answer(getInvoiceTitle, ({ InvoiceID }, { world, member }) => ownTitle(world, member.MemberID, InvoiceID))
answer(addInvoice, (form, { world, member }) => {
  const own = titlesOf(world, member.MemberID)
  own.push({
    ...checked(form),
    InvoiceID: Math.max(0, ...own.map(({ InvoiceID }) => InvoiceID)) + 1,
    IsDefault: own.length ? '0' : '1'
  })
})
answer(modifyInvoice, (form, { world, member }) => {
  Object.assign(ownTitle(world, member.MemberID, form.InvoiceID), checked(form))
})
answer(deleteInvoice, ({ InvoiceID }, { world, member }) => {
  const own = titlesOf(world, member.MemberID)
  own.splice(own.indexOf(ownTitle(world, member.MemberID, InvoiceID)), 1)
})
answer(setDefaultInvoice, ({ InvoiceID }, { world, member }) => {
  const chosen = ownTitle(world, member.MemberID, InvoiceID)
  for (const title of titlesOf(world, member.MemberID)) title.IsDefault = title === chosen ? '1' : '0'
})

answer(queryAccountInvoice, (_params, { world, member: { MemberID } }) => {
  const last = ordersOf(world, MemberID).find(({ invoice }) => invoice?.IsApplyInvoice)?.invoice
  const title = titlesOf(world, MemberID).find(({ InvoiceID }) => InvoiceID === Number(last?.InvoiceID))
  return {
    InvoiceShowTypeList: showTypes,
    InvoiceItemTypeList: itemTypes,
    ...optionsFor(world, MemberID),
    LastOrderInvoiceDetail:
      last && title
        ? {
            ...last.InvoiceDetail,
            ...title,
            MemberInvoiceID: title.InvoiceID,
            InvoiceShowTypeID: last.ShowInvoiceTypeID
          }
        : {}
  }
})

answer(searchCompanies, ({ Keywords }) => ({
  List: companies
    .filter(({ CompanyName }) => CompanyName.includes(Keywords.trim()))
    .map(({ CompanyName, TaxpayerCode }) => ({ CompanyName, TaxpayerCode }))
}))
answer(getCompanyRegistration, ({ CompanyName }) => ({
  Detail: companies.find(company => company.CompanyName === CompanyName) ?? {}
}))
