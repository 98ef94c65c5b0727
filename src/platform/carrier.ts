import { simulatedPhone } from './system'

/** The carrier's proof of the phone's own number, for one-key sign-in. */
export interface CarrierProof {
  access_token: string
  openid: string
}

/** Texts and colours of the carrier's sign-in sheet. */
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

/** Throws a `CarrierError` if the phone, its SIM card or its mobile data do not allow one-key sign-in. */
export async function preLogin(): Promise<void> {
  const phone = await simulatedPhone?.()
  const fault = phone ? phone.carrierFault() : 30005
  if (fault) throw new CarrierError(fault)
}

/** Shows the carrier's sign-in sheet. Throws a `CarrierError` if the user does not sign in. */
export async function carrierLogin(style: CarrierStyle): Promise<CarrierProof> {
  const result = (await (await simulatedPhone?.())?.carrierLogin(style)) ?? 30005
  if (typeof result === 'number') throw new CarrierError(result)
  return result
}

export async function getPhoneNumber(proof: CarrierProof): Promise<string | undefined> {
  return (await simulatedPhone?.())?.numberOf(proof)
}
