import {
  addInvoice, deleteInvoice, getCompanyRegistration, getInvoiceStat, getInvoiceTitle, modifyInvoice, queryAccountInvoice, queryInvoiceList, searchCompanies, setDefaultInvoice,
  type CompanyRegistration, type InvoiceHead, type InvoiceProof, type InvoiceTitleForm
} from '../src/api/invoice'
import { answer, refuse } from './host/answer'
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

answer(getInvoiceStat, () => ({ IsCanSpecialInvoice: 1 as const }))
answer(queryInvoiceList, (_params, { world, member }) => ({ InvoiceList: titlesOf(world, member.MemberID), TitleTypeList: { 1: '个人', 2: '公司' } }))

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
  own.push({ ...checked(form), InvoiceID: Math.max(0, ...own.map(({ InvoiceID }) => InvoiceID)) + 1, IsDefault: own.length ? '0' : '1' })
})
answer(modifyInvoice, (form, { world, member }) => { Object.assign(ownTitle(world, member.MemberID, form.InvoiceID), checked(form)) })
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
    InvoiceShowTypeList: showTypes, InvoiceItemTypeList: itemTypes, ProofData: proofOf(world, MemberID) ?? {}, SpecialCanApply: 1 as const, IsNeedVerifyProof: 1 as const,
    LastOrderInvoiceDetail: last && title
      ? { ...last.InvoiceDetail, ...title, MemberInvoiceID: title.InvoiceID, InvoiceShowTypeID: last.ShowInvoiceTypeID }
      : {}
  }
})

/** What the register knows of a company; of the last one little. */
const companies: Partial<CompanyRegistration>[] = [
  ['寿光市三元朱果蔬专业合作社', '山东省寿光市孙家集街道三元朱村', '0536-5102233', '寿光农商银行孙家集支行'],
  ['寿光市建国家庭农场', '山东省寿光市洛城街道9号', '0536-5290018', '寿光农商银行洛城支行'],
  ['寿光蔬菜产业集团有限公司', '山东省寿光市商务小区1号楼', '0536-5788888', '中国农业银行寿光市支行'],
  ['潍坊丰禾农业服务有限公司', '山东省潍坊市奎文区东风东街120号', '0536-8230066', '潍坊银行奎文支行'],
  ['咸阳秦川苗木有限公司', '陕西省咸阳市武功县普集街道', '029-37290011', '武功农商银行普集支行'],
  ['武功县普集街道农资超市']
].map(([CompanyName, RegisterAddress, PhoneNumber, BankName], place) => ({
  CompanyName, TaxpayerCode: `9137078${place}MA3C8K2X${place}Y`, RegisterAddress, PhoneNumber, BankName, AccountNumber: BankName && `907010701244205000${place}234`
}))
answer(searchCompanies, ({ Keywords }) => ({
  List: companies.filter(({ CompanyName }) => CompanyName!.includes(Keywords.trim())).map(({ CompanyName, TaxpayerCode }) => ({ CompanyName: CompanyName!, TaxpayerCode: TaxpayerCode! }))
}))
answer(getCompanyRegistration, ({ CompanyName }) => ({ Detail: companies.find(company => company.CompanyName === CompanyName) ?? {} }))
