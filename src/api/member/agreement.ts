import { action } from '../action'

/** Agreements and rules, as HTML. */
export const getAgreementContent = action<{ AgreementName: string }, { AgreementCountent: string }>(
  'share/v1/login',
  'tarvex.agreementcontent.get'
)
export const getChargeRule = action<
  object,
  { ChargeRule?: string[]; Agreement: { AgreementName?: string; AgreementContent: string } }
>('config/v3/getconfig', 'tarvex.member.chargerule.get')
