import { action, repeatable } from '../action'
import type { GoodsListEntry } from '../goods/goods'

/**
 * A member has two accounts: "MyAccount" for income from shared sales, and "RechargeAccount" for money paid in. Their
 * endpoints differ, but the action names are often the same.
 */
export type AccountKind = 'MyAccount' | 'RechargeAccount'
const earned = 'sharemall/v1/myaccount'
const charged = 'sharemall/v1/balanceaccount'

interface AccountAmounts {
  AccountBalance?: string
  CanWithdrawAmount?: string
  FreezeAmount?: string
}
export interface ProfitAccountDetail extends AccountAmounts {
  TotalIncomeAmount?: string
  TotalWithdrawAmount?: string
  /** 0 not submitted, 1 under review, 2 verified, 3 and 4 not passed */
  IDCardAuthStatusID?: number
  /** 0 none, 1 under review, 2 bound, 3 rejected */
  BankCardAuthStatusID?: number
}
export const getProfitAccount = repeatable<object, ProfitAccountDetail>(earned, 'tarvex.profitaccount.detail.get')
export const getProfitRules = repeatable<object, string[]>('share/v1/config', 'tarvex.share.accountRule.get')
/** Returns the holder of the recharge account. The tab character at the end is part of the action's name. */
export const getChargedIdentity = repeatable<
  object,
  { IdentificationDetail?: { MemberTypeID?: number | ''; IdentityName?: string; LicenseNumber?: string } }
>(charged, 'tarvex.identification.detail.get\t')

// Withdrawals
export interface WithdrawRecord {
  WithdrawID: number
  WithdrawStatusID: number
  AbbrBankName: string
  EncBankCardNumber: string
  WithdrawAmount: string
  AddTime: string
  VerifyTime?: string
  PayTime?: string
  CancelTime?: string
}
export interface WithdrawFilter {
  AddStartDate: string
  AddEndDate: string
  MinWithdrawAmount: string
  MaxWithdrawAmount: string
}
interface WithdrawQuery extends WithdrawFilter {
  WithdrawStatusID: number
  PageID: number
  PageSize: number
}
export const getProfitWithdrawals = repeatable<WithdrawQuery, { WithdrawList?: WithdrawRecord[]; Count?: number }>(
  earned,
  'tarvex.withdraw.list.get'
)
export const getChargedWithdrawals = repeatable<WithdrawQuery, { List?: WithdrawRecord[]; Count?: number }>(
  charged,
  'tarvex.withdraw.list.get'
)
export const cancelProfitWithdrawal = repeatable<{ WithdrawID: number }>(earned, 'tarvex.withdrawapply.cancel')
export const cancelChargedWithdrawal = repeatable<{ WithdrawID: number }>(charged, 'tarvex.member.withdraw.cancel')
export interface WithdrawDetail extends WithdrawRecord {
  WithdrawStatus: string
  FeeAmount: string
  WithholdAmount: string
  RealAmount: string
  DeductScore: number
  AccountName: string
  AccountNumber: string
  BankBranchName: string
}
export const getWithdrawDetail = repeatable<{ WithdrawID: number | string }, Partial<WithdrawDetail>>(
  charged,
  'tarvex.withdraw.detail.get'
)
export const getWithdrawRules = repeatable<object, string[]>('share/v1/config', 'tarvex.share.withdrawRule.get')
interface ReceivingAccount {
  AccountName: string
  AccountNumber: string
  BankBranchName: string
}
export const getWithdrawTerms = repeatable<
  object,
  {
    MemberWithdrawRuleDescription?: string[]
    CanWithdrawAmount?: string
    CanModifyAccountName?: boolean
    LastWithdrawDetail?: Partial<ReceivingAccount>
    MemberChargeMinAmount?: number | string
  }
>(charged, 'tarvex.balance.withdraw.get')
export interface WithdrawQuote {
  FeeAmount?: string
  WithholdAmount?: string
  RealAmount?: string
  DeductScoreCount?: number
}
export const getWithdrawQuote = repeatable<{ WithdrawAmount: string }, WithdrawQuote>(
  charged,
  'tarvex.withdraw.info.get'
)
export const sendWithdrawCode = action(charged, 'tarvex.member.withdraw.sendauthcode')
export const addProfitWithdrawal = action<{ WithdrawAmount: string }>(earned, 'tarvex.withdrawapply.add')
export const addChargedWithdrawal = action<{ WithdrawAmount: string; AuthCode: string } & ReceivingAccount>(
  charged,
  'tarvex.withdrawapply.add'
)

// Transactions
export interface AccountTransaction {
  Memo: string
  AddTime: string
  /** 1: income */
  TransactionTypeID: number
  Amount: string
  BalanceAmount: string
}
interface TransactionQuery {
  TransactionTypeID: number
  PageID: number
  PageSize: number
}
export const getProfitTransactions = repeatable<
  TransactionQuery,
  { TransactionList?: AccountTransaction[]; Count?: number }
>(earned, 'tarvex.profitaccount.trxlist.get')
export const getChargedTransactions = repeatable<TransactionQuery, { List?: AccountTransaction[]; Count?: number }>(
  charged,
  'tarvex.account.transaction.get'
)

