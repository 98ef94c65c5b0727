import { normalize } from 'node:path'
import { expect, test, vi } from 'vitest'
import { openApp, url } from '../../../test/app'
import type { NativePlugins } from '../../../test/native'
import { routeText } from '../route-text'

/** The plugins of an Android phone. */
const android = (more: NativePlugins = {}): NativePlugins => ({
  App: { minimizeApp: vi.fn(), exitApp: vi.fn() },
  SystemBars: { setStyle: vi.fn(), hide: vi.fn(), show: vi.fn() },
  SplashScreen: { hide: vi.fn() },
  Device: {
    getInfo: vi.fn(() => ({ manufacturer: 'HUAWEI', model: 'NOH-AN00', osVersion: '12', androidSDKVersion: 31 }))
  },
  ...more,
  CapacitorWechat: { initialize: vi.fn(), ...more.CapacitorWechat }
})

test('phone app: the launch picture disappears after the first view', async () => {
  const hide = vi.fn()
  await openApp('/pages/index/index', { native: android({ SplashScreen: { hide } }) })
  await expect.poll(() => hide.mock.calls.length).toBe(1)
})

test('phone app: until the user agrees, it sends nothing and calls no plugin; then a tapped push message opens its screen', async () => {
  const native = android({ PushNotifications: { requestPermissions: vi.fn(), register: vi.fn() } })
  const app = await openApp('', { native, storage: { consentGiven: false } })
  const data = { PagePath: '/page-person/about-platform/about-platform' }
  await app.emit('PushNotifications', 'pushNotificationActionPerformed', { notification: { id: '1', data } })
  await app.see('《隐私政策》')
  const requests = 'performance.getEntriesByType("resource").filter(({ name }) => name.includes("/service/")).length'
  expect(await app.page.evaluate(requests)).toBe(0)
  const { SplashScreen, ...others } = native
  for (const method of Object.values(others).flatMap(Object.values)) expect(method).not.toHaveBeenCalled()
  await expect.poll(() => SplashScreen!.hide).toHaveBeenCalled()

  await app.tap('不同意')
  await expect.poll(() => native.App!.exitApp).toHaveBeenCalled()
  await app.tap('同意')
  await app.at('page-person/about-platform/about-platform')
  await app.sent('tarvex.client.bind')
  expect(native.CapacitorWechat!.initialize).toHaveBeenCalledWith({
    appId: expect.stringMatching(/^wx/),
    universalLink: expect.stringMatching(/^https:/)
  })
  await app.page.reload()
  await app.at('page-person/about-platform/about-platform')
})

test('phone app on an iPhone: a user who does not agree is told that the app needs it; then a followed link opens its screen', async () => {
  const app = await openApp('/page-person/about-platform/about-platform', {
    phone: 'ios',
    native: android(),
    storage: { consentGiven: false }
  })
  await app.tap('不同意')
  await app.see('您同意后，才能使用本应用。')
  await app.tap('同意')
  await app.at('page-person/about-platform/about-platform')
})

test('phone app: names the phone and its push id to the service, and a tapped push message opens its screen', async () => {
  const PushNotifications = {
    requestPermissions: () => ({ receive: 'granted' }),
    register: () => void app.emit('PushNotifications', 'registration', { value: 'token-1' })
  }
  const app = await openApp('/page-person/follow/follow', { as: 'farmer', native: android({ PushNotifications }) })
  expect(await app.sent('tarvex.client.bind', 2)).toMatchObject({
    DeviceType: 'android',
    PushClientID: 'token-1',
    DeviceInfo: { DeviceBrand: 'huawei', DeviceModel: 'NOH-AN00', OsName: 'android', OsVersion: '12' }
  })
  const tap = (id: string, data: object) =>
    app.emit('PushNotifications', 'pushNotificationActionPerformed', { actionId: 'tap', notification: { id, data } })
  await tap('1', { PagePath: '/page-person/my-group/my-group?type=1' })
  expect(await app.at('page-person/my-group/my-group')).toEqual({ type: '1' })
  await tap('2', { IsOutLogin: '1', OutLoginHint: '账号在其他手机登录' })
  await app.see('账号在其他手机登录')
})

