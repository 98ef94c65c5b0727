import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

const fixture = '/src/utils/talk/consult-start.fixture.vue'
const action = 'tarvex.consult.getorcreate'

test('a farmer who wished for a teacher off duty gets another one, after he has agreed twice', async () => {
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

test('a farmer whom another teacher serves learns so and stays where he is', async () => {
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

test('a consultation that comes with any other remark is opened', async () => {
  const app = await openFixture(fixture, {
    as: 'farmer',
    answers: { [action]: { reply: { Data: { ConsultID: 7001, TipsReason: 'Teacher_Is_Busy', Tips: '老师稍后回复' } } } }
  })
  await app.tap('免费咨询')
  await app.tap('确定')
  expect(await app.at('page-exchange/consult/consult')).toMatchObject({ ConsultID: '7001' })
})