// The account holder's verification and bank card
export const addIdentity = action<{ RealName: string; IDNumber: string }>(
  'sharemall/v2/myaccount',
  'tarvex.identification.add'
)
export const changeIdentity = repeatable<{ RealName: string; IDNumber: string }>(
  'sharemall/v2/myaccount',
  'tarvex.identification.modify'
)
export interface HolderIdentity {
  MemberTypeID?: number
  IdentityName?: string
  EncIdentityName?: string
  LicenseNumber?: string
  IdentificationStatusID?: number
  VerifyMemo?: string
}
export const getHolderIdentity = repeatable<{ IdentificationID: number | string }, HolderIdentity>(
  charged,
  'tarvex.member.identification.get'
)
export const submitHolderIdentity = action<
  { MemberTypeID: number; IdentityName: string; LicenseNumber?: string },
  { IdentificationID: number }
>(charged, 'quelmora.member.identity.submit')
export interface BankAccountDetail {
  BankName?: string
  BankCardNumber?: string
  EncBankCardNumber?: string
  RealName?: string
  EncRealName?: string
  BankCardPath?: string
  /** 1 under review, 2 bound, 3 rejected */
  BankAccountStatusID?: number
}
export const getBankAccount = repeatable<
  object,
  { BankAccountDetail?: BankAccountDetail; RejectRecordDetail?: { VerifyMemo?: string } }
>(earned, 'tarvex.bankaccount.detail.get')
interface BankCard {
  BankCardPath: string
  BankName: string
  BankCardNumber: string
  RealName: string
}
export const addBankAccount = action<BankCard>(earned, 'tarvex.bankaccount.add')
export const changeBankAccount = repeatable<BankCard>(earned, 'tarvex.bankaccount.modify')
export const recogniseBankCard = repeatable<{ PictureUrl: string }, { BankName?: string; BankCardNumber?: string }>(
  'api/v4/recognize',
  'tarvex.recognize.bankcard'
)

// Recharges
export interface ChargeOrder {
  ChargeOrderID: number
  /** 1 to be paid, 3 paid, 4 cancelled */
  ChargeOrderStatusID: number
  ChargeOrderStatus: string
  ChargeAmount: string
  GiftScore?: number
  PaymentAgencyName?: string
  PaymentTypeName?: string
  AddTime: string
  PayTime?: string
  CancelTime?: string
  LeftTime?: string
  Reason?: string
}
/** Gift points for recharges above `MinAmount`, up to and including `MaxAmount` (0: no limit). */
export interface ChargeGiftTier {
  MinAmount: number | string
  MaxAmount: number | string
  ScoreRate: number | string
  ShowScoreRate: string
}
export interface ChargeActivity {
  StartTime: string
  EndTime: string
  MasterImagePath: string
  RuleList?: ChargeGiftTier[]
}
export const getChargeActivity = repeatable<object, { Detail?: Partial<ChargeActivity>; ScoreProportion?: number }>(
  charged,
  'tarvex.balance.chargeactivity.get'
)
export const submitCharge = action<{ ChargeAmount: string }, Pick<ChargeOrder, 'ChargeOrderID'>>(
  charged,
  'tarvex.balance.charge.submit'
)
export const getChargeOrderPaying = repeatable<
  { ChargeOrderID: number | string },
  { ChargeOrderDetail?: Partial<ChargeOrder>; PaymentModesList?: { typeid: number; name: string; logo: string }[] }
>(charged, 'tarvex.chargeorder.paying.get')
export const changeChargeOrderPayMode = repeatable<
  { ChargeOrderID: number | string; TypeID: number },
  { TransactionID?: number | string; OrderInfo?: string }
>(charged, 'tarvex.chargeorder.paymodes.change')
export interface OfflineAccount {
  LogoPath: string
  BankName: string
  AccountName: string
  AccountNumber: string
  BranchName: string
}
export const getChargeOfflineInfo = repeatable<
  { ChargeOrderID: number | string },
  { ChargeOrderDetail?: Partial<ChargeOrder>; AccountList?: OfflineAccount[] }
>(charged, 'tarvex.chargeorder.offlineinfo.get')
export const getChargeSuccess = repeatable<
  { TransactionID: number | string },
  { ChargeOrderDetail?: Partial<ChargeOrder> }
>(charged, 'tarvex.wechatpay.successed.get')
export const getChargeList = repeatable<
  { ChargeOrderStatusID: number; PageID: number; PageSize: number },
  { List?: ChargeOrder[]; Count?: number }
>(charged, 'tarvex.charge.list.get')
export const getChargeDetail = repeatable<{ ChargeOrderID: number | string }, Partial<ChargeOrder>>(
  charged,
  'tarvex.charge.detail.get'
)
export const cancelCharge = repeatable<{ ChargeOrderID: number | string }>(charged, 'tarvex.balance.charge.cancel')

export const getRecommendedAfterPayment = repeatable<
  { SceneType: 'pay_completion' },
  { RecommendedGoodsList?: GoodsListEntry[] }
>('sharemall/v1/goods', 'tarvex.recommendedgoods.list.get')
