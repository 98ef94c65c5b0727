import { sendActionsWith, type Reply } from './api/action'
import { withoutBlanks } from './api/blanks'
import { readNumbers } from './api/numbers'
import { getRunningTopics } from './api/operator-actions'
import { signedBody } from './api/sign'
import { sendFileRequest, type FileRequest } from './file-request'
import { maskInSight, maskUpload, showLoading, showToast } from './platform/dialogs'
import { firstView } from './platform/first-view'
import { request, timedOut, TransportError, type HttpReply } from './platform/network'
import { relaunch } from './platform/pages'
import { getStorage } from './platform/storage'
import { isWaitedFor } from './platform/system'
import type { UploadWatch } from './platform/upload'
import { askWorker } from './platform/worker'
import { settings } from './settings'
import { state } from './store'
import { gotoLogin } from './utils/member/session'

/** The one road to the service: completes and signs a request, and applies the rules that hold for every reply. */

/** The service refused. `data` is its reply; the person has been told unless the screen tells him itself. */
export class RefusedError extends Error {
  /** It was asked a second time, and may refuse what it has done the first time. */
  mayHaveArrived = false

  constructor(
    readonly data: Reply,
    readonly statusCode: number,
    readonly config: { url: string; action: string },
    readonly isTold = true
  ) {
    super(`${config.action}: ${data.Reason || data.ErrMsg}`)
    this.name = 'RefusedError'
  }
}

/** What a rejected call says, whatever its cause. */
export function failureOf(error: unknown): Pick<Reply, 'ErrMsg' | 'Reason' | 'ErrCode'> {
  if (error instanceof RefusedError) return error.data
  return { ErrMsg: '', Reason: error instanceof TransportError ? 'No_Connection' : '', ErrCode: -1 }
}

/** For what was asked `quietly`, but the person wants to know. */
export function tellRefusal(error: unknown): void {
  if (error instanceof RefusedError && !error.isTold) showToast(error.data.ErrMsg)
}

const loadingTexts: Record<string, string> = {
  'quelmora.poster.get': '海报生成中',
  'tarvex.ordercreate.goods.add': '正在生成订单...',
  'tarvex.mass.order.add': '正在生成订单...'
}

/** Error 20001 of these goes to their screens untouched. */
const errCodeExemptActions = new Set([
  'tarvex.formula.calculator',
  'tarvex.profile.detail.edit',
  'tarvex.order.consignee.modify',
  'tarvex.order.consignee.edit.check',
  'tarvex.collect.task.accept',
  'tarvex.collect.task.backup.accept',
  'tarvex.privatereward.order.create',
  'tarvex.ordercreate.goods.add',
  'tarvex.mass.order.add',
  'tarvex.trial.order.add',
  'tarvex.identification.faceverify.update',
  'tarvex.identification.faceverifyurl.get',
  'tarvex.identification.add',
  'tarvex.identification.modify',
  'quelmora.member.identity.submit'
])
/** A refusal of these completes the call instead of rejecting it. */
const failedExemptActions = new Set([
  'tarvex.invoice.next.query',
  'tarvex.formula.calculator',
  'tarvex.paymodes.change.query',
  'tarvex.ordercreate.goods.add',
  'tarvex.mass.order.add',
  'tarvex.luckdraw.drawwinrecord.verification',
  'tarvex.luckydraw.end'
])
/** The screens of these show their own messages. */
const quietActions = new Set([
  'tarvex.balance.charge.submit',
  'tarvex.trial.settlement.get',
  'tarvex.consult.message.hear',
  getRunningTopics.action
])

const signInReasons = new Set([
  'MemberID_Is_Null',
  'Member_Is_Null',
  'Rank_Is_Failed',
  'GetMemberDetail_Is_Failed（MemberID_Is_Error）'
])
/** What he has asked for may be asked for again once he has signed in, as after a lost line. */
const signedOut = 'request:fail signed out'
/** He has ended it himself, and need not be told. */
const givenUp = 'request:fail given up'

const standingHeaders = {
  'content-type': 'application/json',
  'x-requested-with': 'XMLHttpRequest',
  'x-client-tag': getStorage<string>('deviceId') ?? '',
  'x-client-version': getStorage<string>('AppVersion') ?? '',
  'x-ajax': 'json'
}

let isPoll = false
/**
 * What `begin` requests is asked for by nobody's finger: whatever the person does meanwhile, he hears neither of the
 * network nor of a refusal, and is not moved anywhere.
 */
export function quietly<Result>(begin: () => Promise<Result>): Promise<Result> {
  const wasPoll = isPoll
  isPoll = true
  try {
    return begin()
  } finally {
    isPoll = wasPoll
  }
}

/**
 * Completes with the reply. One that says nothing counts as a lost network: nobody knows whether the action was carried
 * out. What `isRepeatable` is then asked once more, unless it has taken too long: it would again, and he waits.
 */
