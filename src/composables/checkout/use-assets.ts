import { computed, reactive, ref } from 'vue'
import { getBalanceAccount } from '../../api/money/account'
import type { Reply } from '../../api/action'
import { Loading, Toast, tell } from '../../utils/dialog-helpers'
import { cents, yuan } from '../../utils/money'
import { newestOnly } from '../newest-only'
import { dueBeforeBalance, limitBalance, pointsOf, worthOfPoints, type Amounts } from './sums'

export interface AssetQuote extends Amounts {
  UseBalanceAmount?: string
}
export type AssetChoice = { AssetType: 'score'; Score: number } | { AssetType: 'amount'; Amount: string }

/**
 * The points and the balance that a member spends on an order. Each popup changes a copy of the choice. "确定" stores the copy
 * with `keep` and requests the new price. For a trial order, "暂不使用" does this too, and the service calculates all amounts.
 */
export function useAssets(
  quote: () => AssetQuote | undefined,
  couponID: () => number,
  keep: (choice: AssetChoice) => Promise<Reply<unknown> | void>,
  updatePrice: () => Promise<void>,
  isTrial = false
) {
  const isUseScore = ref(false)
  const isUseAmount = ref(true)
  /** 1: the member has chosen the amount himself */
  const HasModifyScore = ref<0 | 1>(0)
  const HasModifyAmount = ref<0 | 1>(0)
  const terms = computed(() => quote() ?? {})
  const UseScoreAmount = computed(() => Number(terms.value.UseScoreAmount) || 0)
  const usable = computed(() => cents(terms.value.AccountDetail?.AccountUsableAmount))
  const due = computed(() => dueBeforeBalance(terms.value, couponID(), isUseScore.value))
  const quoted = computed(() => (isUseAmount.value ? cents(terms.value.UseBalanceAmount) : 0))
  /** After a choice of points, the order uses as much balance as possible, until the member chooses an amount. */
  const spendsAll = ref(false)
  /** Balance that is used in addition to the amount in the quote, in cents. */
  const topUp = computed(() =>
    spendsAll.value && isUseAmount.value && hasBalance.value
      ? Math.max(0, Math.min(due.value, usable.value) - quoted.value)
      : 0
  )
  const amount = computed(() => yuan(quoted.value + topUp.value))

  const spendsPoints = computed(() =>
    Boolean(terms.value.IsEnableScorePay === 1 && isUseScore.value && UseScoreAmount.value > 0)
  )
  const spendsBalance = computed(() => terms.value.IsEnableBalancePay === 1 && Number(amount.value) > 0)

  async function commit(choice: AssetChoice): Promise<void> {
    await Loading(Promise.resolve(keep(choice)))
    if (choice.AssetType === 'score') HasModifyScore.value = 1
    else HasModifyAmount.value = 1
  }

  // Points
  const showIntegral = ref(false)
  const scoreSignInfo = reactive({ isUse: false, score: '' as string | number })
  const ScoreDeductAmount = computed(() => yuan(worthOfPoints(pointsOf(scoreSignInfo.score), terms.value)))
  function openIntegral(): void {
    Object.assign(scoreSignInfo, {
      isUse: isUseScore.value,
      score: UseScoreAmount.value || Number(terms.value.MaxScoreAmount) || 0
    })
    showIntegral.value = true
  }
  function validataScoreFun(): void {
    const most = Number(terms.value.MaxScoreAmount) || 0
    const typed = pointsOf(scoreSignInfo.score)
    scoreSignInfo.score = Math.min(typed, most)
    if (typed > most) void tell(`最多可使用 ${most} 个积分`)
  }
  async function chooseScoreFun(): Promise<void> {
    validataScoreFun()
    const { isUse, score } = scoreSignInfo
    if (isTrial && isUse && !score)
      return Toast(Number(terms.value.MaxScoreAmount) ? '至少选择一个积分' : '您当前暂无可用积分')
    // Set before the request: if its reply is lost, the next price may already include the points.
    isUseScore.value ||= isUse
    await commit({ AssetType: 'score', Score: isUse ? Number(score) : 0 })
    isUseScore.value = isUse
    spendsAll.value = !isTrial
    showIntegral.value = false
    await updatePrice()
  }
  async function declinePoints(): Promise<void> {
    scoreSignInfo.isUse = false
    if (isTrial) await chooseScoreFun()
  }

  // Balance
  const showAmount = ref(false)
  const amountSignInfo = reactive({ isUse: false, balanceAmount: '' as string | number })
  const remainNeedPayAmount = computed(() =>
    yuan(due.value - (amountSignInfo.isUse ? cents(amountSignInfo.balanceAmount) : 0))
  )
  async function useAmountFun(isUse: boolean): Promise<void> {
    const inUse = cents(amount.value)
    Object.assign(amountSignInfo, {
      isUse,
      balanceAmount: isUse ? yuan(inUse || Math.min(due.value, usable.value)) : '0.00'
    })
    if (isTrial && !isUse) await sureAmount()
  }
  function changeAmount(): void {
    Object.assign(amountSignInfo, { isUse: isUseAmount.value, balanceAmount: amount.value })
    showAmount.value = true
  }
  function changeUseAmount(): void {
    const { amount: taken, message } = limitBalance(amountSignInfo.balanceAmount, usable.value, due.value)
    amountSignInfo.balanceAmount = yuan(taken)
    if (message && isTrial) Toast('订单金额已满额抵扣')
    else if (message) void tell(message)
  }
  async function sureAmount(): Promise<void> {
    changeUseAmount()
    const { isUse, balanceAmount } = amountSignInfo
    isUseAmount.value ||= isUse
    await commit({ AssetType: 'amount', Amount: isUse ? String(balanceAmount) : '0.00' })
    isUseAmount.value = isUse
    spendsAll.value = false
    showAmount.value = false
    await updatePrice()
  }

  /** False if the member can neither recharge nor withdraw. Then the balance is only shown while there is some. */
  const isOpenAccount = ref(false)
  const getRecharge = newestOnly(getBalanceAccount, ({ Data }) => {
    isOpenAccount.value = Data.IsSupportMemberCharge === 1 || Data.IsSupportMemberWithdraw === 1
  })
  void getRecharge()
  const hasBalance = computed(() => terms.value.IsEnableBalancePay === 1 && (isOpenAccount.value || usable.value > 0))

  return {
    terms,
    isUseScore,
    isUseAmount,
    HasModifyScore,
    HasModifyAmount,
    UseScoreAmount,
    amount,
    topUp,
    spendsPoints,
    spendsBalance,
    hasBalance,
    showIntegral,
    scoreSignInfo,
    ScoreDeductAmount,
    openIntegral,
    validataScoreFun,
    chooseScoreFun,
    declinePoints,
    showAmount,
    amountSignInfo,
    remainNeedPayAmount,
    changeAmount,
    useAmountFun,
    changeUseAmount,
    sureAmount
  }
}
export type Assets = ReturnType<typeof useAssets>
