import { getBalanceAccount } from '../src/api/account'
import { answer } from './host/answer'

answer(getBalanceAccount, (_params, { member }) => ({ MemberChargeAccountShow: member.TeacherInfo ? 0 as const : 1 as const }))