test('phone app on Android: a tapped push message that is reported again after a restart opens nothing', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer', native: android({ PushNotifications: {} }) })
  const notification = { id: '1', data: { PagePath: '/page-person/follow/follow' } }
  const tap = () => app.emit('PushNotifications', 'pushNotificationActionPerformed', { actionId: 'tap', notification })
  await tap()
  await app.at('page-person/follow/follow')
  await app.call('/src/platform/pages.ts', 'relaunch', '/pages/my/my')
  await app.at('pages/my/my')
  await app.page.reload()
  await app.see('我的订单')
  await tap()
  await app.page.waitForTimeout(300)
  await app.at('pages/my/my')
})

test("phone app on an iPhone: the page's policy allows the app's own files, whose addresses begin with capacitor:", async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer', native: android() })
  // Chromium does not know that scheme. Without "http:", the policy allows these files only if it would on an iPhone.
  await app.page.route(
    ({ pathname }) => pathname === '/',
    async route => {
      const response = await route.fetch()
      await route.fulfill({ response, body: (await response.text()).replaceAll(' http:', '') })
    }
  )
  await app.page.reload()
  await app.open('/page-module/invite-poster/invite-poster')
  await app.see('分享海报')
})

test('phone app on an iPhone: the plugin finds the position, if necessary a rough one; a refusal is remembered', async () => {
  const getCurrentPosition = vi.fn((options: PositionOptions) => {
    if (options.enableHighAccuracy) throw Object.assign(new Error(), { code: 'OS-PLUG-GLOC-0010' })
    return { coords: { longitude: 108.9, latitude: 34.2 } }
  })
  const app = await openApp('/pages/my/my', { phone: 'ios', native: android({ Geolocation: { getCurrentPosition } }) })
  const find = () => app.call('/src/platform/position.ts', 'getPosition')
  expect(await find()).toMatchObject({ longitude: expect.closeTo(108.9046, 4) })
  getCurrentPosition.mockImplementation(() => {
    throw Object.assign(new Error(), { code: 'OS-PLUG-GLOC-0003' })
  })
  await expect(find()).rejects.toThrow()
  expect(await app.call('/src/platform/permissions.ts', 'getPermission', 'geolocation')).toBe('denied')
})

test.each([
  ['paid', 'page-mall/payment-success/payment-success', undefined],
  ['cancelled on Android', 'page-mall/order-detail/order-detail', { message: 'User cancelled', code: '-2' }],
  [
    'cancelled on an iPhone',
    'page-mall/order-detail/order-detail',
    { message: 'User cancelled the WeChat operation.' }
  ],
  ['refused', 'page-mall/pay-order/pay-order', { message: 'WeChat error (-1)', code: '-1' }]
])('phone app: an order that is %s in WeChat leads to %s', async (_name, route, fault) => {
  const sendPaymentRequest = vi.fn(() => {
    if (fault) throw Object.assign(new Error(), fault)
  })
  const CapacitorWechat = { isInstalled: () => ({ installed: true }), sendPaymentRequest }
  const app = await openApp('/page-mall/order-list/order-list', { as: 'farmer', native: android({ CapacitorWechat }) })
  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')
  await app.tap('微信支付')
  await expect.poll(() => sendPaymentRequest.mock.calls.length).toBe(1)
  await app.at(route)
  expect(sendPaymentRequest).toHaveBeenCalledWith({
    partnerId: expect.any(String),
    prepayId: expect.stringMatching(/^pay-/),
    nonceStr: expect.any(String),
    timeStamp: expect.stringMatching(/^\d+$/),
    package: 'Sign=WXPay',
    sign: expect.any(String)
  })
})

test('phone app: if the user returns from WeChat without an answer, the order is shown', async () => {
  const CapacitorWechat = { isInstalled: () => ({ installed: true }), sendPaymentRequest: () => new Promise(() => {}) }
  const app = await openApp('/page-mall/order-list/order-list', { as: 'farmer', native: android({ CapacitorWechat }) })
  await app.tap('去支付')
  await app.tap('微信支付')
  await app.sent('tarvex.paymodes.change.query')
  await app.page.waitForTimeout(500)
  await app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await app.at('page-mall/order-detail/order-detail')
})

