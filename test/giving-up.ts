import { expect } from 'vitest'
import type { App } from './app'

/** Goes back to "我的" while an `upload` is held, agrees to lose the form, and sees that it is not `sent` afterwards. */
export async function giveUpDuring(app: App, upload: string, sent: string): Promise<void> {
  await app.page.goBack()
  await app.see(/内容还没有保存/)
  await app.page.locator('.van-dialog__confirm').click()
  await app.at('pages/my/my')
  await app.release(upload)
  await app.page.waitForTimeout(500)
  expect(await app.received(sent)).toEqual([])
  expect(await app.page.locator('.dialog-mask').count()).toBe(0)
}
