import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'

const screen = (CategoryID: number, ConsultMemberID = 1001) =>
  `/page-exchange/consult/consult?CategoryID=${CategoryID}&ConsultMemberID=${ConsultMemberID}`
const write = async (app: App, text: string) => {
  await app.screen.getByLabel('消息').fill(text)
  await app.tap('发送')
}
const bubbles = (app: App) => app.screen.locator('.bubble.text').allTextContents()

test('consultation: both phones show every message once, also after a lost connection', async () => {
  const farmer = await openApp(screen(101), { as: 'farmer', messaging: true })
  await farmer.see('番茄叶子发黄，是缺肥还是生病了？')
  const teacher = await openApp('/pages/message/teacherMessage/teacherMessage', {
    as: 'teacher',
    messaging: true,
    world: farmer.world
  })
  await (await teacher.see('王大山')).click()
  await write(teacher, '先拍张叶子背面的照片')
  await farmer.see('先拍张叶子背面的照片')

  await farmer.screen.getByLabel('更多').click()
  await pickPictures(farmer, [9], '照片')
  await expect.poll(() => teacher.screen.locator('.bubble.picture').count()).toBe(1)

  // Both write while the messaging connection is down. Missed messages arrive with the next connection.
  await farmer.control({ messaging: 'cut' })
  await write(teacher, '白色的是霜霉病')
  await write(farmer, '背面有白毛')
  for (const phone of [farmer, teacher]) {
    await phone.see('白色的是霜霉病')
    await phone.see('背面有白毛')
  }
  await write(teacher, '明天打药')
  await farmer.see('明天打药')
  const said = ['番茄叶子发黄，是缺肥还是生病了？', '先拍张叶子背面的照片', '白色的是霜霉病', '背面有白毛', '明天打药']
  for (const phone of [farmer, teacher]) expect((await bubbles(phone)).toSorted()).toEqual(said.toSorted())

  await farmer.screen.getByLabel('结束咨询').click()
  await farmer.tap('确定')
  await farmer.see('请对本次咨询进行评价')
  await farmer.tap('提交')
  await farmer.see('请对专家进行打分')
  for (const item of await farmer.page.locator('.van-rate').all()) await item.locator('.van-rate__item').nth(4).click()
  await farmer.tap('提交')
  await farmer.at('pages/index/index')
  await teacher.see('咨询已结束，感谢您的使用')
})

test('teacher messages: a consultation that a colleague hands over appears in the queue', async () => {
  const queue = '/pages/message/teacherMessage/teacherMessage'
  const professor = await openApp(queue, { as: 'professor', messaging: true })
  await professor.sent('messaging.presence')
  await professor.sent('tarvex.teacher.inconsult.list')
  const crops = professor.screen.getByText('番茄', { exact: true })
  expect(await crops.count()).toBe(0)
  const teacher = await openApp(queue, { as: 'teacher', world: professor.world })
  await teacher.call('/src/api/chat/consult.ts', 'changeConsultTeacher', {
    TeacherID: 51,
    NewTeacherID: 52,
    CategoryID: 101,
    ConsultMemberID: 1001
  })
  await crops.waitFor()
})

test('consultation: a refused text returns to the text box; a permission error opens the home tab', async () => {
  const app = await openApp(screen(101), { as: 'farmer' })
  const asked = await app.see('番茄叶子发黄，是缺肥还是生病了？')
  const { x, y } = (await asked.boundingBox())!
  await app.finger([x + 10, y + 10], undefined, 700)
  await app.tap('引用')
  await write(app, '加我微信')
  await app.see('消息包含违规内容，请修改后发送')
  expect(await app.screen.getByLabel('消息').inputValue()).toBe('加我微信')
  const { QuoteMessageID } = await app.sent('tarvex.consult.send.text')
  await write(app, '还是发黄')
  expect(await app.sent('tarvex.consult.send.text', 2)).toMatchObject({ QuoteMessageID })

  await app.answer('tarvex.consult.send.text', { reply: { Reason: 'Consult_Permission_Error' } })
  await write(app, '谢谢老师')
  await app.at('pages/index/index')
})

