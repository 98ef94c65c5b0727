import type { PhoneCalls } from '../../../service/member/phone'
import { settings } from '../../settings'
import { request } from '../network'

/** Calls the simulated carrier or wallet in the stand-in service. */
export async function callStandIn<Call extends keyof PhoneCalls>(
  call: Call,
  value: Parameters<PhoneCalls[Call]>[1]
): Promise<ReturnType<PhoneCalls[Call]>> {
  const { text } = await request(`${settings.baseUrl}/~phone`, {
    method: 'POST',
    body: JSON.stringify({ call, value })
  })
  const { result, error } = JSON.parse(text) as { result: ReturnType<PhoneCalls[Call]>; error?: string }
  if (error) throw new Error(error)
  return result
}