export async function post(
  endpoint: string,
  data: Record<string, unknown> = {},
  header: Record<string, string> = {},
  isRepeatable = false
): Promise<Reply> {
  const action = String(data.Action ?? '')
  const mask = loadingTexts[action] ? showLoading(loadingTexts[action]) : undefined
  if (mask) setTimeout(mask.hide, 1500)

  const fields = {
    ...data,
    DeviceType: state.DeviceType,
    ClientID: getStorage('ClientID') ?? '',
    MemberID: data.MemberID || state.MemberID || '',
    ...settings.publicParams
  }

  const { MemberID } = state
  const url = `${settings.baseUrl}/${endpoint.replace(/^\//, '')}`
  const timeout = Number(data.timeout) || 10000
  const isAlone = isPoll
  const files = Object.entries(fields).filter(
    (entry): entry is [string, Blob | Blob[]] => [entry[1]].flat()[0] instanceof Blob
  )
  // He waits behind a mask even when the tap is forgotten: a step before took long, or he looked for the picture.
  const isWanted = !isAlone && (isWaitedFor() || files.length > 0 || Boolean(maskInSight.value))
  const since = performance.now()
  let isAgain = false
  try {
    if (firstView()) await firstView()
    const options = { headers: { ...standingHeaders, ...header }, timeout }
    const send = (watch?: UploadWatch): Promise<HttpReply> =>
      files.length
        ? sendFiles({ url, ...options, fields: JSON.stringify(fields), files, secretKey: settings.SecretKey }, watch)
        : request(url, { method: 'POST', ...options, body: signedBody(fields, settings.SecretKey) })
    const ask = async (watch?: UploadWatch): Promise<[number, Reply]> => {
      const { statusCode, text } = await send(watch)
      return [statusCode, readBody(text)]
    }
    // What has been done for him he hears of, also when the service has signed him out since.
    const isHis = () => !MemberID || state.MemberID === MemberID || (!isRepeatable && !state.MemberID)
    const getReply = (watch?: UploadWatch) =>
      ask(watch).catch((error: TransportError) => {
        if (!isRepeatable || !error.mayHaveArrived || error.errMsg === timedOut || !isHis()) throw error
        isAgain = true
        return ask(watch)
      })
    // One mask for both tries: it stays with the screen on which he began.
    const [statusCode, reply] = await (files.length && !isAlone ? maskUpload(getReply) : getReply())
    const isUnknown = reply.ErrCode !== 0 && signInReasons.has(reply.Reason)
    if (isUnknown) setTimeout(() => gotoLogin(since), 300)
    if (isUnknown && !MemberID) throw new RefusedError(reply, statusCode, { url, action })
    // Neither his data nor a refusal is for who comes next.
    if (isUnknown || !isHis()) throw new TransportError(signedOut, 401)
    return applyReplyPolicy(statusCode, reply, { url, action }, isAlone)
  } catch (error) {
    if (error instanceof RefusedError) error.mayHaveArrived = isAgain
    if (error instanceof TransportError) {
      error.isHarmless = isRepeatable
      // What runs by itself does not nag about the network; a button that does nothing must say why.
      if (isWanted && ![signedOut, givenUp].includes(error.errMsg)) showToast('未连接到服务器')
    }
    throw error
  } finally {
    mask?.hide()
  }
}
sendActionsWith((endpoint, data, isRepeatable) => post(endpoint, data, {}, isRepeatable))

/** Pictures take their time: the screen stays free of the work. */
async function sendFiles(
  asked: FileRequest,
  { onProgress = () => {}, signal }: Partial<UploadWatch> = {}
): Promise<HttpReply> {
  const worker = new Worker(new URL('./file-request.worker.ts', import.meta.url), { type: 'module' })
  const ended = new Promise<never>((_resolve, reject) => {
    signal?.addEventListener('abort', () => reject(new TransportError(givenUp, 499)))
  })
  try {
    // Its script may be gone with an earlier version of the app: nothing has been sent then.
    const sending = askWorker<HttpReply | { errMsg: string; statusCode: number }>(worker, asked, onProgress).catch(() =>
      sendFileRequest(asked, onProgress)
    )
    const sent = await Promise.race([sending, ended])
    if ('errMsg' in sent) throw new TransportError(sent.errMsg, sent.statusCode)
    return sent
  } finally {
    worker.terminate()
  }
}

function readBody(text: string): Reply {
  let reply: Reply | null = null
  try {
    reply = readNumbers(JSON.parse(text) as Reply | null)
  } catch {
    /* a page of the network's provider, a reply that was cut off, or none */
  }
  if (typeof reply !== 'object' || !reply) throw new TransportError('request:fail not a reply')
  // An empty list is also a record without fields: whichever the screen expects, it finds nothing in it.
  reply.Data = withoutBlanks(reply.Data) ?? []
  return reply
}

function applyReplyPolicy(
  statusCode: number,
  reply: Reply,
  config: { url: string; action: string },
  isAlone: boolean
): Reply {
  const { action } = config
  if (reply.ErrCode !== 0 && reply.Reason === 'Consult_Permission_Error') {
    // Whose consultation a message names is up to its sender: what looks it up by itself moves nobody.
    if (!isAlone) relaunch('/pages/index/index')
    throw new RefusedError(reply, statusCode, config)
  }
  const isQuiet = isAlone || quietActions.has(action)
  if (reply.ErrCode === 20001) {
    if (errCodeExemptActions.has(action)) return reply
    if (!isQuiet) showToast(reply.ErrMsg)
  }
  if (statusCode !== 200) throw new TransportError(`request:fail ${statusCode}`, statusCode)
  if (reply.Status === 'Failed' && !failedExemptActions.has(action)) {
    if (reply.Reason === 'SystemVersion_Is_Null') {
      showToast(reply.ErrMsg)
      return reply
    }
    if (!isQuiet) showToast(reply.ErrMsg)
    throw new RefusedError(reply, statusCode, config, !isQuiet)
  }
  return reply
}
