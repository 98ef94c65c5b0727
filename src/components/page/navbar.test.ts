import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const lists = '/page-person/my-group/my-group?pageType=follow'

test('top bar: the first button leads back, and on the only screen to the home tab', async () => {
  const app = await openApp('/page-person/follow/follow', { as: 'farmer' })
  await app.open(lists)
  await app.at('page-person/my-group/my-group')
  await app.screen.getByRole('button', { name: '返回' }).click()
  await app.at('page-person/follow/follow')
  await app.screen.getByRole('button', { name: '首页' }).click()
  await app.at('pages/index/index')
})

test('top bar menu: opens the tabs and the complaint form; a guest is sent to sign-in', async () => {
  const guest = await openApp('/page-person/about-platform/about-platform')
  const link = (name: string) => guest.screen.getByRole('navigation').getByRole('button', { name })
  await guest.screen.getByRole('button', { name: '菜单' }).click()
  await link('消息').click()
  await guest.at('page-person/login/login-accredit/login-accredit')
  expect(await guest.page.goBack()).toBeNull()
  await guest.at('page-person/about-platform/about-platform')
  await guest.screen.getByRole('button', { name: '菜单' }).click()
  await link('商城').click()
  await guest.at('pages/mall/mall')

  const teacher = await openApp('/page-person/about-platform/about-platform', { as: 'teacher' })
  await teacher.screen.getByRole('button', { name: '菜单' }).click()
  await teacher.screen.getByRole('navigation').getByRole('button', { name: '投诉' }).click()
  expect(await teacher.at('page-person/suggestion/suggestion')).toEqual({ tabType: '1' })
  await teacher.page.goBack()
  await teacher.at('page-person/about-platform/about-platform')
  await teacher.screen.getByRole('button', { name: '菜单' }).click()
  await teacher.screen.getByRole('navigation').getByRole('button', { name: '消息' }).click()
  await teacher.at('pages/message/teacherMessage/teacherMessage')
})

test('top bar: a floating button, which can be dragged, leads back to the open consultation', async () => {
  const app = await openApp('/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001', { as: 'farmer' })
  await app.call('/src/store.ts', 'setState', 'isCreatedRecord', true)
  await app.open(lists)
  await app.open('/page-person/follow/follow')
  const button = app.screen.getByRole('button', { name: '返回咨询' })
  const before = (await button.boundingBox())!
  await app.page.mouse.move(before.x + 20, before.y + 20)
  await app.page.mouse.down()
  await app.page.mouse.move(before.x - 60, before.y + 140, { steps: 5 })
  await app.page.mouse.up()
  const after = (await button.boundingBox())!
  expect([after.x - before.x, after.y - before.y]).toEqual([0, 120])
  await app.at('page-person/follow/follow')
  // The next screen shows it at the same position.
  await app.open('/page-person/about-platform/about-platform')
  await app.at('page-person/about-platform/about-platform')
  await expect.poll(async () => (await button.boundingBox())?.y).toBe(after.y)
  await button.click()
  await app.at('page-exchange/consult/consult')
})

test('top bar: a tap outside closes the menu; the first two tabs are shared with the id of the member', async () => {
  const app = await openApp('/page-person/about-platform/about-platform', { as: 'farmer' })
  await app.screen.getByRole('button', { name: '菜单' }).click()
  await app.screen.getByRole('navigation').waitFor()
  await app.page.mouse.click(60, 500)
  await app.screen.getByRole('navigation').waitFor({ state: 'detached' })

  for (const [route, query] of [
    ['/pages/index/index', '?MemberID=1001'],
    ['/pages/share/share', '?MemberID=1001'],
    ['/pages/mall/mall', '']
  ]) {
    const friend = await openApp(route, {
      as: 'farmer',
      answers: { 'tarvex.promotion.topic.ongoing.list.get': { reply: { Data: { ActivityList: [] } } } }
    })
    await friend.screen.locator('.navbar').getByRole('button', { name: '分享', exact: true }).click()
    await friend.see(route! + query!)
  }
  const invited = await openApp('/pages/index/index?MemberID=1001')
  expect(await invited.state()).toMatchObject({ InviterMemberID: 1001 })
})
