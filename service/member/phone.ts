import type { CarrierProof } from '../../src/platform/operator-services'
import { perWorld, type World } from '../host/world'

/**
 * External services that the phone and the remote service both use: the carrier, the face check and the wallets. The
 * simulated phone and `face-check.html` report here what the user has chosen, and the stand-in service checks it.
 */
const externalServices = perWorld(() => ({
  numbers: new Map<string, string>(),
  faces: new Map<string, boolean | undefined>(),
  payments: new Map<string, () => void>()
}))

/** Returns the phone number that the carrier has confirmed with this token, or undefined for an unknown token. */
export function carrierNumber(world: World, access_token: string, openid: string): string | undefined {
  return externalServices(world).numbers.get(`${access_token} ${openid}`)
}

/** Returns whether a face check was passed, or undefined if it is unknown or not finished. */
export function faceResult(world: World, certifyId: string): boolean | undefined {
  return externalServices(world).faces.get(certifyId)
}

/**
 * Returns the order information for a wallet. "wxpay" takes it as a record, "alipay" as the text
 * `String(new URLSearchParams(…))`. `whenPaid` runs once, after the payment.
 */
export function paymentOrder(world: World, amount: string, whenPaid: () => void): Record<string, string> {
  const prepayid = `pay-${crypto.randomUUID()}`
  externalServices(world).payments.set(prepayid, whenPaid)
  return {
    appid: 'wx0000000000000000',
    partnerid: '1900000109',
    prepayid,
    amount,
    package: 'Sign=WXPay',
    noncestr: crypto.randomUUID(),
    timestamp: String(Math.floor(Date.now() / 1000)),
    sign: 'stand-in'
  }
}

const calls = {
  signIn(world: World, number: string): CarrierProof {
    const proof = { access_token: crypto.randomUUID(), openid: crypto.randomUUID() }
    externalServices(world).numbers.set(`${proof.access_token} ${proof.openid}`, number)
    return proof
  },
  numberOf(world: World, { access_token, openid }: CarrierProof): string | undefined {
    return carrierNumber(world, access_token, openid)
  },
  prepareFaceCheck(world: World, idCard: string): string {
    if (!/^\d{17}[\dX]$/i.test(idCard)) throw new Error('参数非法(certNo)')
    const certifyId = crypto.randomUUID()
    externalServices(world).faces.set(certifyId, undefined)
    return certifyId
  },
  endFaceCheck(world: World, { certifyId, passed }: { certifyId: string; passed: boolean }): void {
    const { faces } = externalServices(world)
    if (faces.has(certifyId)) faces.set(certifyId, passed)
  },
  pay(world: World, prepayid: string): void {
    const { payments } = externalServices(world)
    payments.get(prepayid)?.()
    payments.delete(prepayid)
  }
}
export type PhoneCalls = typeof calls
export interface PhoneCall {
  call: keyof PhoneCalls
  value: unknown
}

/** Answers a call of the simulated phone or of `face-check.html`. */
export function answerPhone(world: World, { call, value }: PhoneCall): { result?: unknown; error?: string } {
  try {
    return { result: (calls[call] as (world: World, value: unknown) => unknown)(world, value) }
  } catch (error) {
    return { error: (error as Error).message }
  }
}
