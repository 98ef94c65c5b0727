import { getMassTips, getRunningTopics } from '../src/api/promotion'
import { answer } from './host/answer'

answer(getRunningTopics, () => ({ ActivityList: [] }))
answer(getMassTips, () => ({ Tips: '' }))
