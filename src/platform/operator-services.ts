import type { Outcome } from './phone'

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

/**
 * Services for which the operator of the app needs a contract and a key of a provider: Alipay and one-key sign-in. The phone
 * app offers them if its native projects contain a Capacitor plugin named "OperatorServices" with these methods. Each method
 * calls the provider's SDK; a failure rejects the call with the provider's error code and message.
 */
export interface OperatorServices {
  /** Opens Alipay. `orderInfo` is the text that the service has signed for it. */
  payWithAlipay: (order: { orderInfo: string }) => Promise<{ outcome: Outcome }>

  /**
   * Checks that the SIM card and its mobile data allow one-key sign-in, and prepares the sheet. The app explains the error
   * codes "30005" (not supported), "20202" (mobile data is off) and "5000" (the number is blocked).
   */
  prepareSignIn: () => Promise<void>
  /** Shows the sheet with the phone's own number until the user agrees. Rejects if he closes it. */
  signIn: (style: CarrierStyle) => Promise<CarrierProof>
  /** Returns the number that the proof stands for. The provider reveals it only to the operator's server. */
  getPhoneNumber: (proof: CarrierProof) => Promise<{ phoneNumber?: string }>
}
