import { repeatable } from '../action'

/** The balance account that the member recharges. */
export interface BalanceAccountDetail {
  /** 1: the "my" tab has a link to the account */
  MemberChargeAccountShow: 0 | 1
  IsSupportMemberCharge?: number
  IsSupportMemberWithdraw?: number
  AccountBalance?: string
  CanWithdrawAmount?: string
  FreezeAmount?: string
  /** 1: the account needs real-name verification */
  IsStoreVerifyAuthentication?: number
  /** 2: verification needs the identity or licence number too, not only the name */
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

/** The member's points and the rules for spending them. */
export const getScoreAccount = repeatable<
  object,
  { AccountDetail?: { ScoreUsableAmount?: number | string }; MemberScoreRedeemRuleDescription?: string[] }
>('sharemall/v1/scoreaccount', 'tarvex.account.detail.get')
