import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

const fixture = '/src/utils/chat/consult-start.fixture.vue'
const action = 'tarvex.consult.getorcreate'

test('free consultation: if the teacher is off duty, another one is requested after two confirmations', async () => {
  const app = await openFixture(fixture, {
    as: 'farmer',
    answers: {
      [action]: {
        reply: { Data: { TipsReason: 'Teacher_NotIn_Work', Tips: '李老师休息了，由其他老师接待您？' } },
        times: 1
      }
    }
  })
  await app.tap('免费咨询')
  await app.see('该老师不在服务时间，确定更换其他老师进行咨询?')
  await app.tap('确定')
  await app.see('李老师休息了，由其他老师接待您？')
  await app.tap('确定')
  expect(await app.at('page-exchange/consult/consult')).toMatchObject({ CategoryID: '101', ConsultMemberID: '1001' })
  expect((await app.received(action)).map(({ params }) => params.TeacherID)).toEqual([2001, ''])
})

test('free consultation: if another teacher serves the farmer, a message says so and no chat opens', async () => {
  const app = await openFixture(fixture, {
    as: 'farmer',
    answers: { [action]: { reply: { Data: { TipsReason: 'OtherTeacher_In_Service', Tips: '张老师正在为您服务' } } } }
  })
  await app.tap('免费咨询')
  await app.tap('确定')
  await app.see('张老师正在为您服务')
  await app.tap('我知道了')
  await app.gone('张老师正在为您服务')
  await app.at('fixture')
})

test('free consultation: an unknown `TipsReason` does not prevent the chat from opening', async () => {
  const app = await openFixture(fixture, {
    as: 'farmer',
    answers: { [action]: { reply: { Data: { ConsultID: 7001, TipsReason: 'Teacher_Is_Busy', Tips: '老师稍后回复' } } } }
  })
  await app.tap('免费咨询')
  await app.tap('确定')
  expect(await app.at('page-exchange/consult/consult')).toMatchObject({ ConsultID: '7001' })
})
