import { expect, test } from 'vitest'
import { actions } from '../src/api/action'
import { signFields } from '../src/api/sign'
import { url } from '../test/app'
import { answerKey, answers } from './host/answer'
import type { Started } from './host/control'

test('stand-in service: answers every action of the app, and each action is declared once', async () => {
  await Promise.all(
    Object.values(
      import.meta.glob(['../src/api/**/*.ts', './*/*.ts', '!./{content,host,pictures}/**', '!../**/*.test.ts'])
    ).map(load => load())
  )
  const declared = actions.map(({ endpoint, action }) => answerKey(endpoint, action))
  expect(declared.filter(key => !answers.has(key))).toEqual([])
  expect(declared.filter((key, index) => declared.indexOf(key) !== index)).toEqual([])
})

test('stand-in service: refuses a wrong signature, and a member on another client or in another world', async () => {
  const [here, there] = [crypto.randomUUID(), crypto.randomUUID()]
  const send = async (world: string, path: string, body: object) => {
    const reply = await fetch(`${url}service/${world}/${path}`, {
      method: 'POST',
      body: JSON.stringify(body)
    })
    return await reply.json()
  }
  const { VITE_SECRET_KEY, VITE_BUSINESS_ID, VITE_SYSTEM_ID } = import.meta.env
  const ask = (
    Action: string,
    who: { ClientID?: number; MemberID?: number } = {},
    { world = here, path = 'share/v1/profile', key = VITE_SECRET_KEY } = {}
  ) => {
    const fields = { Action, BusinessID: VITE_BUSINESS_ID, SystemID: VITE_SYSTEM_ID, ...who }
    return send(world, path, { ...fields, Sign: signFields(fields, key) })
  }
  const phoneOf = async (start: string) => ((await send(here, '~control', { start })) as Started).ClientID
  const [his, hers] = [await phoneOf('farmer'), await phoneOf('neighbour')]
  const profile = 'tarvex.profile.detail.get'

  expect(await ask(profile, { ClientID: his, MemberID: 1001 })).toMatchObject({
    Status: 'Success',
    Data: { MemberDetail: { Nickname: '王大山' } }
  })
  expect(await ask(profile, { ClientID: his, MemberID: 1001 }, { key: 'another' })).toMatchObject({
    Status: 'Failed',
    Reason: 'Sign_Is_Error'
  })
  for (const [ClientID, world] of [
    [hers, here],
    [undefined, here],
    [his, there]
  ] as const) {
    expect(await ask(profile, { ClientID, MemberID: 1001 }, { world })).toMatchObject({
      Status: 'Failed',
      Reason: 'MemberID_Is_Null'
    })
  }
  expect(await ask('tarvex.index.basicinfo.get', {}, { path: 'share/v1/index' })).toMatchObject({
    Status: 'Success',
    Data: { MemberStatusID: 1, TeacherInfo: {} }
  })
  expect((await ask('tarvex.no.such')).ErrMsg).toContain('tarvex.no.such')
})
