import type { CarrierProof, CarrierStyle } from '../carrier'
import type { WalletProvider } from '../payment'
import type { ShareRequest } from '../share'
import type { Outcome } from '../system'
import { getStorage } from '../storage'
import { ask } from './ask'
import { callStandIn } from './outside'

// Simulates what a browser does not have, and asks the developer for results.

export async function pay(provider: WalletProvider, orderInfo: unknown): Promise<Outcome> {
  const order = JSON.stringify(orderInfo)
  const [, amount] = /amount[":=]+([\d.]+)/.exec(order) ?? []
  const { choice } = await ask<Outcome>(
    { title: provider === 'wxpay' ? '微信支付' : '支付宝', lines: amount ? [`￥${amount}`] : [] },
    { 支付成功: 'success', 取消支付: 'cancel', 支付失败: 'fail' }
  )
  const [prepayid] = /pay-[\w-]+/.exec(order) ?? []
  if (choice === 'success' && prepayid) await callStandIn('pay', prepayid)
  return choice
}

export async function share({ scene, title, imageUrl, miniProgram, href }: ShareRequest): Promise<Outcome> {
  const { choice } = await ask<Outcome>(
    {
      title: scene === 'WXSceneTimeline' ? '分享到朋友圈' : '发送给微信好友',
      lines: [title, href || miniProgram.path],
      picture: imageUrl
    },
    { 发送: 'success', 取消: 'cancel', 没有安装微信: 'fail' }
  )
  return choice
}

export async function call(number: string): Promise<boolean> {
  return (await ask({ title: '拨打电话', lines: [number] }, { 拨打: true, 取消: false })).choice
}

/** Returns the error code of `preLogin`. Tests set it in the storage. */
export const carrierFault = () => getStorage<number>('carrierFault')

/** Returns the carrier's proof of the number, or an error code. */
export async function carrierLogin({ authButton, privacyTerms }: CarrierStyle): Promise<CarrierProof | number> {
  const { choice, number } = await ask(
    { title: '本机号码', number: '13800000001', consent: `${privacyTerms.prefix}运营商服务条款${privacyTerms.suffix}` },
    { [authButton.title]: 0, 关闭: 30003, 登录失败: 30006 }
  )
  return choice || callStandIn('signIn', number)
}
export const numberOf = (proof: CarrierProof) => callStandIn('numberOf', proof)

export const prepareFaceCheck = (idCard: string) => callStandIn('prepareFaceCheck', idCard)
/** Returns the reason of a failure, or an empty text after a success. */
export async function faceCheck(certifyId: string): Promise<string> {
  const { choice } = await ask(
    { title: '刷脸认证', lines: ['请把脸放进取景框'] },
    { 认证通过: '', 取消认证: '您已取消刷脸认证', 认证失败: '人脸比对未通过' }
  )
  await callStandIn('endFaceCheck', { certifyId, passed: !choice })
  return choice
}
