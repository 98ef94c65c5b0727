import { repeatable } from '../action'

/** `AgreementCountent` is HTML. */
export const getAgreementContent = repeatable<{ AgreementName: string }, { AgreementCountent: string }>(
  'share/v1/login',
  'tarvex.agreementcontent.get'
)
export const getChargeRule = repeatable<
  object,
  { ChargeRule?: string[]; Agreement: { AgreementName?: string; AgreementContent: string } }
>('config/v3/getconfig', 'tarvex.member.chargerule.get')
