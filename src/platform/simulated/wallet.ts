import type { Outcome } from '../phone'
import { ask } from './ask'
import { callStandIn } from './stand-in'

/** Asks the developer for the result of a payment, and tells the stand-in service about a success. */
export async function pay(wallet: string, order: string): Promise<Outcome> {
  const [, amount] = /amount[":=]+([\d.]+)/.exec(order) ?? []
  const { choice } = await ask<Outcome>(
    { title: wallet, lines: amount ? [`￥${amount}`] : [] },
    { 支付成功: 'success', 取消支付: 'cancel', 支付失败: 'fail' }
  )
  const [prepayid] = /pay-[\w-]+/.exec(order) ?? []
  if (choice === 'success' && prepayid) await callStandIn('pay', prepayid)
  return choice
}
