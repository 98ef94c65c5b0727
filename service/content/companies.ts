import type { CompanyRegistration } from '../../src/api/money/invoice'

const rows: [name: string, address?: string, phone?: string, bank?: string][] = [
  ['寿光市三元朱果蔬专业合作社', '山东省寿光市孙家集街道三元朱村', '0536-5102233', '寿光农商银行孙家集支行'],
  ['寿光市建国家庭农场', '山东省寿光市洛城街道9号', '0536-5290018', '寿光农商银行洛城支行'],
  ['寿光蔬菜产业集团有限公司', '山东省寿光市商务小区1号楼', '0536-5788888', '中国农业银行寿光市支行'],
  ['潍坊丰禾农业服务有限公司', '山东省潍坊市奎文区东风东街120号', '0536-8230066', '潍坊银行奎文支行'],
  ['咸阳秦川苗木有限公司', '陕西省咸阳市武功县普集街道', '029-37290011', '武功农商银行普集支行'],
  ['武功县普集街道农资超市']
]
/** The register of companies. The last one has no address, telephone number or bank. */
export const companies = rows.map(
  ([CompanyName, RegisterAddress = '', PhoneNumber = '', BankName = ''], place): CompanyRegistration => ({
    CompanyName,
    TaxpayerCode: `9137078${place}MA3C8K2X${place}Y`,
    RegisterAddress,
    PhoneNumber,
    BankName,
    AccountNumber: BankName && `907010701244205000${place}234`
  })
)
/** The cooperative that the farmer 1001 belongs to. */
export const cooperative = companies[0]!
