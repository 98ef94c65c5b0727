import { watch } from 'vue'
import { getJoinedChatGroups } from '../../api/talk/joined-groups'
import type { ChatMessage } from '../../api/talk/message'
import { withoutBlanks } from '../../api/blanks'
import { readNumbers } from '../../api/numbers'
import { TransportError } from '../../platform/network'
import { openSocket, type Socket } from '../../platform/socket'
import { quietly } from '../../request'
import { settings } from '../../settings'
import { state } from '../../store'
import { catchUp, receiveRecord } from './im-receiver'
import { retrying } from '../../platform/retry'

/**
 * The messaging connection: XMPP framed over one WebSocket. A screen stores a message with the service first and then
 * sends the stored record through here, so that the other side sees it at once.
 */

/** Between whom a one-to-one message goes, by their messaging names. */
interface ChatRoute {
  ConsultMemberImUser?: string
  TeacherImUser?: string
  /** the sender's `Membership` */
  isTeacher?: number
  /** A member and the shop, when he writes with the customer service. */
  CustomerImUser?: string
  AdminImUser?: string
  /** CustomerID 0: the shop writes */
  MessageSender?: { CustomerID?: number | string }
}

export let isConnected = false
let isAuthenticated = false
let socket: Socket | undefined
/** The address that the server has given to this connection; empty until the member is in. */
let jid = ''
/** The member is in his rooms too: only there he is heard. */
let isIn = false
const rooms = new Set<string>()
let enteredAt = 0
/** How many there have been: what came over an earlier one may have gaps behind it. */
export let connectionCount = 0
const reconnecting = retrying(initWs)

/** A line may die without a word. One that has been quiet for so long is asked, and has so long to answer. */
const quietTime = 60000
const answerTime = 10000
let patience: ReturnType<typeof setTimeout> | undefined

/** Connects as the member who is signed in, in place of any earlier connection. */
export function initWs(): void {
  closeWs()
  if (!state.ImUser || !state.ImPass) return
  socket = openSocket(settings.wsUrl, 'xmpp', {
    open: openStream,
    message: receiveMsg,
    close: lose
  })
}

/**
 * Connects a member where the service offers messaging. Call it whenever the line may have changed: a connection that
 * stands is asked whether it still does.
 */
export function keepWs(): void {
  if (jid) ping(makeId())
  else if (isOffered()) initWs()
}
const ping = (id: string) =>
  ask(
    `<iq type='get' id='${id}' to='${escaped(state.ImDomain ?? '')}' xmlns='jabber:client'><ping xmlns='urn:xmpp:ping'/></iq>`
  )

/** Connects him, unless he is connected or on his way. */
export function connectWs(): void {
  if (!socket && isOffered()) initWs()
}

const isOffered = () => state.ImUser && state.IsOpenfireCustomerService === 1

function lose(): void {
  // A server that lets everybody in and out again is not asked ever faster.
  if (jid && performance.now() - enteredAt > 30000) reconnecting.reset()
  closeWs()
  reconnecting.later()
}

/** Sends what the server has to answer. */
function ask(stanza: string): void {
  socket?.send(stanza)
  clearTimeout(patience)
  patience = setTimeout(lose, answerTime)
}

/** Ends the connection for good: what is still on its way does not arrive. */
function closeWs(): void {
  reconnecting.stop()
  clearTimeout(patience)
  socket?.close()
  socket = undefined
  jid = ''
  rooms.clear()
  isConnected = isAuthenticated = isIn = false
}

// It is one member's: it ends with his sign-in.
watch(() => state.MemberID, closeWs, { flush: 'sync' })

/**
 * What was said, until the server has answered the ping that went after it. A line may have died without a word: what it
 * has swallowed goes out with the next one, and who hears it twice knows it by its key.
 */
let said: { MemberID?: number; stanza: string; pingId: string }[] = []

function say(stanzas: typeof said): void {
  for (const { stanza } of stanzas) socket?.send(stanza)
  if (stanzas.length) ping(stanzas.at(-1)!.pingId)
}

/** Sends the JSON text of a record to a group's room, or to one person. */
export function sendMsg(text: string, kind: 'groupchat', GroupTag: string): void
export function sendMsg(text: string, kind: 'chat', route: ChatRoute): void
export function sendMsg(text: string, kind: 'groupchat' | 'chat', target: string | ChatRoute): void {
  const [from, to] =
    typeof target === 'string' ? [userAddress(state.ImUser), roomAddress(target)] : chatAddresses(target)
  const stanza = `<message from='${from}' to='${to}' type='${kind}' xmlns='jabber:client'><body>${escaped(text, /[&<>]/g)}</body></message>`
  said.push({ MemberID: state.MemberID, stanza, pingId: makeId() })
  if (isIn) say(said.slice(-1))
}

