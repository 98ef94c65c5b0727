import { repeatable } from '../action'

/** The member's balance account. */
export interface BalanceAccountDetail {
  /** 1: the member's own tab leads to it */
  MemberChargeAccountShow: 0 | 1
  /** 1: money can be put in, and taken out */
  IsSupportMemberCharge?: number
  IsSupportMemberWithdraw?: number
  AccountBalance?: string
  CanWithdrawAmount?: string
  FreezeAmount?: string
  /** 1: the shop wants to know who the holder is */
  IsStoreVerifyAuthentication?: number
  /** 2: by number too, not by name alone */
  PersonalVerificationConditions?: number
  CompanyVerificationConditions?: number
  IdentificationID?: number
  IdentificationStatusID?: number
  MemberBalanceAccountRuleDescription?: string[]
}
export const getBalanceAccount = repeatable<object, BalanceAccountDetail>(
  'sharemall/v1/balanceaccount',
  'tarvex.account.detail.get'
)

/** The member's points, and what they buy. */
export const getScoreAccount = repeatable<
  object,
  { AccountDetail?: { ScoreUsableAmount?: number | string }; MemberScoreRedeemRuleDescription?: string[] }
>('sharemall/v1/scoreaccount', 'tarvex.account.detail.get')
