import { test } from 'vitest'
import { openApp } from '../../../test/app'

test.each([
  ['/page-mall/notice-detail/notice-detail?NoticeID=11', 'tarvex.sitenotice.detail.get', '暂无通知'],
  ['/page-exchange/chat-member/chat-member?ChatGroupID=1', 'tarvex.chatgroup.chatgroupmemberlist.get', '暂无数据'],
  ['/page-exchange/group-member/group-member?ChatGroupID=1', 'tarvex.chatgroup.info.get', '暂无数据'],
  ['/page-mall/agreement-detail/agreement-detail?Action=Invoicerules', 'tarvex.invoice.rule.get', '暂无数据'],
  [
    '/page-module/agreement-detail/agreement-detail?AgreementName=MemberAgreement',
    'tarvex.agreementcontent.get',
    '暂无数据'
  ]
])('%s: a reply without data shows a text', async (path, action, text) => {
  const app = await openApp(path, { as: 'farmer', answers: { [action]: { reply: { Data: null } } } })
  await app.see(text)
})
