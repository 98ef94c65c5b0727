import { getIfImageCode, getLoginType } from '../src/api/login'
import { answer } from './host/answer'

answer(getIfImageCode, () => ({ IsEnable: 0 }))
answer(getLoginType, () => ({ DefaultLoginPage: 0 }))