test('phone app: if Android ends it while the camera is open, its next start opens the same screen, with the typed text', async () => {
  const app = await openApp('/page-person/suggestion/suggestion?from=test', { as: 'farmer', native: android() })
  await app.screen.locator('textarea').fill('叶子发黄')
  await app.screen.getByRole('button', { name: '添加图片' }).click()
  await Promise.all([app.page.waitForEvent('filechooser'), app.tap('拍照')])
  await app.page.goto(url)
  expect(await app.at('page-person/suggestion/suggestion')).toMatchObject({ from: 'test' })
  await expect.poll(() => app.screen.locator('textarea').inputValue()).toBe('叶子发黄')
  await app.tap('提交')
  expect(await app.sent('tarvex.suggestion.submit')).toMatchObject({ SuggestionContent: '叶子发黄' })
  await app.at('page-person/success-tips/success-tips')
  await app.page.goto(url)
  await app.at('pages/index/index')
})

test('phone app: after a photo has been chosen from the album, its next start opens the home tab', async () => {
  const app = await openApp('/page-person/suggestion/suggestion', { as: 'farmer', phone: 'ios', native: android() })
  const button = app.screen.getByRole('button', { name: '添加图片' })
  const [chooser] = await Promise.all([app.page.waitForEvent('filechooser'), button.click()])
  await chooser.setFiles('public/static/logo.png')
  await app.page.goto(url)
  await app.at('pages/index/index')
})

test('phone app: if Android ends it during a payment in WeChat, its next start opens the order', async () => {
  const CapacitorWechat = {
    isInstalled: () => ({ installed: true }),
    sendPaymentRequest: vi.fn(() => new Promise(() => {}))
  }
  const app = await openApp('/page-mall/order-list/order-list', { as: 'farmer', native: android({ CapacitorWechat }) })
  await app.tap('去支付')
  await app.tap('微信支付')
  await expect.poll(() => CapacitorWechat.sendPaymentRequest).toHaveBeenCalled()
  await app.page.goto(url)
  await app.at('page-mall/order-detail/order-detail')
})

test("phone app: says if WeChat is missing, and offers no Alipay without the operator's plugin", async () => {
  const CapacitorWechat = { isInstalled: () => ({ installed: false }) }
  const app = await openApp('/page-mall/order-list/order-list', { as: 'farmer', native: android({ CapacitorWechat }) })
  await app.tap('去支付')
  await app.tap('微信支付')
  await app.see('请先安装微信APP')
  await app.at('page-mall/pay-order/pay-order')
  expect(await app.screen.getByText('支付宝').count()).toBe(0)
})

test("phone app: without the operator's plugin, sign-in begins with the SMS code and offers nothing else", async () => {
  const app = await openApp('/pages/my/my', { native: android() })
  await app.call('/src/utils/member/session.ts', 'toLoginFun')
  await app.at('page-person/login/login-code/login-code')
  await app.see('验证码登录')
  expect(await app.page.getByText('手机号一键登录').count()).toBe(0)
})

test("phone app: the operator's plugin signs in with one tap and pays with Alipay", async () => {
  const OperatorServices = {
    prepareSignIn: () => {},
    signIn: () => ({ access_token: 'token', openid: 'id' }),
    getPhoneNumber: () => ({ phoneNumber: '13800000001' }),
    payWithAlipay: vi.fn(() => ({ outcome: 'success' }))
  }
  const app = await openApp('/pages/my/my', { native: android({ OperatorServices }) })
  await app.call('/src/utils/member/session.ts', 'toLoginFun')
  await app.at('page-person/login/login-accredit/login-accredit')
  await app.screen.getByLabel('我已阅读并同意').check()
  await app.tap('手机号一键登录')
  expect(await app.sent('tarvex.mobilelogin.rapidconfirm')).toMatchObject({
    MobileNumber: '13800000001',
    CarrierToken: 'token'
  })
  expect(await app.call('/src/platform/payment.ts', 'requestPayment', 'alipay', 'order=1')).toBe('success')
  expect(OperatorServices.payWithAlipay).toHaveBeenCalledWith({ orderInfo: 'order=1' })
})