test('consultation opened at an old message: "+" loads the newest page; a long video is refused, a stuck one delays no text', async () => {
  const app = await openApp(`${screen(202)}&AfterMessageID=110&isSearchRecord=1`, { as: 'farmer', messaging: true })
  expect(await app.sent('tarvex.consult.messagelist.get')).toMatchObject({
    BeforeMessageID: 0,
    AfterMessageID: 110,
    IsViewMore: 0
  })
  await app.answer('tarvex.consult.send.video', { delay: 'held', times: 1 })
  await app.screen.getByLabel('更多').click()
  await app.see('这几天夜里降温，棚膜要盖严。')
  const chooser = app.page.waitForEvent('filechooser')
  await app.screen.getByRole('button', { name: '照片' }).click()
  const video = {
    name: 'field.webm',
    mimeType: 'video/webm',
    buffer: readFileSync('service/pictures/media/field-1.webm')
  }
  const long = Buffer.from(video.buffer)
  // In the file, the length in ms follows the id of its field.
  long.writeDoubleBE(62000, long.indexOf('448988', 'hex') + 3)
  await (await chooser).setFiles([{ ...video, buffer: long }, video])
  await app.see('视频不能超过60秒')
  await app.see('上传中 100%')
  expect(await app.screen.getByText(/上传中/).count()).toBe(1)
  await write(app, '请看这段视频')
  await app.sent('messaging.message')
  await app.tap('取消')
  await app.gone(/上传中/)

  await app.answer('tarvex.consult.send.text', { fault: 'broken', times: 1 })
  await write(app, '只说给老师听的话')
  await app.see('发送失败')
  expect(Object.keys(await app.storage('unsentTexts'))).toHaveLength(1)
  await app.call('/src/utils/member/session.ts', 'signOut')
  expect(await app.page.evaluate(() => JSON.stringify(localStorage))).not.toContain('只说给老师听的话')
})

test('consultation: recording explains that the microphone is refused or used by another app', async () => {
  const app = await openApp(screen(202), { as: 'farmer' })
  await app.page.evaluate(() => {
    Permissions.prototype.query = () => Promise.resolve({ state: 'prompt' } as PermissionStatus)
    MediaDevices.prototype.getUserMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  })
  await app.screen.getByRole('button', { name: '语音', exact: true }).click()
  await app.tap('按住 说话')
  await app.see('此功能需要获取您的麦克风权限，请在设置中打开权限')
  await app.tap('取消')
  await app.page.evaluate(() => {
    MediaDevices.prototype.getUserMedia = () => Promise.reject(new DOMException('', 'NotReadableError'))
  })
  await app.tap('按住 说话')
  await app.see('麦克风无法使用，可能正被其他应用占用')
})

test('consultation: a recording played from a quote is marked as heard', async () => {
  const voice = {
    MemberID: 2002,
    MessageBody: { type: 'user', format: 'audio', body: 'audio/voice-2.mp3' },
    MessageContent: 'audio/voice-2.mp3',
    MessageSender: { Nickname: '周教授', TeacherID: 12 },
    ResourceDuration: 12
  }
  const question = {
    ConsultMessageID: 202,
    MemberID: 1001,
    MessageBody: { type: 'user', format: 'text', body: '是这个药吗？' },
    MessageContent: '是这个药吗？',
    MessageSender: { Nickname: '王大山' },
    QuoteMessageID: 201,
    QuoteMessageDetail: voice
  }
  const List = [{ ...voice, ConsultMessageID: 201, IsHear: '0' }, question]
  const app = await openApp(screen(202), {
    as: 'farmer',
    answers: { 'tarvex.consult.messagelist.get': { reply: { Data: { List } } } }
  })
  await app.see('是这个药吗？')
  await app.screen.locator('.quote').getByRole('button').click()
  expect(await app.sent('tarvex.consult.message.hear')).toMatchObject({ ConsultMessageID: 201 })
})

