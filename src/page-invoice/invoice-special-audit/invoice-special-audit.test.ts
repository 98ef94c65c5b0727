import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'

const wizard = '/page-invoice/invoice-special-audit/invoice-special-audit'
const confirm = '.van-dialog__confirm'

test('special invoices: a company is rejected for a wrong number, and approved after the correction', async () => {
  const app = await openApp('/page-invoice/invoice-management/invoice-management', {
    as: 'neighbour',
    answers: { 'quelmora.system.config.get': { delay: 300 } }
  })
  await app.see('待提交')
  await app.tap('我的专票资质')
  expect(await app.at('page-invoice/invoice-special-audit/invoice-special-audit')).toEqual({ type: 'add' })
  const name = app.screen.getByPlaceholder('公司名称')
  await name.fill('寿光市建')
  await app.tap('寿光市建国家庭农场')
  await app.screen.getByPlaceholder('15-20位').fill('91370781MA3C8K2X1Z')
  await app.tap('下一步')
  await app.see('请检查表单填写')
  for (const [field, text] of [
    ['公司地址', '洛城街道9号'],
    ['电话号码', '0536-5290018'],
    ['开户银行', '寿光农商银行'],
    ['银行账户', '9070107012']
  ])
    await app.screen.getByPlaceholder(field!, { exact: true }).fill(text!)
  await app.screen.getByText('我已阅读并同意').click()
  await app.tap('下一步')
  await app.see('请勾选专票资质确认书')
  await app.screen.getByText('我已阅读并同意').click()
  await app.tap('下一步')

  await pickPictures(app, [10], '上传营业执照')
  await app.sent('tarvex.upload.imgbase64')
  await app.tap('保存')
  await app.see('请先上传相关资质文件')
  // A picture whose upload has failed can be uploaded again.
  await app.answer('tarvex.upload.imgbase64', { reply: { ErrMsg: '系统繁忙' }, times: 1 })
  await pickPictures(app, [20], '上传开户许可证')
  await app.tap('重试')
  await app.sent('tarvex.upload.imgbase64', 3)
  await app.gone('重试')
  // A document replaced just before saving is submitted in its new version.
  await app.answer('tarvex.upload.imgbase64', { delay: 500, times: 1 })
  await pickPictures(app, [30], '上传营业执照')
  await app.tap('保存')
  await app.see('专票资料提交完成')
  const { ImgPaths } = (await app.sent('tarvex.proofimage.add')) as {
    ImgPaths: { ProofKey: string; FilePath: string }[]
  }
  expect(ImgPaths.map(({ ProofKey, FilePath }) => [ProofKey, FilePath])).toEqual([
    ['BusinessLicense', 'upload/3.gif'],
    ['BankPermit', 'upload/2.gif']
  ])

  await app.tap('完成')
  await app.see('等待审核')
  await expect.poll(() => app.screen.getByPlaceholder('公司名称（必填）').inputValue()).toBe('寿****场')
  await app.control({ desk: 'clear' })
  await app.page.goBack()
  await app.see('已驳回')
  await app.tap('我的专票资质')
  await app.see('纳税人识别号与营业执照不一致')
  await app.tap('修改')
  await app.screen.getByPlaceholder('15-20位').fill('91370781MA3C8K2X1Y')
  await app.tap('下一步')
  await app.tap('保存')
  await app.tap('完成')
  await app.control({ desk: 'clear' })
  await app.page.goBack()
  await app.see('已通过')
  await app.tap('我的专票资质')
  await app.tap('删除')
  await app.see('审核通过30天内无法删除')
})

test('special invoices: without the list of required documents none can be submitted', async () => {
  const app = await openApp(`${wizard}?type=edit`, {
    as: 'farmer',
    answers: { 'quelmora.system.config.get': { reply: { Data: { InvoiceLicense: undefined } } } }
  })
  await app.see('系统参数错误')
  await app.tap('下一步')
  await app.tap('保存')
  await app.see('请先上传相关资质文件')
  expect(await app.received('tarvex.proofimage.add')).toEqual([])
})

test('special invoices: a company can delete its data, and without required documents that step is skipped', async () => {
  const app = await openApp('/page-invoice/invoice-special-wait/invoice-special-wait', { as: 'farmer' })
  await app.see('审核已通过')
  await app.tap('删除')
  await app.page.locator(confirm).click()
  await app.sent('tarvex.proof.delete')
  await app.answer('tarvex.proof.detail.get', {
    reply: {
      Data: {
        Proof: {
          CompanyName: 'a',
          TaxpayerCode: 'b',
          RegisterAddress: 'c',
          PhoneNumber: '1',
          BankName: 'd',
          AccountNumber: '2'
        }
      }
    }
  })
  await app.open(`${wizard}?type=edit`)
  await expect.poll(() => app.screen.getByPlaceholder('公司名称').inputValue()).toBe('a')
  await app.screen.getByPlaceholder('15-20位').fill('91370781MA3C8K2X1Y')
  await app.tap('下一步')
  await app.see('专票资料提交完成')
  await app.tap('添加资质信息')
  await expect.poll(() => app.screen.getByPlaceholder('公司名称').inputValue()).toBe('a')
})

test('special invoices: a large photo is reduced and can be uploaded', async () => {
  const app = await openApp(`${wizard}?type=edit`, { as: 'farmer' })
  await app.tap('下一步')
  const buffer = Buffer.concat([await app.page.screenshot({ type: 'jpeg' }), Buffer.alloc(5 * 2 ** 20)])
  const chooser = app.page.waitForEvent('filechooser')
  await app.screen.getByRole('button', { name: '上传营业执照' }).click()
  await (await chooser).setFiles({ name: 'camera.jpg', mimeType: 'image/jpeg', buffer })
  await app.sent('tarvex.upload.imgbase64')
})
