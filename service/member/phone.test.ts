import { expect, test } from 'vitest'
import type { CarrierProof } from '../../src/platform/operator-services'
import { World } from '../host/world'
import { answerPhone, carrierNumber, faceResult, paymentOrder, type PhoneCall } from './phone'

test('simulated phone: the service only accepts sign-ins, face checks and payments that the phone has completed', () => {
  const world = new World('here', 'http://localhost')
  const phone = <T>(call: PhoneCall['call'], value: unknown) => answerPhone(world, { call, value }).result as T

  const { access_token, openid } = phone<CarrierProof>('signIn', '13800000009')
  expect(carrierNumber(world, access_token, openid)).toBe('13800000009')
  expect(carrierNumber(world, access_token, 'another')).toBeUndefined()
  expect(carrierNumber(new World('there', ''), access_token, openid)).toBeUndefined()

  const certifyId = phone<string>('prepareFaceCheck', '37078319800101001X')
  expect(faceResult(world, certifyId)).toBeUndefined()
  phone('endFaceCheck', { certifyId, passed: true })
  phone('endFaceCheck', { certifyId: 'made up', passed: true })
  expect([faceResult(world, certifyId), faceResult(world, 'made up')]).toEqual([true, undefined])

  let paid = 0
  const { prepayid } = paymentOrder(world, '12.00', () => {
    paid++
  })
  for (const id of ['pay-other', prepayid, prepayid]) phone('pay', id)
  expect(paid).toBe(1)
})
