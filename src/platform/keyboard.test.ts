import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test.each([
  ['message, with the button', '/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001', '消息', '发送'],
  ['message, with the return key', '/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001', '消息'],
  ['comment', '/page-share/share-detail/share-detail?PostID=3024', '评论', '发表'],
  ['search', '/page-person/search/search', '请输入关键词']
])(
  'keyboard: a word that is still underlined is sent too, and the return key that confirms it sends nothing (%s)',
  async (_name, path, label, button?) => {
    const app = await openApp(path, { as: 'farmer' })
    const keyboard = await app.page.context().newCDPSession(app.page)
    /** 229 means that the keyboard has used the key to confirm a word. */
    const pressReturn = (windowsVirtualKeyCode: number, text = '') =>
      keyboard.send('Input.dispatchKeyEvent', { type: 'keyDown', key: 'Enter', windowsVirtualKeyCode, text })
    const isSent = async () => (await app.received()).some(({ params }) => JSON.stringify(params).includes('红蜘蛛'))

    if (label === '评论') await app.tap('发表评论...')
    await app.screen.getByLabel(label, { exact: true }).or(app.screen.getByPlaceholder(label)).last().focus()
    await keyboard.send('Input.insertText', { text: '红' })
    await keyboard.send('Input.imeSetComposition', { text: '蜘蛛', selectionStart: 2, selectionEnd: 2 })
    await pressReturn(229)
    await app.page.waitForTimeout(300)
    expect(await isSent()).toBe(false)
    if (button) await app.screen.getByRole('button', { name: button, exact: true }).click()
    else await pressReturn(13, '\r')
    await expect.poll(isSent).toBe(true)
  }
)

test.each([
  ['chat', '/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001', '番茄叶子发黄'],
  ['form', '/page-mall/address-detail/address-detail', '保存']
])(
  'keyboard: if it covers the page and moves it up, as on an iPhone, the whole app stays visible (%s)',
  async (_name, path, text) => {
    const app = await openApp(path, { as: 'farmer' })
    await app.see(text)
    const box = app.screen.locator('textarea').last()
    await box.focus()
    await app.page.evaluate(() => {
      for (const [name, value] of Object.entries({ height: 400, pageTop: 444 }))
        Object.defineProperty(visualViewport, name, { value })
      Object.defineProperty(window, 'innerHeight', { value: 400 })
      visualViewport!.dispatchEvent(new Event('resize'))
    })
    for (const part of [app.screen.getByLabel('首页'), await app.see(text), box]) {
      const { y, height } = (await part.boundingBox())!
      expect(y).toBeGreaterThan(444)
      expect(y + height).toBeLessThan(845)
    }
    // A chat hides this button while the keyboard is open.
    await app.gone('结束咨询')
  }
)
