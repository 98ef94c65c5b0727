import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { signedBody, signFields } from './sign'

const md5 = (text: string) => createHash('md5').update(text, 'utf8').digest('hex').toUpperCase()

test.each([
  [
    'leaves out empty values and sorts by name',
    { SystemID: 3, Action: 'tarvex.loginway.get', MemberID: '', ClientID: 57, DeviceType: 'android', BusinessID: 1 },
    'Action=tarvex.loginway.get&BusinessID=1&ClientID=57&DeviceType=android&SystemID=3&SecretKey=k'
  ],
  [
    'includes 0 and false',
    { b: false, A: 0, c: null, d: undefined, e: [], f: {}, g: [''], h: [null] },
    'A=0&b=false&SecretKey=k'
  ],
  [
    'contains lists and records as compact JSON',
    { list: [{ b: 1, a: '西红柿 "N&P"' }], at: { x: 116.4 } },
    'at={"x":116.4}&list=[{"b":1,"a":"西红柿 \\"N&P\\""}]&SecretKey=k'
  ],
  [
    'sorts digits first and ignores the case',
    { b: 1, B: 2, a1: 3, aB: 4, aa: 5 },
    'a1=3&aa=5&aB=4&b=1&B=2&SecretKey=k'
  ],
  ['consists of the key if there are no fields', {}, '&SecretKey=k']
])('request signature: %s', (_case, fields, signed) => {
  expect(signFields(fields, 'k')).toBe(md5(signed))
})

test("request body: the thin spaces between unconfirmed letters of an iPhone's Chinese keyboard are removed", () => {
  expect(JSON.parse(signedBody({ Code: 'a\u2006b 1' }, 'k'))).toEqual({
    Code: 'ab 1',
    Sign: md5('Code=ab 1&SecretKey=k')
  })
})
