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

/**
 * Sends requests to the service: adds the common fields, signs, and applies the rules that hold for every reply.
 * Recordings and videos are uploaded by `utils/upload.ts`.
 */

/** The service refused the request. `data` is its reply. With `needsMessage` the caller should show the reason. */
export class RefusedError extends Error {
  /** The request was sent twice: the first one may have succeeded, and the second been refused for that reason. */
  mayHaveArrived = false

  constructor(
    readonly data: Reply,
    readonly statusCode: number,
    readonly config: { url: string; action: string },
    readonly needsMessage = false
  ) {
    super(`${config.action}: ${data.Reason || data.ErrMsg}`)
    this.name = 'RefusedError'
  }
}

/** Returns the reason of a failed call in the form of a reply, for network errors too. */
export function failureOf(error: unknown): Pick<Reply, 'ErrMsg' | 'Reason' | 'ErrCode'> {
  if (error instanceof RefusedError) return error.data
  return { ErrMsg: '', Reason: error instanceof TransportError ? 'No_Connection' : '', ErrCode: -1 }
}

/** Shows the refusal of a request that was sent `quietly`. */
export function tellRefusal(error: unknown): void {
  if (error instanceof RefusedError && error.needsMessage) showToast(error.data.ErrMsg)
}

const loadingTexts: Record<string, string> = {
  'quelmora.poster.get': '海报生成中',
  'tarvex.ordercreate.goods.add': '正在生成订单...',
  'tarvex.mass.order.add': '正在生成订单...'
}

/** For these actions error 20001 is returned to the caller like a normal reply. */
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
/** For these actions a refusal is returned to the caller instead of being thrown. */
const failedExemptActions = new Set([
  'tarvex.invoice.next.query',
  'tarvex.formula.calculator',
  'tarvex.paymodes.change.query',
  'tarvex.ordercreate.goods.add',
  'tarvex.mass.order.add',
  'tarvex.luckdraw.drawwinrecord.verification',
  'tarvex.luckydraw.end'
])
/** Refusals of these actions show no toast: their screens show the message, or need none. */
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
/** The session has ended. Callers treat this like a network error, so that the request is repeated after signing in. */
const signedOut = 'request:fail signed out'
/** The user has cancelled the upload: no message is needed. */
const givenUp = 'request:fail given up'

const standingHeaders = () => ({
  'content-type': 'application/json',
  'x-requested-with': 'XMLHttpRequest',
  'x-client-tag': getStorage<string>('deviceId') ?? '',
  'x-client-version': getStorage<string>('AppVersion') ?? '',
  'x-ajax': 'json'
})

let inBackground = false
/**
 * Runs `begin` so that the requests it sends before its first `await` are background requests: they show no toasts
 * about errors, and navigate only if the session has expired. For reloads, polling and everything else that the user
 * has not asked for.
 */
export function quietly<Result>(begin: () => Promise<Result>): Promise<Result> {
  const wasInBackground = inBackground
  inBackground = true
  try {
    return begin()
  } finally {
    inBackground = wasInBackground
  }
}

/**
 * Returns the reply. An empty or unreadable reply is treated as a network error: the action may have been carried out.
 * An `isRepeatable` request is then sent once more, except after a timeout, which would double the waiting time.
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
  const isBackground = inBackground
  const files = Object.entries(fields).filter(
    (entry): entry is [string, Blob | Blob[]] => [entry[1]].flat()[0] instanceof Blob
  )
  // The browser forgets a tap after a few seconds. A visible mask or an upload shows that the user is still waiting.
  const isWanted = !isBackground && (isWaitedFor() || files.length > 0 || Boolean(maskInSight.value))
  const since = performance.now()
  let isAgain = false
  try {
    if (firstView()) await firstView()
    const options = { headers: { ...standingHeaders(), ...header }, timeout }
    const send = (watch?: UploadWatch): Promise<HttpReply> =>
      files.length
        ? sendFiles({ url, ...options, fields: JSON.stringify(fields), files, secretKey: settings.SecretKey }, watch)
        : request(url, { method: 'POST', ...options, body: signedBody(fields, settings.SecretKey) })
    const ask = async (watch?: UploadWatch): Promise<[number, Reply]> => {
      const { statusCode, text } = await send(watch)
      return [statusCode, readBody(text)]
    }
    // False if another member has signed in since. After a sign-out, only the result of an action that must not be
    // repeated is still reported.
    const isSameMember = () => !MemberID || state.MemberID === MemberID || (!isRepeatable && !state.MemberID)
    const getReply = (watch?: UploadWatch) =>
      ask(watch).catch((error: TransportError) => {
        if (!isRepeatable || !error.mayHaveArrived || error.errMsg === timedOut || !isSameMember()) throw error
        isAgain = true
        return ask(watch)
      })
    // One progress mask for both attempts.
    const [statusCode, reply] = await (files.length && !isBackground ? maskUpload(getReply) : getReply())
    const isUnknown = reply.ErrCode !== 0 && signInReasons.has(reply.Reason)
    if (isUnknown) setTimeout(() => gotoLogin(since), 300)
    if (isUnknown && !MemberID) throw new RefusedError(reply, statusCode, { url, action })
    // Do not pass one member's data or errors on to the next.
    if (isUnknown || !isSameMember()) throw new TransportError(signedOut, 401)
    return applyReplyPolicy(statusCode, reply, { url, action }, isBackground)
  } catch (error) {
    if (error instanceof RefusedError) error.mayHaveArrived = isAgain
    if (error instanceof TransportError) {
      error.isHarmless = isRepeatable
      // Only report network errors for what the user is waiting for.
      if (isWanted && ![signedOut, givenUp].includes(error.errMsg)) showToast('未连接到服务器')
    }
    throw error
  } finally {
    mask?.hide()
  }
}
sendActionsWith((endpoint, data, isRepeatable) => post(endpoint, data, {}, isRepeatable))

/** Uploads run in a worker, because signing large files would block the screen. */
async function sendFiles(
  asked: FileRequest,
  { onProgress = () => {}, signal }: Partial<UploadWatch> = {}
): Promise<HttpReply> {
  const worker = new Worker(new URL('./file-request.worker.ts', import.meta.url), { type: 'module' })
  const ended = new Promise<never>((_resolve, reject) => {
    signal?.addEventListener('abort', () => reject(new TransportError(givenUp, 499)))
  })
  try {
    // If the worker's script cannot be loaded (a new version has replaced it), upload from this thread.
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
    /* not JSON: a provider's login page, or a truncated reply */
  }
  if (typeof reply !== 'object' || !reply) throw new TransportError('request:fail not a reply')
  // The service sends null for empty data. An empty array works as an empty list and as a record without fields.
  reply.Data = withoutBlanks(reply.Data) ?? []
  return reply
}

function applyReplyPolicy(
  statusCode: number,
  reply: Reply,
  config: { url: string; action: string },
  isBackground: boolean
): Reply {
  const { action } = config
  if (reply.ErrCode !== 0 && reply.Reason === 'Consult_Permission_Error') {
    // A background request must not navigate: the consultation's id may come from a message that somebody else wrote.
    if (!isBackground) relaunch('/pages/index/index')
    throw new RefusedError(reply, statusCode, config)
  }
  const isQuiet = isBackground || quietActions.has(action)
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
    throw new RefusedError(reply, statusCode, config, isQuiet)
  }
  return reply
}
