import { getBalanceAccount, getScoreAccount } from '../src/api/account'
import { answer } from './host/answer'
import { held } from './wallet'

answer(getBalanceAccount, (_params, { member }) => ({ MemberChargeAccountShow: member.TeacherInfo ? 0 as const : 1 as const }))
answer(getScoreAccount, (_params, { world, member }) => ({ ScoreUsableAmount: held(world, member.MemberID, 'points') }))
