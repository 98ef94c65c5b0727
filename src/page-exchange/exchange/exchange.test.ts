import { test } from 'vitest'
import { openApp } from '../../../test/app'

test.each(['/page-exchange/exchange/exchange', '/pages/message/teacherMessage/teacherMessage'])(
  '%s: a group shows its picture from either of two fields',
  async screen => {
    const group = { ChatGroupMemberStatusID: 2, GroupTag: 'g', GroupMemberTag: 'm' }
    const Data = [
      { ...group, ChatGroupID: 1, GroupName: '番茄群', GroupIconPath: 'crop/tomato.png' },
      { ...group, ChatGroupID: 2, GroupName: '玉米群', IconPath: 'crop/corn.png' }
    ]
    const app = await openApp(screen, {
      as: 'teacher',
      storage: { ExitGroup: true },
      answers: { 'tarvex.chatgroup.joined.list.get': { reply: { Data } } }
    })
    for (const picture of ['tomato', 'corn']) await app.screen.locator(`img[src$="crop/${picture}.png"]`).waitFor()
  }
)
