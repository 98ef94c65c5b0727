import { getScoreAccount } from '../../src/api/money/account'
import { answer } from '../host/answer'
import { balanceOf } from './wallet'

answer(getScoreAccount, (_params, { world, member }) => {
  const ScoreUsableAmount = balanceOf(world, member.MemberID, 'points')
  return {
    AccountDetail: { ScoreUsableAmount },
    MemberScoreRedeemRuleDescription: [
      '每10积分抵扣1元，也可直接兑换商品。',
      '兑换后积分立即扣除，取消订单原路退回。',
      '需要运费的商品请联系客服兑换。'
    ]
  }
})
