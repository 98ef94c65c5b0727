import { getInvoiceStat, queryAccountInvoice, queryInvoiceList, searchCompanies, type InvoiceHead, type InvoiceProof } from '../src/api/invoice'
import { answer } from './host/answer'
import { perWorld, type World } from './host/world'
import { ordersOf } from './order-book'

const company = {
  TaxpayerCode: '93370783MA3C8K2X1Y', RegisterAddress: '山东省寿光市孙家集街道三元朱村', BankName: '寿光农商银行孙家集支行', AccountNumber: '9070107012442050001234'
}
/** The titles of every member. */
const titles = perWorld((): Record<number, InvoiceHead[] | undefined> => ({
  1001: [
    { InvoiceID: 1, InvoiceTitle: '王大山', TitleTypeID: 1, IsDefault: '1' },
    { InvoiceID: 2, InvoiceTitle: '寿光市三元朱果蔬专业合作社', TitleTypeID: 2, RegisterPhoneNumber: '0536-5102233', ...company, IsDefault: '0' }
  ]
}))
export const titlesOf = (world: World, MemberID: number): InvoiceHead[] => titles(world)[MemberID] ??= []

/** The companies that members have proved. */
const proofs = perWorld((): Record<number, InvoiceProof | undefined> => ({
  1001: { ProofStatusID: 3, CompanyName: '寿光市三元朱果蔬专业合作社', PhoneNumber: '0536-5102233', ...company }
}))
export const proofOf = (world: World, MemberID: number) => proofs(world)[MemberID]

export const itemTypes = [{ InvoiceItemTypeID: 1, InvoiceItemType: '商品类别' }, { InvoiceItemTypeID: 2, InvoiceItemType: '商品明细' }]
export const showTypes = ['电子普通发票', '纸质普通发票', '纸质专用发票', '电子专用发票'].map((ShowInvoice, place) => ({ ShowInvoiceTypeID: place + 1, ShowInvoice }))
export const titleTypes = [{ TitleTypeID: 1, TitleType: '个人' }, { TitleTypeID: 2, TitleType: '公司' }]

answer(getInvoiceStat, () => ({ IsCanSpecialInvoice: 1 as const }))
answer(queryInvoiceList, (_params, { world, member }) => ({ InvoiceList: titlesOf(world, member.MemberID), TitleTypeList: titleTypes }))

answer(queryAccountInvoice, (_params, { world, member: { MemberID } }) => {
  const last = ordersOf(world, MemberID).find(({ invoice }) => invoice?.IsApplyInvoice)?.invoice
  const title = titlesOf(world, MemberID).find(({ InvoiceID }) => InvoiceID === Number(last?.InvoiceID))
  return {
    InvoiceShowTypeList: showTypes, InvoiceItemTypeList: itemTypes, ProofData: proofOf(world, MemberID) ?? {}, SpecialCanApply: 1 as const, IsNeedVerifyProof: 1 as const,
    LastOrderInvoiceDetail: last && title
      ? { ...last.InvoiceDetail, ...title, MemberInvoiceID: title.InvoiceID, InvoiceShowTypeID: last.ShowInvoiceTypeID }
      : {}
  }
})

const companies = ['寿光市三元朱果蔬专业合作社', '寿光市建国家庭农场', '寿光蔬菜产业集团有限公司', '武功县普集街道农资超市', '潍坊丰禾农业服务有限公司', '咸阳秦川苗木有限公司']
answer(searchCompanies, ({ Keywords }) => ({
  List: companies.filter(name => name.includes(Keywords.trim())).map((CompanyName, place) => ({ CompanyName, TaxpayerCode: `9137078${place}MA3C8K2X${place}Y` }))
}))