test('phone app: an item is shared as a mini program, without one as a link, and a poster as a picture', async () => {
  const share = vi.fn()
  const app = await openApp('/page-module/product-detail/product-detail?GoodsID=52801&InnerBuyID=0', {
    as: 'farmer',
    native: android({ CapacitorWechat: { share } })
  })
  await app.screen.getByRole('button', { name: '分享' }).click()
  await app.tap('微信好友')
  const picture = expect.stringMatching(/^data:image\/jpeg;base64,.{1000}/)
  await expect
    .poll(() => share.mock.lastCall)
    .toMatchObject([
      {
        type: 'miniprogram',
        scene: 0,
        miniProgramUsername: 'gh_standin',
        miniProgramPath: expect.stringContaining('GoodsID=52801'),
        imageUrl: picture
      }
    ])
  const miniProgram = { id: '', path: '/pages/my/my', type: 0, webUrl: '#' }
  await app.call('/src/platform/share.ts', 'share', { type: 5, title: '', summary: '', imageUrl: '', miniProgram })
  expect(share).toHaveBeenLastCalledWith(
    expect.objectContaining({ type: 'link', link: 'https://www.example.com/verdaqo/#/pages/my/my' })
  )
  await app.open('/page-module/invite-poster/invite-poster')
  await app.tap('分享海报')
  await expect.poll(() => share.mock.lastCall).toEqual([{ type: 'image', scene: 0, imageUrl: picture }])
})

test('phone app on Android: a poster is saved in the shared album, which survives the app', async () => {
  const savePhoto = vi.fn()
  const Media = {
    savePhoto,
    getAlbumsPath: () => ({ path: '/storage/emulated/0/Android/media/cn.example.verdaqo' }),
    createAlbum: () => {
      throw new Error('Album already exists')
    }
  }
  const app = await openApp('/page-module/invite-poster/invite-poster', { as: 'farmer', native: android({ Media }) })
  await app.tap('下载海报')
  await app.see('下载成功')
  const [[saved]] = savePhoto.mock.calls as [[Record<'path' | 'albumIdentifier', string>]]
  expect(saved.path).toMatch(/^http.*\.jpg$/)
  expect(normalize(saved.albumIdentifier)).toBe('/storage/emulated/0/Pictures/Verdaqo')
})

test("phone app: the phone's back button closes a popup or a chat's panel, then the screen, and leaves the app from a tab", async () => {
  const minimizeApp = vi.fn()
  const app = await openApp('/pages/my/my', { as: 'farmer', native: android({ App: { minimizeApp } }) })
  const back = () => app.emit('App', 'backButton', { canGoBack: true })
  await app.open('/page-module/product-detail/product-detail?GoodsID=52801&InnerBuyID=0')
  await app.screen.getByRole('button', { name: '分享' }).click()
  await app.see('微信好友')
  await back()
  await app.gone('微信好友')
  await app.at('page-module/product-detail/product-detail')
  await app.open('/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001')
  await app.screen.getByLabel('更多').click()
  await app.see('选择农资')
  await back()
  await app.gone('选择农资')
  await app.at('page-exchange/consult/consult')
  await back()
  await app.at('page-module/product-detail/product-detail')
  await back()
  await app.at('pages/my/my')
  expect(minimizeApp).not.toHaveBeenCalled()
  await back()
  await expect.poll(() => minimizeApp.mock.calls.length).toBe(1)
  await app.at('pages/my/my')
})

test('phone app on Android: asks whether to open the camera or the album, and the camera for a picture or a video', async () => {
  const app = await openApp('/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001', {
    as: 'farmer',
    native: android()
  })
  const acceptedBy = async (way: string) => {
    const [chooser] = await Promise.all([app.page.waitForEvent('filechooser'), app.tap(way)])
    return chooser.element().getAttribute('accept')
  }
  await app.screen.getByLabel('更多').click()
  await app.tap('拍摄')
  expect(await acceptedBy('拍视频')).toBe('video/*')
  await app.open('/page-person/suggestion/suggestion')
  await app.screen.getByRole('button', { name: '添加图片' }).click()
  await app.see('拍照')
  expect(await acceptedBy('从相册选择')).toBe('image/*')
})

