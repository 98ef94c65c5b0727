import { expect } from 'vitest'
import type { App } from './app'

/** Leaves a form while its `upload` is running, and checks that the action `sent` does not follow. */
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
