import { expect, test } from 'vitest'
import { openApp, type App } from '../test/app'

const screen = '/page-person/about-platform/about-platform'
const live = (app: App) =>
  app.page.evaluate("import('/src/store.ts').then(({ state }) => ({ ...state }))") as Promise<Record<string, unknown>>

test('store: a restart restores the stored keys and resets the others', async () => {
  // Delayed, because the reply would set `Membership`.
  const app = await openApp(screen, {
    as: 'farmer',
    messaging: true,
    answers: { 'tarvex.index.basicinfo.get': { reply: {}, delay: 3000 } }
  })
  const written = {
    globalWaitTime: -1,
    IsSharePrice: true,
    IsWeatherOperate: false,
    adressRecordInfo: { AddressID: 3, CityName: '潍坊市' },
    Membership: 0,
    JumpUrl: '/pages/my/my',
    ControlsCoreOrderID: 7,
    NavigationHeight: '10px',
    LatestNewsId: 12
  }
  await app.call('/src/store.ts', 'setStates', written)
  await app.call('/src/store.ts', 'setState', 'adressRecordInfo.CityName', '青岛市')
  await app.page.reload()
  await expect
    .poll(() => live(app))
    .toMatchObject({
      ...written,
      adressRecordInfo: { AddressID: 3, CityName: '青岛市' },
      Membership: -1,
      JumpUrl: '',
      ControlsCoreOrderID: 0,
      NavigationHeight: '80rpx',
      MemberID: 1001,
      MobileNumber: '13800000001',
      ImPass: 'pass-1001'
    })
  expect((await app.state()).MobileNumber).toBe('13800000001')
})

test('store: the messaging password is only stored encrypted, and signing out removes it', async () => {
  const app = await openApp(screen, { as: 'farmer' })
  await app.call('/src/store.ts', 'setState', 'ImPass', 'geheim-7')
  await expect.poll(() => app.storage('credential')).not.toBeNull()
  expect(await app.page.evaluate(() => JSON.stringify(localStorage))).not.toMatch(/geheim-7|"ImPass/)
  await app.call('/src/utils/member/session.ts', 'signOut')
  await app.page.reload()
  expect(await live(app)).toMatchObject({ ImPass: null, ImUser: null, MemberID: undefined, TeacherInfo: {} })
  expect(await app.storage('credential')).toBeNull()
})

test('store: an unreadable storage entry gives the defaults', async () => {
  const app = await openApp(screen, { storage: { hoteKeyData: ['spoilt'] } })
  expect(await live(app)).toMatchObject({ Membership: expect.any(Number), MemberID: undefined, validateTime: 120 })
})

test('store: a key that cannot be read once is read again; a lost key leads to sign-in', async () => {
  const app = await openApp(screen, { as: 'farmer', messaging: true })
  const restart = (fault: string) => app.page.addInitScript(fault).then(() => app.page.reload())
  await app.sent('messaging.presence')
  await restart(`{
    const { open } = IDBFactory.prototype
    let refusals = 1
    IDBFactory.prototype.open = function (...names) {
      if (refusals--> 0) throw new DOMException('Connection to Indexed Database server lost', 'UnknownError')
      refusals = 0
      return open.apply(this, names)
    }
    const { decrypt } = SubtleCrypto.prototype
    SubtleCrypto.prototype.decrypt = function () {
      SubtleCrypto.prototype.decrypt = decrypt
      return Promise.reject(new DOMException('', 'OperationError'))
    }
  }`)
  await expect.poll(async () => (await live(app)).ImPass).toBe('pass-1001')

  await app.page.evaluate(
    () => new Promise(done => Object.assign(indexedDB.deleteDatabase('keys'), { onsuccess: done }))
  )
  await app.page.reload()
  await app.see('登录已失效，请重新登录')
})
