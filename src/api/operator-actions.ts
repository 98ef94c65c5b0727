import { action, repeatable } from './action'
import type { ActivityEntry } from './goods/promotion'

/**
 * The service's operator names these actions himself: a build for his service gets their endpoints and names from him,
 * and has them written here. The app does without a list of campaigns or a tip that it is refused.
 */

export const getRunningTopics = repeatable<object, { ActivityList?: ActivityEntry[] }>(
  'sharemall/v1/promotion',
  'tarvex.promotion.topic.ongoing.list.get'
)

/** What is still missing for a bulk price; empty when nothing applies. */
export const getMassTips = repeatable<{ ProductID: number | string; Source: string }, { Tips?: string }>(
  'sharemall/v1/promotion',
  'tarvex.mass.tips.get',
  { timeout: 3000 }
)

/** Where a teacher's figures are asked for. */
export const reportEndpoint = 'share/v1/report'

/** A new phone number is taken once the member has shown that the old one is his. */
export const sendOldMobileAuthCode = action('share/v1/login', 'tarvex.oldmobile.authcode.send')
export const checkOldMobileAuthCode = action<{ AuthCode: string }>('share/v1/login', 'tarvex.oldmobile.authcode.check')
export const sendNewMobileAuthCode = action<{ MobileNumber: string }>(
  'share/v1/login',
  'tarvex.newmobile.authcode.send'
)
export const changeMobileNumber = action<{ AuthCode: string; MobileNumber: string }>(
  'share/v1/login',
  'tarvex.mobilenumber.change'
)
