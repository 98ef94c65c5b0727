import { getJoinedChatGroups } from '../api/chatgroup'
import type { ChatMessage } from '../api/message'
import { openSocket, type Socket } from '../platform/socket'
import { settings } from '../settings'
import { state } from '../store'
import { receiveRecord } from './im-receiver'

/**
 * The messaging connection: XMPP framed over one WebSocket. A screen stores a message with the service first and then
 * sends the stored record through here, so that the other side sees it at once.
 */

/** Between whom a one-to-one message goes, by their messaging names. */
export interface ChatRoute {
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
let reconnecting: ReturnType<typeof setTimeout> | undefined
/** The address that the server has given to this connection. */
let jid = ''

/** Connects as the member who is signed in, in place of any earlier connection. */
export function initWs(): void {
  closeWs()
  if (!state.ImUser || !state.ImPass) return
  socket = openSocket(settings.wsUrl, 'xmpp', {
    open: openStream,
    message: receiveMsg,
    close() {
      closeWs()
      reconnecting = setTimeout(initWs, 500)
    }
  })
}

/** Ends the connection for good: what is still on its way does not arrive. */
export function closeWs(): void {
  clearTimeout(reconnecting)
  socket?.close()
  socket = undefined
  isConnected = isAuthenticated = false
}

/** Sends the JSON text of a record to a group's room, or to one person. */
export function sendMsg(text: string, kind: 'groupchat', GroupTag: string): void
export function sendMsg(text: string, kind: 'chat', route: ChatRoute): void
export function sendMsg(text: string, kind: 'groupchat' | 'chat', target: string | ChatRoute): void {
  const [from, to] = typeof target === 'string' ? [userAddress(state.ImUser), roomAddress(target)] : chatAddresses(target)
  socket?.send(`<message from='${from}' to='${to}' type='${kind}' xmlns='jabber:client'><body>${escaped(text, /[&<>]/g)}</body></message>`)
}

/** Joins the rooms of all groups that the member belongs to. */
export async function initNoticeUser(): Promise<void> {
  if (!state.MemberID) return
  const joining = socket
  const { Data } = await getJoinedChatGroups()
  for (const { GroupTag, GroupMemberTag } of Data ?? []) {
    const nickname = `${userAddress(GroupMemberTag)}/${escaped(jid)}`
    joining?.send(`<presence to='${roomAddress(GroupTag)}/${nickname}' xmlns='jabber:client'><x xmlns='http://jabber.org/protocol/muc'/></presence>`)
  }
}

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', "'": '&apos;', '"': '&quot;' }
const escaped = (text: string, signs = /[&<>'"]/g) => text.replace(signs, sign => entities[sign]!)
const userAddress = (user?: string | null) => escaped(`${user}@${state.ImDomain}`)
const roomAddress = (GroupTag: string) => escaped(`${GroupTag}@${state.ImService}.${state.ImDomain}`)

/** Sender and receiver. */
function chatAddresses({ CustomerImUser, AdminImUser, MessageSender, TeacherImUser, ConsultMemberImUser, isTeacher }: ChatRoute): string[] {
  const withShop = CustomerImUser && AdminImUser
  const [asker, adviser] = (withShop ? [CustomerImUser, AdminImUser] : [ConsultMemberImUser, TeacherImUser]).map(userAddress)
  const isAdviser = withShop ? Number(MessageSender?.CustomerID) === 0 : Number(isTeacher) === 1
  return isAdviser ? [adviser!, asker!] : [asker!, adviser!]
}

function openStream(): void {
  socket?.send("<open xmlns='urn:ietf:params:xml:ns:xmpp-framing' version='1.0'/>")
}

function receiveMsg(frame: string): void {
  const stanza = new DOMParser().parseFromString(frame, 'text/xml').documentElement
  const type = stanza.getAttribute('type')
  if (stanza.localName === 'message') receiveMessage(stanza, type)
  else if (stanza.localName === 'iq' && type === 'result') enter(stanza)
  else if (stanza.localName === 'iq' && type === 'get') answerPing(stanza)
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
    const id = Date.now().toString(36) + Math.random().toString(36).slice(2, 7)
    socket?.send(`<iq type='set' id='${id}'><bind xmlns='urn:ietf:params:xml:ns:xmpp-bind'/></iq>`)
  } else if (features.includes('SCRAM-SHA-1')) {
    // This server takes the name and the password without the empty field that usually stands before them.
    const credentials = btoa(String.fromCharCode(...new TextEncoder().encode(`${state.ImUser}\0${state.ImPass}`)))
    socket?.send(`<auth xmlns='urn:ietf:params:xml:ns:xmpp-sasl' mechanism='PLAIN'>${credentials}</auth>`)
  }
}

/** The connection has its address: from now on the member is there. */
function enter(result: Element): void {
  jid = result.querySelector('bind > jid')?.textContent ?? jid
  socket?.send("<presence xmlns='jabber:client'><priority>1</priority></presence>")
  void initNoticeUser()
}

function answerPing(request: Element): void {
  if (!request.querySelector('ping')) return
  const [id, from, to] = ['id', 'from', 'to'].map(name => escaped(request.getAttribute(name) ?? ''))
  socket?.send(`<iq xmlns="jabber:client" type="result" id="${id}" from="${to}" to="${from}"><ping xmlns="urn:xmpp:ping"/></iq>`)
}

function receiveMessage(message: Element, type: string | null): void {
  const body = [...message.children].find(({ localName }) => localName === 'body')?.textContent
  let record: ChatMessage | null = null
  try {
    record = JSON.parse(body || 'null')
  } catch {
    // Other programs may write plain text into a room.
  }
  if (record && state.MemberID) receiveRecord(type, record).catch(error => console.error('message', error))
}
