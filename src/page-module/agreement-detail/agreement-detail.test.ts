import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const route = '/page-module/agreement-detail/agreement-detail'

test('agreement: the text is shown without any scripts in it', async () => {
  const app = await openApp(`${route}?title=用户协议&AgreementName=MemberAgreement`)
  await app.see('一、您能用它做什么')
  await app.answer('tarvex.member.chargerule.get', {
    reply: {
      Data: { Agreement: { AgreementContent: '<p>充值不退<img src="x" onerror="document.title=\'taken\'"></p>' } }
    }
  })
  await app.open(`${route}?title=充值规则&pageType=recharge&AgreementName=MemberAgreement`)
  await app.see('充值不退')
  expect(await app.page.title()).not.toBe('taken')
  expect(await app.received('tarvex.agreementcontent.get')).toHaveLength(1)
})
