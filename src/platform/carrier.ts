import { simulatedPhone } from './system'

/** Sign-in with the phone's own number, which the carrier vouches for. */
export interface CarrierProof {
  access_token: string
  openid: string
}

/** How the carrier's sheet looks. */
export interface CarrierStyle {
  authButton: { title: string }
  privacyTerms: { prefix: string; suffix: string }
  [setting: string]: unknown
}

export class CarrierError extends Error {
  constructor(readonly code: number) {
    super(`carrier ${code}`)
  }
}

/** Rejected with a CarrierError when the phone, its SIM or its mobile data do not allow such a sign-in. */
export async function preLogin(): Promise<void> {
  const phone = await simulatedPhone?.()
  const fault = phone ? phone.carrierFault() : 30005
  if (fault) throw new CarrierError(fault)
}

/** Shows the carrier's sheet, which closes itself. Rejected with a CarrierError when the person does not sign in. */
export async function carrierLogin(style: CarrierStyle): Promise<CarrierProof> {
  const result = (await (await simulatedPhone?.())?.carrierLogin(style)) ?? 30005
  if (typeof result === 'number') throw new CarrierError(result)
  return result
}

export async function getPhoneNumber(proof: CarrierProof): Promise<string | undefined> {
  return (await simulatedPhone?.())?.numberOf(proof)
}