/** Joins the rooms of all groups that the member belongs to. Completes with whether he had not been in one of them. */
export async function initNoticeUser(): Promise<boolean> {
  if (!state.MemberID || !jid) return false
  const joining = socket
  const { Data } = await getJoinedChatGroups()
  const before = rooms.size
  for (const { GroupTag, GroupMemberTag, ChatGroupMemberStatusID = 2, VerifyTime = '' } of Data ?? []) {
    // Who has only applied does not listen in.
    if (Number(ChatGroupMemberStatusID) !== 2) continue
    const nickname = `${userAddress(GroupMemberTag)}/${escaped(jid)}`
    joining?.send(
      `<presence to='${roomAddress(GroupTag)}/${nickname}' xmlns='jabber:client'><x xmlns='http://jabber.org/protocol/muc'/></presence>`
    )
    // Who has left a group meanwhile and joined it again was put out of its room.
    rooms.add(`${GroupTag} ${VerifyTime}`)
  }
  return rooms.size > before
}

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', "'": '&apos;', '"': '&quot;' }
const makeId = () => Date.now().toString(36) + Math.random().toString(36).slice(2, 7)
const escaped = (text: string, signs = /[&<>'"]/g) => text.replace(signs, sign => entities[sign]!)
const userAddress = (user?: string | null) => escaped(`${user}@${state.ImDomain}`)
const roomAddress = (GroupTag: string) => escaped(`${GroupTag}@${state.ImService}.${state.ImDomain}`)

/** Sender and receiver. */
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
  ask("<open xmlns='urn:ietf:params:xml:ns:xmpp-framing' version='1.0'/>")
}

function receiveMsg(frame: string): void {
  clearTimeout(patience)
  patience = setTimeout(() => {
    if (jid) keepWs()
  }, quietTime)
  const stanza = new DOMParser().parseFromString(frame, 'text/xml').documentElement
  const type = stanza.getAttribute('type')
  if (stanza.localName === 'message') receiveMessage(stanza, type)
  else if (stanza.localName === 'iq' && (type === 'result' || type === 'error')) {
    said.splice(0, said.findIndex(({ pingId }) => pingId === stanza.getAttribute('id')) + 1)
    void enter(stanza.querySelector('bind > jid')?.textContent)
  } else if (stanza.localName === 'iq' && type === 'get') answerPing(stanza)
  else if (stanza.localName === 'open') isConnected = true
  else if (stanza.localName === 'features') logIn(frame)
  else if (stanza.localName === 'success') {
    isConnected = isAuthenticated = true
    openStream()
  }
}

/** The server says what it offers twice: first the ways to log in, and then, to a member, the rest. */
function logIn(features: string): void {
  if (isAuthenticated && features.includes('features:rosterver')) {
    ask(`<iq type='set' id='${makeId()}'><bind xmlns='urn:ietf:params:xml:ns:xmpp-bind'/></iq>`)
  } else if (features.includes('SCRAM-SHA-1')) {
    // This server takes the name and the password without the empty field that usually stands before them.
    const credentials = btoa(String.fromCharCode(...new TextEncoder().encode(`${state.ImUser}\0${state.ImPass}`)))
    ask(`<auth xmlns='urn:ietf:params:xml:ns:xmpp-sasl' mechanism='PLAIN'>${credentials}</auth>`)
  }
}

/** The connection has its address: from now on the member is there. What he has missed is fetched once he is in his rooms. */
async function enter(address: string | null | undefined): Promise<void> {
  if (!address) return
  const line = socket
  jid = address
  connectionCount++
  enteredAt = performance.now()
  line?.send("<presence xmlns='jabber:client'><priority>1</priority></presence>")
  try {
    await quietly(initNoticeUser)
  } catch (error) {
    // Without its rooms the connection would be silent about them.
    if (error instanceof TransportError && socket === line) return lose()
  }
  if (socket !== line) return
  isIn = true
  said = said.filter(({ MemberID }) => MemberID === state.MemberID)
  say(said)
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
  // Whoever comes in hears what was last said in a room, and to himself while he was away. What still stands of it the
  // service is asked; only that the shop has read something it does not know yet.
  if (message.querySelector('delay') && record.actionType !== 'read') return
  receiveRecord(type, record, message.getAttribute('from')?.split('@')[0] ?? '').catch(error =>
    console.error('message', error)
  )
}
