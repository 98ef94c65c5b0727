import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test.each([
  [
    'consultation',
    '/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001',
    'share/v1/consult',
    'tarvex.consult.send.text'
  ],
  ['group', '/page-exchange/chat/chat?ChatGroupID=1', 'share/v1/chatgroup', 'tarvex.groupchat.send.text'],
  ['customer service', '/page-exchange/session/session', 'customerservice/v1/consult', 'tarvex.consult.send.text']
])(
  '%s: on a bad line a text stays where it was written, is stored once, and outlives a restart',
  async (_name, path, endpoint, action) => {
    const app = await openApp(path, { as: 'farmer', messaging: true, storage: { chat_1: 1 } })
    const said = ['下了三天雨', '要打什么药', '叶子背面有白毛']
    const own = async () =>
      (await app.screen.locator('.bubble.text').allTextContents()).filter(text => said.includes(text))
    const write = async (text: string) => {
      await app.screen.getByLabel('消息', { exact: true }).fill(text)
      await app.screen.getByRole('button', { name: '发送', exact: true }).click()
    }
    await app.screen.locator('.bubble').first().waitFor()

    // It arrives, but the phone does not hear of it.
    let isLost = true
    await app.page.route(`**/${endpoint}`, async route => {
      if (!isLost || !route.request().postData()?.includes(action)) return route.continue()
      isLost = false
      await route.fetch()
      await route.abort()
    })
    await write(said[0]!)
    await app.sent('messaging.message')
    await expect.poll(own).toEqual(said.slice(0, 1))

    await app.answer(action, { fault: 'broken', times: 1 })
    await write(said[2]!)
    await app.see('发送失败')
    await write(said[1]!)
    await expect
      .poll(async () => Object.values(await app.storage<Record<string, object[]>>('unsentTexts')).flat().length)
      .toBe(1)
    await app.page.reload()
    await app.tap('重新发送')
    await app.gone('发送失败')
    await expect.poll(own).toEqual(said)
    await expect.poll(() => app.storage('unsentTexts')).toBeNull()
    await app.page.reload()
    await expect.poll(own).toEqual(said)
  }
)
