import { watch } from 'vue'
import { getJoinedChatGroups } from '../../api/chat/joined-groups'
import type { ChatMessage } from '../../api/chat/message'
import { withoutBlanks } from '../../api/blanks'
import { readNumbers } from '../../api/numbers'
import { TransportError } from '../../platform/network'
import { openSocket, type Socket } from '../../platform/socket'
import { quietly } from '../../request'
import { settings } from '../../settings'
import { state } from '../../store'
import { catchUp, receiveRecord } from './im-receiver'
import { retrying } from '../../platform/retry'

// The messaging connection: XMPP over a WebSocket. A screen first stores a message at the service and then sends the stored
// record over this connection, so that the other side sees it at once.

/** Sender and receiver of a one-to-one message, by their messaging accounts. */
interface ChatRoute {
  ConsultMemberImUser?: string
  TeacherImUser?: string
  /** the sender's `Membership` */
  isTeacher?: number
  /** the member and the shop, in a chat with the customer service */
  CustomerImUser?: string
  AdminImUser?: string
  /** CustomerID 0: the sender is the shop */
  MessageSender?: { CustomerID?: number | string }
}

export let isConnected = false
let isAuthenticated = false
let socket: Socket | undefined
/** The address that the server has given to this connection; empty until the login is complete. */
let jid = ''
/** The member has also joined the rooms of his groups. Messages are sent only after that. */
let isReady = false
const rooms = new Set<string>()
let loggedInAt = 0
/** Counts the connections. If it has changed, messages may have been missed in between. */
export let connectionCount = 0
const reconnecting = retrying(initWs)

/** ms without a message until a ping checks the connection, and ms to wait for its answer. */
const quietTime = 60000
const answerTime = 10000
let timeout: ReturnType<typeof setTimeout> | undefined

/** Connects the member, and closes an earlier connection. */
export function initWs(): void {
  closeWs()
  if (!state.ImUser || !state.ImPass) return
  socket = openSocket(settings.wsUrl, 'xmpp', {
    open: openStream,
    message: receiveMsg,
    close: reconnect
  })
}

/** Checks the connection with a ping, or connects the member if there is none. Call it when the network may have changed. */
export function keepWs(): void {
  if (jid) ping(makeId())
  else if (isOffered()) initWs()
}
const ping = (id: string) =>
  sendRequest(
    `<iq type='get' id='${id}' to='${escaped(state.ImDomain ?? '')}' xmlns='jabber:client'><ping xmlns='urn:xmpp:ping'/></iq>`
  )

/** Connects the member, unless he is connected or connecting. */
export function connectWs(): void {
  if (!socket && isOffered()) initWs()
}

const isOffered = () => state.ImUser && state.IsOpenfireCustomerService === 1

function reconnect(): void {
  // Only a connection that has lasted resets the delay: a server may accept connections and close them at once.
  if (jid && performance.now() - loggedInAt > 30000) reconnecting.reset()
  closeWs()
  reconnecting.later()
}

/** Sends a stanza that the server must answer. Without an answer, the connection counts as lost. */
function sendRequest(stanza: string): void {
  socket?.send(stanza)
  clearTimeout(timeout)
  timeout = setTimeout(reconnect, answerTime)
}

/** Closes the connection. Messages that are still arriving are dropped. */
function closeWs(): void {
  reconnecting.stop()
  clearTimeout(timeout)
  socket?.close()
  socket = undefined
  jid = ''
  rooms.clear()
  isConnected = isAuthenticated = isReady = false
}

// The connection belongs to one member.
watch(() => state.MemberID, closeWs, { flush: 'sync' })

/**
 * Sent messages, until the server has answered the ping that follows each. If the connection was dead, they are sent again
 * over the next one. Chats recognize duplicates by their keys.
 */
let unconfirmed: { MemberID?: number; stanza: string; pingId: string }[] = []

function sendAndPing(stanzas: typeof unconfirmed): void {
  for (const { stanza } of stanzas) socket?.send(stanza)
  if (stanzas.length) ping(stanzas.at(-1)!.pingId)
}

/** Sends a record, as JSON, to the room of a group or to one person. */
export function sendMsg(text: string, kind: 'groupchat', GroupTag: string): void
export function sendMsg(text: string, kind: 'chat', route: ChatRoute): void
export function sendMsg(text: string, kind: 'groupchat' | 'chat', target: string | ChatRoute): void {
  const [from, to] =
    typeof target === 'string' ? [userAddress(state.ImUser), roomAddress(target)] : chatAddresses(target)
  const stanza = `<message from='${from}' to='${to}' type='${kind}' xmlns='jabber:client'><body>${escaped(text, /[&<>]/g)}</body></message>`
  unconfirmed.push({ MemberID: state.MemberID, stanza, pingId: makeId() })
  if (isReady) sendAndPing(unconfirmed.slice(-1))
}