test('phone app on Android: says if the camera does not open because the permission is missing', async () => {
  const app = await openApp('/page-person/suggestion/suggestion', { as: 'farmer', native: android() })
  const takePhoto = async () => {
    await app.screen.getByRole('button', { name: '添加图片' }).click()
    const [chooser] = await Promise.all([app.page.waitForEvent('filechooser'), app.tap('拍照')])
    return chooser.element()
  }
  const cancelled = await takePhoto()
  await app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await cancelled.dispatchEvent('cancel')
  expect(await app.page.getByText('没有相机权限').count()).toBe(0)
  await (await takePhoto()).dispatchEvent('cancel')
  await app.see(/没有相机权限/)
})

test('phone app: once the microphone has been allowed, the first press records, also after a restart', async () => {
  const app = await openApp('/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001', {
    as: 'farmer',
    native: android(),
    permissions: ['microphone']
  })
  const press = async () => {
    await app.screen.getByLabel('语音', { exact: true }).click()
    await app.screen.getByText('按住 说话').hover()
    await app.page.mouse.down()
  }
  await press()
  await expect.poll(() => app.storage('microphoneAllowed')).toBe(true)
  await app.page.reload()
  await press()
  await app.see('松开发送')
})

test('phone app on Android: a wide video covers the whole screen until the back button is pressed', async () => {
  const app = await openApp(routeText('page-share/picture-preview/picture-preview', { param: { PostID: 3015 } }), {
    as: 'farmer',
    native: android()
  })
  const sizeOfVideo = () => app.screen.locator('.slot-pager > section:not([inert]) video').boundingBox()
  await app.tap('全屏观看')
  await expect.poll(sizeOfVideo).toEqual({ x: 0, y: 0, width: 390, height: 844 })
  await app.emit('App', 'backButton')
  await expect.poll(async () => (await sizeOfVideo())!.height).toBeLessThan(844)
  await app.at('page-share/picture-preview/picture-preview')
})

test('phone app on Android: a lesson is shown on the lock screen until its player is closed', async () => {
  const setMetadata = vi.fn()
  const states: string[] = []
  const setPlaybackState = ({ playbackState }: { playbackState: string }) => void states.push(playbackState)
  const MediaSession = { setMetadata, setPlaybackState, setActionHandler: vi.fn() }
  const app = await openApp('/pages/my/my', { as: 'farmer', native: android({ MediaSession }) })
  await app.open(routeText('page-share/audio-frequency/audio-frequency', { param: { PostID: 3015 } }))
  await app.tap('我知道了')
  await app.screen.getByLabel('暂停').click()
  await app.screen.getByLabel('播放', { exact: true }).waitFor()
  await app.emit('App', 'backButton')
  await expect.poll(() => states).toEqual(['playing', 'paused', 'none'])
  expect(setMetadata).toHaveBeenCalledWith({ title: expect.stringMatching(/./) })
  await expect.poll(() => setMetadata.mock.lastCall).toEqual([{ artwork: [{ src: expect.stringMatching(/^data:/) }] }])
})

test('phone app on Android: while Android asks for a permission, and only then, the app says why it needs it', async () => {
  const app = await openApp('/page-person/suggestion/suggestion', { as: 'farmer', native: android() })
  await app.screen.getByRole('button', { name: '添加图片' }).click()
  const [chooser] = await Promise.all([app.page.waitForEvent('filechooser'), app.tap('拍照')])
  await app.emit('App', 'pause')
  await app.see('相机用于拍摄照片和视频')
  await app.emit('App', 'resume')
  await app.gone('相机用于拍摄照片和视频')
  await chooser.setFiles('public/static/logo.png')
  await app.screen.getByAltText('已选图片').waitFor()
  await app.emit('App', 'pause')
  expect(await app.page.getByText('相机用于').count()).toBe(0)
})
