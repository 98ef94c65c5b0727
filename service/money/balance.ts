import { getBalanceAccount } from '../../src/api/money/account'
import {
  addBankAccount,
  addChargedWithdrawal,
  addIdentity,
  addProfitWithdrawal,
  cancelCharge,
  cancelChargedWithdrawal,
  cancelProfitWithdrawal,
  changeBankAccount,
  changeChargeOrderPayMode,
  changeIdentity,
  getBankAccount,
  getChargeActivity,
  getChargeDetail,
  getChargedIdentity,
  getChargedTransactions,
  getChargedWithdrawals,
  getChargeList,
  getChargeOfflineInfo,
  getChargeOrderPaying,
  getChargeSuccess,
  getHolderIdentity,
  getProfitAccount,
  getProfitRules,
  getProfitTransactions,
  getProfitWithdrawals,
  getRecommendedAfterPayment,
  getWithdrawDetail,
  getWithdrawQuote,
  getWithdrawRules,
  getWithdrawTerms,
  recogniseBankCard,
  sendWithdrawCode,
  submitCharge,
  submitHolderIdentity,
  type BankAccountDetail,
  type ChargeGiftTier,
  type ChargeOrder,
  type HolderIdentity,
  type WithdrawDetail,
  type WithdrawFilter
} from '../../src/api/money/balance'
import { $formatDateTimeS } from '../../src/utils/dates'
import { cents } from '../../src/utils/money'
import { onShelves, yuan } from '../content/goods'
import { inHours } from '../content/promotions'
import { goodsListEntry } from '../goods/goods'
import { answer, page, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { isBelievable, isIDNumber, reviewIdentity, reviewTime } from '../member/identity'
import { profileOf } from '../member/member'
import { paymentOrder } from '../member/phone'
import { sendCode, takeCode } from '../member/sms'
import { payModes } from '../orders/checkout'
import { balanceOf, addMovement, movements } from './wallet'

const mask = (text: string) => text.replace(/^.*(?=.{4}$)/, head => '*'.repeat(head.length))

// Withdrawals. The amount is frozen until it is paid out or the withdrawal is cancelled.

type Purse = 'profit' | 'balance'
interface Withdrawal {
  WithdrawID: number
  MemberID: number
  purse: Purse
  amount: number
  account: { AccountName: string; AccountNumber: string; BankBranchName: string }
  addedAt: number
  cancelledAt?: number
}
const withdrawals = perWorld<Withdrawal[]>(() => [
  {
    WithdrawID: 7001,
    MemberID: 1001,
    purse: 'profit',
    amount: 3000,
    account: { AccountName: '王大山', AccountNumber: '6222021607001234567', BankBranchName: '农业银行' },
    addedAt: Date.now() - 12 * 86400000
  },
  {
    WithdrawID: 7002,
    MemberID: 1001,
    purse: 'balance',
    amount: 2000,
    account: { AccountName: '王大山', AccountNumber: '6222021607001234567', BankBranchName: '农业银行寿光支行' },
    addedAt: Date.now() - 9 * 86400000
  }
])
/** 1 under review, 2 being paid, 3 paid; cancelled: 4 for the balance, 5 for the profit. */
const stageOf = ({ addedAt, cancelledAt, purse }: Withdrawal) =>
  cancelledAt
    ? purse === 'balance'
      ? 4
      : 5
    : Date.now() < addedAt + 2 * reviewTime
      ? 1
      : Date.now() < addedAt + 4 * reviewTime
        ? 2
        : 3
const frozen = (world: World, MemberID: number, purse: Purse) =>
  withdrawals(world)
    .filter(each => each.MemberID === MemberID && each.purse === purse && [1, 2].includes(stageOf(each)))
    .reduce((sum, { amount }) => sum + amount, 0)

function amounts(world: World, MemberID: number, purse: Purse) {
  const [available, onHold] = [balanceOf(world, MemberID, purse), frozen(world, MemberID, purse)]
  return { AccountBalance: yuan(available + onHold), CanWithdrawAmount: yuan(available), FreezeAmount: yuan(onHold) }
}
function recordOf(each: Withdrawal): WithdrawDetail {
  const { WithdrawID, amount, account, addedAt, cancelledAt } = each
  const stage = stageOf(each)
  const time = (after: number) => $formatDateTimeS(addedAt + after)
  return {
    WithdrawID,
    WithdrawStatusID: stage,
    WithdrawStatus: ['', '待审核', '打款中', '已完成', '已撤销', '已撤销'][stage]!,
    AbbrBankName: account.BankBranchName.replace(/(?<=银行).*/, ''),
    EncBankCardNumber: mask(account.AccountNumber),
    WithdrawAmount: yuan(amount),
    FeeAmount: '0.00',
    WithholdAmount: '0.00',
    RealAmount: yuan(amount),
    DeductScore: 0,
    AddTime: time(0),
    VerifyTime: stage === 2 || stage === 3 ? time(2 * reviewTime) : '',
    PayTime: stage === 3 ? time(4 * reviewTime) : '',
    CancelTime: cancelledAt ? $formatDateTimeS(cancelledAt) : '',
    ...account
  }
}
function withdraw(
  world: World,
  MemberID: number,
  purse: Purse,
  WithdrawAmount: string,
  account: Withdrawal['account'],
  least: number
): void {
  const amount = cents(WithdrawAmount)
  if (amount < least) throw refuse('低于最少提现金额')
  if (amount > balanceOf(world, MemberID, purse)) throw refuse('可提现金额不足')
  withdrawals(world).unshift({
    WithdrawID: 7001 + withdrawals(world).length,
    MemberID,
    purse,
    amount,
    account,
    addedAt: Date.now()
  })
  addMovement(world, MemberID, purse, -amount, '申请提现')
}
function listed(
  world: World,
  MemberID: number,
  purse: Purse,
  {
    WithdrawStatusID,
    MinWithdrawAmount,
    MaxWithdrawAmount,
    AddStartDate,
    AddEndDate
  }: { WithdrawStatusID: number } & WithdrawFilter
) {
  return withdrawals(world)
    .filter(each => each.MemberID === MemberID && each.purse === purse)
    .map(recordOf)
    .filter(
      record =>
        (!Number(WithdrawStatusID) || record.WithdrawStatusID === Number(WithdrawStatusID)) &&
        Number(record.WithdrawAmount) >= Number(MinWithdrawAmount || 0) &&
        Number(record.WithdrawAmount) <= Number(MaxWithdrawAmount || Infinity) &&
        record.AddTime.slice(0, 10) >= String(AddStartDate ?? '').trim() &&
        (!String(AddEndDate ?? '').trim() || record.AddTime.slice(0, 10) <= String(AddEndDate).trim())
    )
}
function revoke(world: World, MemberID: number, purse: Purse, WithdrawID: number): void {
  const found = withdrawals(world).find(
    each => each.WithdrawID === Number(WithdrawID) && each.MemberID === MemberID && each.purse === purse
  )
  if (!found || stageOf(found) !== 1) throw refuse('该申请已审核，不能撤销')
  found.cancelledAt = Date.now()
  addMovement(world, MemberID, purse, found.amount, '提现撤销退回')
}
answer(getProfitWithdrawals, (query, { world, member }) => {
  const all = listed(world, member.MemberID, 'profit', query)
  return { WithdrawList: page(all, query.PageID, query.PageSize), Count: all.length }
})
answer(getChargedWithdrawals, (query, { world, member }) => {
  const all = listed(world, member.MemberID, 'balance', query)
  return { List: page(all, query.PageID, query.PageSize), Count: all.length }
})
answer(cancelProfitWithdrawal, ({ WithdrawID }, { world, member }) =>
  revoke(world, member.MemberID, 'profit', WithdrawID)
)
answer(cancelChargedWithdrawal, ({ WithdrawID }, { world, member }) =>
  revoke(world, member.MemberID, 'balance', WithdrawID)
)
answer(getWithdrawDetail, ({ WithdrawID }, { world, member }) => {
  const found = withdrawals(world).find(
    each => each.WithdrawID === Number(WithdrawID) && each.MemberID === member.MemberID
  )
  if (!found) throw refuse('提现申请不存在')
  return recordOf(found)
})
answer(getWithdrawRules, () => ['单笔提现不低于10元。', '审核通过后1至3个工作日到账。', '提现只能打到本人银行卡。'])
const leastCharged = 10
answer(getWithdrawTerms, (_params, { world, member }) => ({
  MemberWithdrawRuleDescription: [`单笔提现不低于${leastCharged}元。`, '赠送的积分已使用的部分会折成现金扣除。'],
  CanWithdrawAmount: yuan(balanceOf(world, member.MemberID, 'balance')),
  CanModifyAccountName: true,
  LastWithdrawDetail:
    withdrawals(world).find(each => each.MemberID === member.MemberID && each.purse === 'balance')?.account ?? {},
  MemberChargeMinAmount: leastCharged
}))
answer(getWithdrawQuote, ({ WithdrawAmount }) => ({
  FeeAmount: '0.00',
  WithholdAmount: '0.00',
  RealAmount: yuan(cents(WithdrawAmount)),
  DeductScoreCount: 0
}))
answer(sendWithdrawCode, (_params, { world, member }) => sendCode(world, 'withdraw', member.MobileNumber))
answer(addProfitWithdrawal, ({ WithdrawAmount }, { world, member }) => {
  const card = cards(world)[member.MemberID]
  if (card?.BankAccountStatusID !== 2) throw refuse('请先绑定银行卡')
  withdraw(
    world,
    member.MemberID,
    'profit',
    WithdrawAmount,
    { AccountName: card.RealName!, AccountNumber: card.BankCardNumber!, BankBranchName: card.BankName! },
    1000
  )
})
answer(
  addChargedWithdrawal,
  ({ WithdrawAmount, AuthCode, AccountName, AccountNumber, BankBranchName }, { world, member }) => {
    takeCode(world, 'withdraw', member.MobileNumber, AuthCode)
    withdraw(
      world,
      member.MemberID,
      'balance',
      WithdrawAmount,
      { AccountName, AccountNumber, BankBranchName },
      leastCharged * 100
    )
  }
)

// Transactions

function history(
  world: World,
  MemberID: number,
  purse: Purse,
  { TransactionTypeID, PageID, PageSize }: { TransactionTypeID: number; PageID: number; PageSize: number }
) {
  let left = balanceOf(world, MemberID, purse)
  const all = movements(world, MemberID, purse)
    .map(({ title, time, amount }) => {
      const BalanceAmount = yuan(left)
      left -= amount
      return {
        Memo: title,
        AddTime: $formatDateTimeS(time),
        TransactionTypeID: amount > 0 ? 1 : 2,
        Amount: yuan(Math.abs(amount)),
        BalanceAmount
      }
    })
    .filter(entry => !Number(TransactionTypeID) || entry.TransactionTypeID === Number(TransactionTypeID))
  return { list: page(all, PageID, PageSize), Count: all.length }
}
answer(getProfitTransactions, (query, { world, member }) => {
  const { list, Count } = history(world, member.MemberID, 'profit', query)
  return { TransactionList: list, Count }
})
answer(getChargedTransactions, (query, { world, member }) => {
  const { list, Count } = history(world, member.MemberID, 'balance', query)
  return { List: list, Count }
})

// Account holders and their bank cards

const cards = perWorld((): Record<number, BankAccountDetail | undefined> => ({
  1001: {
    BankName: '中国农业银行',
    BankCardNumber: '6222021607001234567',
    RealName: '王大山',
    BankCardPath: 'static/bank_card.png',
    BankAccountStatusID: 2
  }
}))
const holders = perWorld(() => new Map<number, HolderIdentity & { MemberID: number }>())
const holderOf = (world: World, MemberID: number) =>
  [...holders(world)].findLast(([, holder]) => holder.MemberID === MemberID)

answer(getProfitAccount, (_params, { world, member: { MemberID } }) => {
  const all = movements(world, MemberID, 'profit')
  return {
    ...amounts(world, MemberID, 'profit'),
    TotalIncomeAmount: yuan(all.reduce((sum, { amount }) => sum + Math.max(0, amount), 0)),
    TotalWithdrawAmount: yuan(
      withdrawals(world)
        .filter(each => each.MemberID === MemberID && each.purse === 'profit' && stageOf(each) === 3)
        .reduce((sum, { amount }) => sum + amount, 0)
    ),
    IDCardAuthStatusID: profileOf(world, { MemberID }).IdentificationStatusID || 0,
    BankCardAuthStatusID: cards(world)[MemberID]?.BankAccountStatusID ?? 0
  }
})
answer(getProfitRules, () => ['好友通过您的分享下单并确认收货后，奖励进入账户。', '订单退款时，对应奖励会扣回。'])
answer(getChargedIdentity, (_params, { world, member }) => ({
  IdentificationDetail: holderOf(world, member.MemberID)?.[1] ?? {}
}))
answer(getBalanceAccount, (_params, { world, member }) => {
  const isFarmer = member.TeacherInfo ? (0 as const) : (1 as const)
  const [IdentificationID = 0, holder] = holderOf(world, member.MemberID) ?? []
  return {
    MemberChargeAccountShow: isFarmer,
    IsSupportMemberCharge: isFarmer,
    IsSupportMemberWithdraw: isFarmer,
    ...amounts(world, member.MemberID, 'balance'),
    IsStoreVerifyAuthentication: 1,
    PersonalVerificationConditions: 2,
    CompanyVerificationConditions: 2,
    IdentificationID,
    IdentificationStatusID: holder?.IdentificationStatusID ?? 0,
    MemberBalanceAccountRuleDescription: [
      '余额可支付任何订单。',
      '充值赠送的积分随订单规则使用。',
      '提现审核通过后1至3个工作日到账。'
    ]
  }
})
for (const identify of [addIdentity, changeIdentity]) {
  answer(identify, ({ RealName, IDNumber }, { world, member }) => {
    if (!isIDNumber(IDNumber)) throw refuse('身份证号格式错误', '', 20001)
    reviewIdentity(world, member.MemberID, { RealName, IDNumber })
  })
}
answer(submitHolderIdentity, ({ MemberTypeID, IdentityName, LicenseNumber = '' }, { world, member }) => {
  if (Number(MemberTypeID) === 1 && !isIDNumber(LicenseNumber)) throw refuse('身份证号格式错误')
  if (Number(MemberTypeID) === 2 && !/^[\dA-Z]{15,20}$/i.test(LicenseNumber)) throw refuse('纳税人识别号格式错误')
  const IdentificationID = 501 + holders(world).size
  const holder = {
    MemberID: member.MemberID,
    MemberTypeID: Number(MemberTypeID),
    IdentityName,
    EncIdentityName: IdentityName.replace(/(?<=^.)./, '*'),
    LicenseNumber,
    IdentificationStatusID: 1,
    VerifyMemo: ''
  }
  holders(world).set(IdentificationID, holder)
  setTimeout(
    () =>
      Object.assign(
        holder,
        isBelievable(LicenseNumber)
          ? { IdentificationStatusID: 2 }
          : { IdentificationStatusID: 3, VerifyMemo: '证件号码与名称不符' }
      ),
    reviewTime
  ).unref()
  return { IdentificationID }
})
answer(getHolderIdentity, ({ IdentificationID }, { world, member }) => {
  const holder = holders(world).get(Number(IdentificationID))
  return holder?.MemberID === member.MemberID ? holder : {}
})
answer(getBankAccount, (_params, { world, member }) => {
  const card = cards(world)[member.MemberID]
  return {
    BankAccountDetail: card && {
      ...card,
      EncBankCardNumber: mask(card.BankCardNumber!),
      EncRealName: card.RealName!.replace(/(?<=^.)./, '*')
    },
    RejectRecordDetail: {}
  }
})
for (const bind of [addBankAccount, changeBankAccount]) {
  answer(bind, ({ BankCardPath, BankName, BankCardNumber, RealName }, { world, member }) => {
    const card: BankAccountDetail = {
      BankCardPath,
      BankName,
      BankCardNumber: BankCardNumber.replace(/\s/g, ''),
      RealName,
      BankAccountStatusID: 1
    }
    cards(world)[member.MemberID] = card
    setTimeout(() => {
      card.BankAccountStatusID = 2
    }, reviewTime).unref()
  })
}
answer(recogniseBankCard, () => ({ BankName: '中国农业银行', BankCardNumber: '6228480402564890018' }))

// Recharges

const day = 86400000
interface Charge {
  ChargeOrderID: number
  MemberID: number
  amount: number
  gift: number
  addedAt: number
  paidAt?: number
  cancelledAt?: number
  mode?: string
}
const charges = perWorld<Charge[]>(() => [
  {
    ChargeOrderID: 88001,
    MemberID: 1001,
    amount: 20000,
    gift: 10,
    addedAt: Date.now() - 20 * day,
    paidAt: Date.now() - 20 * day + 60000,
    mode: '微信支付'
  },
  {
    ChargeOrderID: 88002,
    MemberID: 1001,
    amount: 5000,
    gift: 0,
    addedAt: Date.now() - 5 * day,
    cancelledAt: Date.now() - 4 * day
  }
])
const stateOf = ({ paidAt, cancelledAt, addedAt }: Charge) =>
  paidAt ? 3 : cancelledAt || addedAt + day < Date.now() ? 4 : 1
function chargeOf(charge: Charge): ChargeOrder {
  const { ChargeOrderID, amount, gift, addedAt, paidAt, cancelledAt, mode = '' } = charge
  const left = Math.max(0, Math.floor((addedAt + day - Date.now()) / 60000))
  return {
    ChargeOrderID,
    ChargeOrderStatusID: stateOf(charge),
    ChargeOrderStatus: { 1: '待付款', 3: '已完成', 4: '已取消' }[stateOf(charge)],
    ChargeAmount: yuan(amount),
    GiftScore: gift,
    PaymentAgencyName: mode,
    PaymentTypeName: mode,
    AddTime: $formatDateTimeS(addedAt),
    PayTime: paidAt ? $formatDateTimeS(paidAt) : '',
    CancelTime: $formatDateTimeS(cancelledAt ?? addedAt + day),
    LeftTime: `${Math.floor(left / 60)}小时${left % 60}分钟`,
    Reason: ''
  }
}
function ownCharge(world: World, MemberID: number, ChargeOrderID: number | string): Charge {
  const found = charges(world).find(each => each.ChargeOrderID === Number(ChargeOrderID) && each.MemberID === MemberID)
  if (!found) throw refuse('充值单不存在')
  return found
}
const tiers: ChargeGiftTier[] = [
  { MinAmount: 99, MaxAmount: 500, ScoreRate: 0.05, ShowScoreRate: '充值金额的5%' },
  { MinAmount: 500, MaxAmount: 0, ScoreRate: 0.1, ShowScoreRate: '充值金额的10%' }
]
const giftOf = (yuans: number) =>
  Math.ceil(
    yuans *
      Number(
        tiers.findLast(
          ({ MinAmount, MaxAmount }) => yuans > Number(MinAmount) && (!Number(MaxAmount) || yuans <= Number(MaxAmount))
        )?.ScoreRate ?? 0
      )
  )
answer(getChargeActivity, () => ({
  Detail: {
    StartTime: inHours(-72).slice(0, 10),
    EndTime: inHours(240).slice(0, 10),
    MasterImagePath: 'banner/season-750x360.jpg',
    RuleList: tiers
  },
  ScoreProportion: 10
}))
answer(submitCharge, ({ ChargeAmount }, { world, member }) => {
  const amount = cents(ChargeAmount)
  if (amount <= 0 || amount > 5000000) throw refuse('充值金额须在0.01元至50000元之间', 'Charge_Amount_Error')
  const charge = {
    ChargeOrderID: 88001 + charges(world).length,
    MemberID: member.MemberID,
    amount,
    gift: giftOf(amount / 100),
    addedAt: Date.now()
  }
  charges(world).unshift(charge)
  return { ChargeOrderID: charge.ChargeOrderID }
})
answer(getChargeOrderPaying, ({ ChargeOrderID }, { world, member }) => ({
  ChargeOrderDetail: chargeOf(ownCharge(world, member.MemberID, ChargeOrderID)),
  PaymentModesList: payModes
}))
answer(changeChargeOrderPayMode, ({ ChargeOrderID, TypeID }, { world, member }) => {
  const charge = ownCharge(world, member.MemberID, ChargeOrderID)
  if (stateOf(charge) !== 1) throw refuse('该充值单已支付或已取消')
  const mode = payModes.find(({ typeid }) => typeid === Number(TypeID))
  const TransactionID = Number(ChargeOrderID) * 10 + Number(TypeID)
  const order = paymentOrder(world, yuan(charge.amount), () => {
    if (stateOf(charge) !== 1) return
    Object.assign(charge, { paidAt: Date.now(), mode: mode?.name })
    addMovement(world, member.MemberID, 'balance', charge.amount, '账户充值')
    addMovement(world, member.MemberID, 'points', charge.gift, '充值赠送')
  })
  return Number(TypeID) === 2
    ? { OrderInfo: String(new URLSearchParams(order)), TransactionID }
    : { ...order, TransactionID }
})
/** The shop's accounts for bank transfers. */
export const shopAccounts = [
  {
    LogoPath: 'static/pay_offline.png',
    BankName: '中国农业银行',
    AccountName: '丰禾农业服务有限公司',
    AccountNumber: '1500 1010 4000 12345',
    BranchName: '农业银行寿光市支行'
  }
]
answer(getChargeOfflineInfo, ({ ChargeOrderID }, { world, member }) => ({
  ChargeOrderDetail: chargeOf(ownCharge(world, member.MemberID, ChargeOrderID)),
  AccountList: shopAccounts
}))
answer(getChargeSuccess, ({ TransactionID }, { world, member }) => ({
  ChargeOrderDetail: chargeOf(ownCharge(world, member.MemberID, Math.floor(Number(TransactionID) / 10)))
}))
answer(getChargeList, ({ ChargeOrderStatusID, PageID, PageSize }, { world, member }) => {
  const all = charges(world)
    .filter(({ MemberID }) => MemberID === member.MemberID)
    .map(chargeOf)
    .filter(charge => !Number(ChargeOrderStatusID) || charge.ChargeOrderStatusID === Number(ChargeOrderStatusID))
  return { List: page(all, PageID, PageSize), Count: all.length }
})
answer(getChargeDetail, ({ ChargeOrderID }, { world, member }) =>
  chargeOf(ownCharge(world, member.MemberID, ChargeOrderID))
)
answer(cancelCharge, ({ ChargeOrderID }, { world, member }) => {
  const charge = ownCharge(world, member.MemberID, ChargeOrderID)
  if (stateOf(charge) !== 1) throw refuse('该充值单不能取消')
  charge.cancelledAt = Date.now()
})
answer(getRecommendedAfterPayment, () => ({
  RecommendedGoodsList: onShelves.filter(({ sales }) => sales > 900).map(product => goodsListEntry(product))
}))