/** Joins the rooms of the member's groups. Returns true if one of them is new. */
export async function initNoticeUser(): Promise<boolean> {
  if (!state.MemberID || !jid) return false
  const joining = socket
  const { Data } = await getJoinedChatGroups()
  const before = rooms.size
  for (const { GroupTag, GroupMemberTag, ChatGroupMemberStatusID = 2, VerifyTime = '' } of Data ?? []) {
    // Status 2: a member of the group, not just an applicant.
    if (Number(ChatGroupMemberStatusID) !== 2) continue
    const nickname = `${userAddress(GroupMemberTag)}/${escaped(jid)}`
    joining?.send(
      `<presence to='${roomAddress(GroupTag)}/${nickname}' xmlns='jabber:client'><x xmlns='http://jabber.org/protocol/muc'/></presence>`
    )
    // `VerifyTime` changes if the member has left the group and joined it again. He has to join its room again too.
    rooms.add(`${GroupTag} ${VerifyTime}`)
  }
  return rooms.size > before
}

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', "'": '&apos;', '"': '&quot;' }
const makeId = () => Date.now().toString(36) + Math.random().toString(36).slice(2, 7)
const escaped = (text: string, signs = /[&<>'"]/g) => text.replace(signs, sign => entities[sign]!)
const userAddress = (user?: string | null) => escaped(`${user}@${state.ImDomain}`)
const roomAddress = (GroupTag: string) => escaped(`${GroupTag}@${state.ImService}.${state.ImDomain}`)

/** Returns the addresses of sender and receiver. */
function chatAddresses({
  CustomerImUser,
  AdminImUser,
  MessageSender,
  TeacherImUser,
  ConsultMemberImUser,
  isTeacher
}: ChatRoute): string[] {
  const withShop = CustomerImUser && AdminImUser
  const [asker, adviser] = (withShop ? [CustomerImUser, AdminImUser] : [ConsultMemberImUser, TeacherImUser]).map(
    userAddress
  )
  const isAdviser = withShop ? Number(MessageSender?.CustomerID) === 0 : Number(isTeacher) === 1
  return isAdviser ? [adviser!, asker!] : [asker!, adviser!]
}

function openStream(): void {
  sendRequest("<open xmlns='urn:ietf:params:xml:ns:xmpp-framing' version='1.0'/>")
}

function receiveMsg(frame: string): void {
  clearTimeout(timeout)
  timeout = setTimeout(() => {
    if (jid) keepWs()
  }, quietTime)
  const stanza = new DOMParser().parseFromString(frame, 'text/xml').documentElement
  const type = stanza.getAttribute('type')
  if (stanza.localName === 'message') receiveMessage(stanza, type)
  else if (stanza.localName === 'iq' && (type === 'result' || type === 'error')) {
    unconfirmed.splice(0, unconfirmed.findIndex(({ pingId }) => pingId === stanza.getAttribute('id')) + 1)
    void completeLogin(stanza.querySelector('bind > jid')?.textContent)
  } else if (stanza.localName === 'iq' && type === 'get') answerPing(stanza)
  else if (stanza.localName === 'open') isConnected = true
  else if (stanza.localName === 'features') logIn(frame)
  else if (stanza.localName === 'success') {
    isConnected = isAuthenticated = true
    openStream()
  }
}

/** The server sends its features twice: first the login methods, and after the login the others. */
function logIn(features: string): void {
  if (isAuthenticated && features.includes('features:rosterver')) {
    sendRequest(`<iq type='set' id='${makeId()}'><bind xmlns='urn:ietf:params:xml:ns:xmpp-bind'/></iq>`)
  } else if (features.includes('SCRAM-SHA-1')) {
    // Other servers expect an empty field before the name. This one does not.
    const credentials = btoa(String.fromCharCode(...new TextEncoder().encode(`${state.ImUser}\0${state.ImPass}`)))
    sendRequest(`<auth xmlns='urn:ietf:params:xml:ns:xmpp-sasl' mechanism='PLAIN'>${credentials}</auth>`)
  }
}

/** Completes the login: joins the rooms, sends unconfirmed messages again, and loads missed ones. */
async function completeLogin(address: string | null | undefined): Promise<void> {
  if (!address) return
  const line = socket
  jid = address
  connectionCount++
  loggedInAt = performance.now()
  line?.send("<presence xmlns='jabber:client'><priority>1</priority></presence>")
  try {
    await quietly(initNoticeUser)
  } catch (error) {
    // Without its rooms, the connection would receive no group messages: connect again.
    if (error instanceof TransportError && socket === line) return reconnect()
  }
  if (socket !== line) return
  isReady = true
  unconfirmed = unconfirmed.filter(({ MemberID }) => MemberID === state.MemberID)
  sendAndPing(unconfirmed)
  void catchUp()
}

function answerPing(request: Element): void {
  if (!request.querySelector('ping')) return
  const [id, from, to] = ['id', 'from', 'to'].map(name => escaped(request.getAttribute(name) ?? ''))
  socket?.send(
    `<iq xmlns="jabber:client" type="result" id="${id}" from="${to}" to="${from}"><ping xmlns="urn:xmpp:ping"/></iq>`
  )
}

function receiveMessage(message: Element, type: string | null): void {
  const body = [...message.children].find(({ localName }) => localName === 'body')?.textContent
  let record: ChatMessage | null = null
  try {
    record = withoutBlanks(readNumbers(JSON.parse(body || 'null')))
  } catch {
    // Other programs may write plain text into a room.
  }
  if (!record || !state.MemberID) return
  // After the login, the server repeats old messages. Ignore them, because `catchUp` loads them from the service. Only the
  // notice that the shop has read a message is not stored there.
  if (message.querySelector('delay') && record.actionType !== 'read') return
  receiveRecord(type, record, message.getAttribute('from')?.split('@')[0] ?? '').catch(error =>
    console.error('message', error)
  )
}