/** Simulates switching to another app ("hidden") and back ("visible"). */
const setVisibility = (app: App, state: DocumentVisibilityState) =>
  app.page.evaluate(value => {
    Object.defineProperty(document, 'visibilityState', { value, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, state)

test('consultation: a text that is being written stays if the consultation ends while the app is in the background', async () => {
  const app = await openApp(screen(101), { as: 'farmer' })
  await app.see('番茄叶子发黄，是缺肥还是生病了？')
  const box = app.screen.getByLabel('消息')
  await box.fill('叶子背面有白毛')
  await setVisibility(app, 'hidden')
  const place = { CategoryID: 101, ConsultMemberID: 1001 }
  await app.call('/src/api/chat/consult.ts', 'endConsult', { ...place, EndTypeID: 2 })
  const asked = (await app.received('tarvex.consult.detail.get')).length
  await setVisibility(app, 'visible')
  await app.see('立即评价')
  await app.sent('tarvex.consult.detail.get', asked + 1)
  await app.page.waitForTimeout(300)
  expect(await box.inputValue()).toBe('叶子背面有白毛')
})

test('consultation: recordings play on in the background; one that fails to load stays unheard', async () => {
  const voice = (ConsultMessageID: number, file: string) => ({
    ConsultMessageID,
    MemberID: 2002,
    MessageBody: { type: 'user', format: 'audio', body: file },
    MessageContent: file,
    MessageSender: { Nickname: '周教授', TeacherID: 12 },
    ResourceDuration: ConsultMessageID,
    IsHear: '0'
  })
  const List = [voice(5, 'audio/lost.mp3'), voice(12, 'audio/voice-2.mp3')]
  const app = await openApp(screen(202), {
    as: 'farmer',
    permissions: ['microphone'],
    answers: { 'tarvex.consult.messagelist.get': { reply: { Data: { List } } } }
  })
  await app.page.evaluate(() => {
    const { play } = HTMLMediaElement.prototype
    HTMLMediaElement.prototype.play = function () {
      Object.assign(window, { player: this })
      return play.call(this)
    }
  })
  await app.screen.getByLabel('语音5秒').click()
  await app.see('播放失败，请重试')
  await app.screen.getByLabel('语音12秒').click()
  expect(await app.sent('tarvex.consult.message.hear')).toMatchObject({ ConsultMessageID: 12 })
  await expect.poll(() => app.screen.getByLabel('未听').count()).toBe(1)

  const playing = app.screen.locator('[aria-pressed=true]')
  await setVisibility(app, 'hidden')
  await setVisibility(app, 'visible')
  expect(await playing.count()).toBe(1)
  // Only after two seconds a paused message can be resumed.
  await app.page.waitForFunction(() => (window as unknown as { player: HTMLAudioElement }).player.currentTime > 2)
  await app.page.evaluate(() => (window as unknown as { player: HTMLAudioElement }).player.pause())
  await app.tap('继续播放')
  await playing.waitFor()

  // Recording stops the sound, which would be recorded too.
  await app.screen.getByRole('button', { name: '语音', exact: true }).click()
  await app.screen.getByText('按住 说话').hover()
  await app.page.mouse.down()
  await app.see('松开发送')
  expect(await playing.count()).toBe(0)
  await app.page.mouse.up()
})

test('consultation: recognized text can be edited and survives the background; "发送原语音" sends it unedited', async () => {
  const app = await openApp(screen(202), { as: 'farmer', permissions: ['microphone'] })
  await app.see('这几天夜里降温，棚膜要盖严。')
  // On slow phones, a recording ends a moment after the finger has reached "文".
  await app.page.evaluate(() => {
    Object.defineProperty(MediaRecorder.prototype, 'ondataavailable', {
      set(listen: (event: Event) => void) {
        this.addEventListener('dataavailable', (event: Event) => setTimeout(listen, 100, event))
      }
    })
  })
  await app.screen.getByRole('button', { name: '语音', exact: true }).click()
  const words = app.screen.getByLabel('语音转成的文字')
  const dictate = async () => {
    const talk = (await app.screen.getByText('按住 说话').boundingBox())!
    await app.page.mouse.move(talk.x + 50, talk.y + 20)
    await app.page.mouse.down()
    const target = (await (await app.see('文')).boundingBox())!
    await app.page.waitForTimeout(1500)
    await app.page.mouse.move(target.x + 20, target.y + 20, { steps: 20 })
    await app.page.mouse.up()
    await expect.poll(() => words.inputValue()).toBe('番茄叶子发黄，应该怎么处理？')
  }
  await dictate()
  await app.page.goBack()
  await words.waitFor({ state: 'hidden' })
  await app.at('page-exchange/consult/consult')

  await dictate()
  await words.fill('改过的话')
  await setVisibility(app, 'hidden')
  await setVisibility(app, 'visible')
  expect(await words.inputValue()).toBe('改过的话')
  await app.tap('发送原语音')
  expect(await app.sent('tarvex.consult.send.audio')).toMatchObject({ AudioContent: '番茄叶子发黄，应该怎么处理？' })
})

test('consultation: records from strangers or about other consultations are ignored', async () => {
  const app = await openApp(screen(101), { as: 'farmer', messaging: true })
  await app.see('番茄叶子发黄，是缺肥还是生病了？')
  await app.sent('messaging.presence', 2)
  const body = (text: string) => ({ type: 'user', format: 'text', body: text })
  const record = {
    CategoryID: 101,
    ConsultMemberID: 1001,
    MessageTypeID: 2,
    MemberID: 2001,
    MessageSender: { TeacherID: 51 }
  }
  const end = {
    ...record,
    ConsultMessageID: 900,
    MessageActionID: 8,
    MessageBody: { type: 'system', format: 'text', body: '已结束' },
    MessageContent: '已结束'
  }
  await app.control({ message: { from: 'neighbour', to: 'farmer', record: end } })
  await app.control({ message: { from: 'teacher', to: 'farmer', record: { ...end, CategoryID: 102 } } })
  await app.control({
    message: {
      from: 'teacher',
      to: 'farmer',
      record: { ...record, ConsultMessageID: 901, MessageBody: body('我来看看'), MessageContent: '我来看看' }
    }
  })
  await app.see('我来看看')
  expect(await app.page.getByText('已结束').count()).toBe(0)
  expect(await app.page.getByText('请对本次咨询进行评价').count()).toBe(0)
})

test('consultation: scrolling up loads older messages; a long press quotes and recalls', async () => {
  const app = await openApp(screen(202), { as: 'farmer' })
  await app.see('这几天夜里降温，棚膜要盖严。')
  const list = app.screen.locator('.chat-list')
  const before = await list.evaluate(area => area.scrollHeight)
  await list.evaluate(area => area.scrollTo(0, -area.scrollHeight))
  await expect.poll(() => list.evaluate(area => area.scrollHeight)).toBeGreaterThan(before + 300)
  await list.evaluate(area => area.scrollTo(0, 0))

  await write(app, '明白了')
  await expect.poll(() => app.storage('unsentTexts')).toBeNull()
  const own = app.screen.locator('.bubble.text', { hasText: '明白了' })
  const { x, y } = (await own.boundingBox())!
  await app.finger([x + 10, y + 10], undefined, 700)
  await app.tap('引用')
  await write(app, '再问一句')
  expect((await app.sent('tarvex.consult.send.text', 2)).QuoteMessageID).toBeGreaterThan(100)
  await expect.poll(() => app.screen.locator('.quote').textContent()).toContain('明白了')
  await expect.poll(() => app.storage('unsentTexts')).toBeNull()
  await app.finger([x + 10, (await own.boundingBox())!.y + 10], undefined, 700)
  await app.tap('撤回')
  await app.tap('确定')
  await app.see('王大山撤回了一条消息')
  await expect.poll(() => own.count()).toBe(0)
})

test('consultation: a recalled message does not change the scroll position', async () => {
  const app = await openApp(screen(202), { as: 'farmer', messaging: true })
  await app.see('这几天夜里降温，棚膜要盖严。')
  await app.sent('messaging.presence', 2)
  const list = app.screen.locator('.chat-list')
  const key = Number((await list.locator('li[id]').last().getAttribute('id'))!.replace('chat_item', ''))
  await list.evaluate(area => area.scrollTo(0, -400))
  const body = '周教授撤回了一条消息'
  const record = {
    CategoryID: 202,
    ConsultMemberID: 1001,
    ConsultMessageID: key,
    MemberID: 2002,
    MessageTypeID: 1,
    MessageBody: { type: 'system', format: 'text', body, action: 'revoke', messageList: [key] }
  }
  await app.control({ message: { from: 'professor', to: 'farmer', record } })
  await expect.poll(() => list.locator('li[id]').last().textContent()).toContain(body)
  await app.page.waitForTimeout(300)
  expect(await list.evaluate(area => area.scrollTop)).toBeLessThan(-200)
})

/** Opens a consultation on the phones of the farmer and the teacher. */
async function bothIn(CategoryID: number): Promise<{ farmer: App; teacher: App }> {
  const farmer = await openApp('/pages/message/userMessage/userMessage', { as: 'farmer', messaging: true })
  await farmer.open(screen(CategoryID))
  const teacher = await openApp(screen(CategoryID), { as: 'teacher', messaging: true, world: farmer.world })
  for (const phone of [farmer, teacher]) {
    await phone.screen.locator('.bubble').first().waitFor()
    await phone.sent('messaging.presence', 2)
  }
  return { farmer, teacher }
}

test('consultation: a message counts as read once the farmer has switched to another app', async () => {
  const { farmer, teacher } = await bothIn(101)
  await write(teacher, '先停几天水')
  await farmer.see('先停几天水')
  await setVisibility(farmer, 'hidden')
  const list = await openApp('/pages/message/userMessage/userMessage', { as: 'farmer', world: farmer.world })
  const entry = list.screen.locator('.conversation', { hasText: '陈老师: 先停几天水' })
  await entry.waitFor()
  await expect.poll(() => entry.locator('.count-badge').count()).toBe(0)
})

test('consultation: "条新消息" scrolls to the first unread message; the position stays when that message is removed', async () => {
  const List = Array.from({ length: 500 }, (_message, index) => ({
    ConsultMessageID: 5000 + index * 5000,
    MemberID: 2001,
    MessageBody: { type: 'user', format: 'text', body: `第${index + 1}句` },
    MessageSender: { Nickname: '陈老师', TeacherID: 51 }
  }))
  const page = { List, UnreadCount: 500, ViewFirstMessageID: 5000, HasNextPage: 0 }
  const answers = { 'tarvex.consult.messagelist.get': { reply: { Data: page } } }
  const app = await openApp(screen(101), { as: 'farmer', messaging: true, answers })
  const topOf = async (text: string) => (await app.screen.getByText(text).boundingBox())!.y
  await app.see('第500句')
  await app.sent('messaging.presence', 2)
  await app.tap('99+ 条新消息')
  await expect.poll(() => topOf('第1句')).toBeGreaterThan(0)

  await app.answer('tarvex.consult.messagelist.get', { reply: { Data: { ...page, List: List.slice(1) } } })
  await app.control({ messaging: 'cut' })
  await app.gone('第1句')
  await expect.poll(() => topOf('第2句')).toBeGreaterThan(0)
})

test('consultation: after a lost reply, a recall works; a card or teacher change is not sent twice', async () => {
  const { farmer, teacher } = await bothIn(101)
  const lose = (action: string) => teacher.answer(action, { fault: 'lost', times: 1 })
  const confirmNotice = async () => {
    await teacher.see(/没有收到结果/)
    await teacher.page.locator('.van-dialog__confirm').click()
    await teacher.gone(/没有收到结果/)
  }
  await lose('tarvex.consult.send.goods')
  await teacher.screen.getByLabel('更多').click()
  await teacher.tap('选择农资')
  await teacher.screen.getByRole('button', { name: '发送', exact: true }).first().click()
  await confirmNotice()
  await teacher.page.goBack()
  await expect.poll(() => teacher.screen.locator('.chat-card').count()).toBe(1)

  await write(teacher, '兑水10倍喷')
  await farmer.see('兑水10倍喷')
  await lose('tarvex.consult.message.revoke')
  const { x, y } = (await teacher.screen.locator('.bubble.text', { hasText: '兑水10倍喷' }).boundingBox())!
  await teacher.finger([x + 10, y + 10], undefined, 700)
  await teacher.tap('撤回')
  await teacher.tap('确定')
  for (const phone of [farmer, teacher]) {
    await phone.see('陈老师撤回了一条消息')
    await phone.gone('兑水10倍喷')
  }

  await lose('tarvex.consult.teacher.change')
  await teacher.screen.getByLabel('更换老师').click()
  await teacher.screen.locator('button.crop').first().click()
  // The teacher starts to choose a colleague, but then leaves the choice to the service.
  await teacher.tap('我要指定老师，不指定则由系统自动分配')
  await teacher.tap('更换')
  await teacher.page.locator('.teachers button').first().click()
  await teacher.page.getByText('取消', { exact: true }).last().click()
  await teacher.tap('我要指定老师，不指定则由系统自动分配')
  await teacher.tap('更换')
  await teacher.tap('确定')
  await confirmNotice()
  await teacher.page.goBack()
  await teacher.see('您已主动更换服务老师，无法发送消息')
  expect((await teacher.sent('tarvex.consult.teacher.change')).NewTeacherID).toBe('')
  for (const action of ['send.goods', 'teacher.change'])
    expect(await teacher.received(`tarvex.consult.${action}`)).toHaveLength(1)
})

test('consultation: a farmer who is writing when it ends is asked for the evaluation after sending', async () => {
  const { farmer, teacher } = await bothIn(101)
  await farmer.screen.getByLabel('消息').fill('叶子背面有白毛')
  await teacher.screen.getByLabel('结束咨询').click()
  await teacher.tap('确定')
  await teacher.at('pages/index/index')
  await farmer.see('咨询已结束，感谢您的使用')
  await farmer.see('立即评价')
  expect(await farmer.page.getByText('请对本次咨询进行评价').count()).toBe(0)
  await farmer.tap('发送')
  await farmer.see('请对本次咨询进行评价')
  await farmer.tap('取消')
  await farmer.gone('请对本次咨询进行评价')
  expect((await bubbles(farmer)).at(-1)).toBe('叶子背面有白毛')
})

test('consultation: ends 30 minutes after an unanswered message; an unsent text is kept until then and prevents no evaluation', async () => {
  const { farmer, teacher } = await bothIn(101)
  const box = farmer.screen.getByLabel('消息')
  await box.fill('叶子背面有')
  await farmer.page.goBack()
  await farmer.open(screen(202))
  expect(await box.inputValue()).toBe('')
  await farmer.page.goBack()
  await farmer.open(screen(101))
  expect(await box.inputValue()).toBe('叶子背面有')
  await farmer.see('番茄叶子发黄，是缺肥还是生病了？')

  await teacher.page.clock.install()
  // Without the time in the headers of the replies, the app uses the phone's clock, which the test moves.
  await teacher.page.evaluate(() => {
    Headers.prototype.get = () => null
  })
  // The second message can only be sent if the consultation has not ended after 29 minutes.
  for (const [text, minutes] of [
    ['背面有白毛吗？', 29],
    ['您还在吗？', 31]
  ] as const) {
    await write(teacher, text)
    await farmer.see(text)
    await teacher.page.clock.fastForward(minutes * 60000)
  }
  await farmer.see('农户长时间未回复，咨询已自动结束')
  await farmer.see('请对本次咨询进行评价')
  await farmer.tap('取消')
  await farmer.at('pages/message/userMessage/userMessage')

  await farmer.open(screen(101))
  await farmer.see('立即评价')
  expect(await box.inputValue()).toBe('')
  expect(await farmer.page.getByText('请对本次咨询进行评价').count()).toBe(0)
})

test('consultation: a recall and the end are shown after a lost connection; a late reply opens no screen', async () => {
  const { farmer, teacher } = await bothIn(101)
  const place = { CategoryID: 101, ConsultMemberID: 1001 }
  const act = (name: string, more: object) => teacher.call('/src/api/chat/consult.ts', name, { ...place, ...more })
  await write(teacher, '兑水10倍喷')
  await farmer.see('兑水10倍喷')
  const log = await teacher.call<{ Data: { List: { ConsultMessageID: number }[] } }>(
    '/src/api/chat/consult.ts',
    'getConsultMessages',
    place
  )
  await act('revokeConsultMessages', { ConsultMessageIDList: [log.Data.List.at(-1)!.ConsultMessageID] })
  await act('endConsult', { EndTypeID: 1 })
  await farmer.control({ messaging: 'cut' })
  await farmer.gone('兑水10倍喷')
  await farmer.tap('立即评价')
  await farmer.see('请对本次咨询进行评价')
  expect(await farmer.screen.getByLabel('结束咨询').count()).toBe(0)

  await farmer.answer('tarvex.consult.evaluate', { delay: 'held', times: 1 })
  for (const item of await farmer.page.locator('.van-rate').all()) await item.locator('.van-rate__item').nth(4).click()
  await farmer.tap('提交')
  await farmer.sent('tarvex.consult.evaluate')
  await farmer.page.goBack()
  await farmer.at('pages/message/userMessage/userMessage')
  await farmer.release('tarvex.consult.evaluate')
  await farmer.see('评价成功')
  await farmer.at('pages/message/userMessage/userMessage')
})

test('consultation: the text box works after a search hit; sending a picture ends quoting', async () => {
  const app = await openApp(screen(202), { as: 'farmer' })
  await app.see('这几天夜里降温，棚膜要盖严。')
  await app.open(`${screen(202)}&AfterMessageID=110&isSearchRecord=1`)
  await app.sent('tarvex.consult.messagelist.get', 2)
  await app.page.goBack()
  await write(app, '盖好了')
  await expect.poll(() => app.storage('unsentTexts')).toBeNull()
  expect(await bubbles(app)).toContain('盖好了')

  const { x, y } = (await app.screen.locator('.bubble.text', { hasText: '盖好了' }).boundingBox())!
  await app.finger([x + 10, y + 10], undefined, 700)
  await app.tap('引用')
  await app.screen.getByLabel('更多').click()
  await pickPictures(app, [9], '照片')
  await app.sent('tarvex.consult.send.picture')
  await write(app, '请看')
  expect((await app.sent('tarvex.consult.send.text', 2)).QuoteMessageID).toBe('')
})

test('consultation: the relayed record is complete, even if the reply lacks fields', async () => {
  const answers = { 'tarvex.consult.detail.get': { fault: 'broken', times: 4 } } as const
  const app = await openApp(screen(101), { as: 'farmer', messaging: true, answers })
  await app.see('番茄叶子发黄，是缺肥还是生病了？')
  const MessageBody = { type: 'user', format: 'text', body: '在吗', result: 1, reason: '' }
  await app.answer('tarvex.consult.send.text', {
    reply: { Data: { ConsultMessageID: 300, ConsultID: 7005, MessageBody } }
  })
  await write(app, '在吗')
  expect((await app.sent('messaging.message')).record).toMatchObject({
    ConsultMessageID: 300,
    MemberID: 1001,
    CategoryID: 101,
    ConsultMemberID: 1001,
    TeacherID: '0',
    MessageTypeID: '2',
    MessageActionID: '0',
    MessageContent: '在吗',
    EvaluateStatusID: '1'
  })
})

test('new consultation: the teacher is announced even if the reply to the first message is lost', async () => {
  const app = await openApp(screen(102, 1002), { as: 'neighbour' })
  await app.see(/请描述作物的情况/)
  await app.answer('tarvex.consult.send.text', { fault: 'lost', times: 1 })
  await write(app, '黄瓜苗倒了一片')
  await app.see('陈老师正在为您服务')
  expect(await bubbles(app)).toEqual(['黄瓜苗倒了一片'])
})

test('consultation: a teacher with an unsent message stays in the chat after ending it', async () => {
  const app = await openApp(screen(101), { as: 'teacher' })
  await app.see('番茄叶子发黄，是缺肥还是生病了？')
  await app.answer('tarvex.consult.send.text', { fault: 'broken', times: 1 })
  await write(app, '祝您丰收')
  await app.see('发送失败')
  await app.screen.getByLabel('结束咨询').click()
  await app.tap('确定')
  await app.see('咨询已结束，感谢您的使用')
  await app.page.waitForTimeout(500)
  await app.at('page-exchange/consult/consult')
  await app.see('发送失败')
})

test('consultation: the end is sent after a text that is still being sent', async () => {
  const app = await openApp(screen(101), { as: 'teacher' })
  await app.see('番茄叶子发黄，是缺肥还是生病了？')
  let isSlow = true
  await app.page.route('**/service/**', async route => {
    if (isSlow && route.request().postData()?.includes('tarvex.consult.send.text')) {
      isSlow = false
      await app.page.waitForTimeout(1500)
    }
    await route.continue()
  })
  await write(app, '祝您丰收')
  await app.screen.getByLabel('结束咨询').click()
  await app.tap('确定')
  await app.at('pages/index/index')
  expect(
    (await app.received()).map(({ action }) => action).filter(action => /send\.text|endconsult/.test(action))
  ).toEqual(['tarvex.consult.send.text', 'tarvex.consult.endconsult'])
})

test('consultation: after leaving the chat, the teacher is told once about texts that were not sent', async () => {
  const app = await openApp('/pages/message/teacherMessage/teacherMessage', { as: 'teacher' })
  await app.answer('tarvex.consult.send.text', { fault: 'broken', delay: 'held', times: 2 })
  let lost = 0
  app.page.on('requestfailed', () => lost++)
  await app.tap('李春梅')
  await app.see('先停几天水，看看根。')
  await write(app, '再看看新根')
  await write(app, '先别浇水')
  await app.page.goBack()
  await app.tap('王大山')
  for (let text = 0; text < 2; text++)
    await expect.poll(() => app.control({ release: 'tarvex.consult.send.text' })).toBe(true)
  await app.see('发给李春梅的消息“再看看新根”可能没有发送成功，请回到聊天中查看')
  await expect.poll(() => lost).toBeGreaterThan(1)
  await app.tap('确定')
  await app.page.goBack()
  await app.tap('李春梅')
  await expect.poll(() => app.screen.getByText('重新发送').count()).toBe(2)
})

test('consultation: texts written offline are sent in order, also after leaving the chat', async () => {
  const app = await openApp('/pages/message/teacherMessage/teacherMessage', { as: 'teacher' })
  await app.tap('李春梅')
  await app.see('先停几天水，看看根。')
  await app.page.context().setOffline(true)
  await write(app, '再看看新根')
  await app.see('网络恢复后自动发送')
  await write(app, '先别浇水')
  await app.page.goBack()
  await app.at('pages/message/teacherMessage/teacherMessage')
  // The queue is loaded as soon as the connection is back, and must be loaded again after the texts.
  await app.answer('tarvex.consult.send.text', { delay: 1000 })
  await app.page.context().setOffline(false)
  await app.sent('tarvex.consult.send.text', 2)
  const sent = await app.received('tarvex.consult.send.text')
  expect(sent.map(({ params }) => params.Content)).toEqual(['再看看新根', '先别浇水'])
  await app.see('先别浇水')
  expect(await app.page.getByText('可能没有发送成功').count()).toBe(0)
})
