import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('rules text: several spaces in a row are kept, and nothing else changes', async () => {
  const Content = '<div>\n  <p  style="color: red">  满100元  可开票</p>\n  <p>次日 开出</p></div>'
  const app = await openApp('/page-mall/agreement-detail/agreement-detail?title=开票规则&Action=Invoicerules', {
    as: 'farmer',
    answers: { 'tarvex.invoice.rule.get': { reply: { Data: { Content } } } }
  })
  const first = await app.see(/满100元/)
  expect(await first.textContent()).toBe('\u2003\u2003满100元\u2003\u2003可开票')
  expect(await first.evaluate(text => text.style.color)).toBe('red')
  expect(await first.evaluate(text => text.parentElement!.innerText)).not.toMatch(/^\s*\n/)
  await app.see('次日 开出')
})
