import { action, repeatable } from './action'
import type { ActivityEntry } from './goods/promotion'

/**
 * Each operator of the service chooses the endpoints and names of these actions: enter them here before building for
 * another operator. If the service refuses the list of campaigns or the tips, the app works without them.
 */

export const getRunningTopics = repeatable<object, { ActivityList?: ActivityEntry[] }>(
  'sharemall/v1/promotion',
  'tarvex.promotion.topic.ongoing.list.get'
)

/** Returns the bulk-purchase tip for a product that was added to the cart, or for the whole cart. It may be empty. */
export const getMassTips = repeatable<{ ProductID: number | string; Source: string }, { Tips?: string }>(
  'sharemall/v1/promotion',
  'tarvex.mass.tips.get',
  { timeout: 3000 }
)

/** The endpoint of a teacher's statistics. */
export const reportEndpoint = 'share/v1/report'

// Changing the phone number: the member first confirms the old number with an SMS code, then the new one.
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
