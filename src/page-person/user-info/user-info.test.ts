import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'

const below = '/page-person/about-platform/about-platform'
const screen = '/page-person/user-info/user-info'

test('profile: a farmer fills it in, and it is shown the next time', async () => {
  const app = await openApp(below, { as: 'neighbour' })
  await app.at('page-person/about-platform/about-platform')
  await app.open(screen)
  await pickPictures(app, [7], '我的头像')
  await app.see('为了设置头像，需要访问您的相机和相册权限。您如果拒绝开启，将无法使用此功能。')
  await app.screen.locator('img[src$="upload/1.gif"]').waitFor()

  const name = app.screen.getByLabel('昵称')
  await name.fill('M12345678901')
  await app.tap('保存')
  await app.see('为了更好与农户交流，请设置有含义的昵称')
  await name.fill('种瓜得瓜种豆得豆了🍉')
  await name.blur()
  expect(await name.inputValue()).toBe('种瓜得瓜种豆得豆了')

  await app.tap('设置生日')
  await app.tap('1982')
  await app.tap('确定')
  await app.tap('1982-01-01')
  await app.see('生日已设置，无法修改')
  await app.tap('请选择城市')
  await app.tap('河北省')
  await app.tap('唐山市')
  await app.tap('确定')
  await app.see('河北省 唐山市 路南区')
  await app.screen.getByLabel('种植面积（亩）').fill('')
  await app.tap('保存')
  await app.see('种植面积（亩）不能为空')
  await app.screen.getByLabel('种植面积（亩）').fill('8')
  await app.tap('保存')
  await app.at('page-person/about-platform/about-platform')

  expect(await app.sent('tarvex.profile.detail.edit')).toMatchObject({
    Nickname: '种瓜得瓜种豆得豆了',
    ImagePath: 'upload/1.gif',
    Birthday: '1982-01-01 ',
    ProvinceID: 130000,
    CityID: 130200,
    CountyID: 130202
  })
  expect(await app.state()).toMatchObject({ curNickName: '种瓜得瓜种豆得豆了', curImagePath: 'upload/1.gif' })
  await app.open(screen)
  await app.see('河北省 唐山市 路南区')
  expect(await app.screen.getByLabel('种植面积（亩）').inputValue()).toBe('8')
})

test('profile: the region can stay empty or be cleared, and a refusal keeps the input', async () => {
  const app = await openApp(screen, { as: 'neighbour', phone: 'ios' })
  await app.screen.getByLabel('昵称').fill('官方李春梅')
  await app.tap('保存')
  await app.see('昵称不能使用平台名义')
  await app.tap('我知道了')
  expect(await app.sent('tarvex.profile.detail.edit')).toMatchObject({
    Nickname: '官方李春梅',
    ProvinceID: 0,
    CityID: 0,
    CountyID: 0
  })

  await app.tap('请选择城市')
  await app.tap('确定')
  await app.tap('北京市 北京市 东城区')
  await app.see('所在地区')
  await app.page.goBack()
  await app.gone('所在地区')
  await app.tap('北京市 北京市 东城区')
  await app.tap('取消')
  await app.see('请选择城市')
  await app.screen.getByLabel('昵称').fill('')
  await app.answer('tarvex.profile.detail.edit', { fault: 'broken', times: 2 })
  await app.tap('保存')
  await app.see('未连接到服务器')
  await app.answer('tarvex.profile.detail.edit', { reply: { ErrMsg: '服务繁忙' }, times: 1 })
  await app.tap('保存')
  await app.tap('我知道了')
  await app.tap('保存')
  await app.see('设置成功')
  expect(await app.sent('tarvex.profile.detail.edit', 5)).toMatchObject({
    Nickname: '',
    ProvinceID: 0,
    CityID: 0,
    CountyID: 0
  })
})

test("profile: the service's own questions are sent back with all their fields and the answer", async () => {
  const asked = { MemberPropertyID: '7', PropertyTitle: '大棚数', PropertyTypeID: '3', IsRequired: '0', Unit: null }
  const app = await openApp(screen, {
    as: 'neighbour',
    answers: {
      'tarvex.profile.detail.get': {
        reply: {
          Data: {
            MemberDetail: { Nickname: '春梅' },
            MemberPropertyList: [
              { ...asked, PropertyValue: null },
              { ...asked, MemberPropertyID: '8', PropertyTitle: '农机', PropertyValue: null }
            ]
          }
        }
      }
    }
  })
  await app.screen.getByLabel('大棚数').fill('3')
  await app.tap('保存')
  expect((await app.sent('tarvex.profile.detail.edit')).MemberPropertyList).toEqual([
    { ...asked, PropertyValue: '3' },
    { ...asked, MemberPropertyID: '8', PropertyTitle: '农机', PropertyValue: null }
  ])
})

test('profile: a verified name cannot be changed, and a picture may have up to 5 MB', async () => {
  const app = await openApp(screen, { as: 'farmer' })
  await app.screen.getByRole('button', { name: '真实姓名' }).click()
  await app.see('已实名认证，姓名不可修改')
  for (const [surplus, outcome] of [
    [1, '不可上传大于 5M 的图片'],
    [0, null]
  ] as const) {
    const chooser = app.page.waitForEvent('filechooser')
    await app.screen.getByRole('button', { name: '头像' }).click()
    const buffer = Buffer.concat([
      Buffer.from('R0lGODlhAQABAIAAAP///wAAACwAAAAAAQABAAACAkQBADs=', 'base64'),
      Buffer.alloc(5 * 2 ** 20)
    ]).subarray(0, 5 * 2 ** 20 + surplus)
    await (await chooser).setFiles({ name: 'large.gif', mimeType: 'image/gif', buffer })
    if (outcome) await app.see(outcome)
    else await app.screen.locator('img[src$="upload/1.gif"]').waitFor()
  }
})
