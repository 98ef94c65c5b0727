import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import type { ChatMessage } from '../../src/api/chat/message'
import { people, type Member, type Person } from '../content/members'
import { perWorld, type World } from '../host/world'

/** The messaging server: the part of XMPP over WebSocket that the app uses. */

const messagingDomain = 'im.local'
const roomService = 'conference'

/** The account and the addresses with which a member connects. */
export const accountOf = ({ ImUser }: Member) => ({ ImUser, ImDomain: messagingDomain, ImService: roomService })

/** The server writes account names in lower case, as real ones do. */
export const addressOf = ({ ImUser }: Pick<Member, 'ImUser'>) => `${ImUser}@${messagingDomain}`.toLowerCase()

interface Session {
  socket: WebSocket
  member?: Member
  /** address of this connection; empty until the client has bound one */
  jid: string
  isPresent: boolean
  /** the connection has failed without being closed */
  isDead: boolean
  /** the rooms that the phone has joined, with its nickname in each */
  rooms: Map<string, string>
}

const sessions = perWorld(() => new Set<Session>())

/**
 * The last messages of each room, and messages to members who were offline, by address. A phone gets them when it joins
 * the room or connects.
 */
const recentMessages = perWorld(() => new Map<string, { from: string; content: string; stamp: string }[]>())
const upgrader = new WebSocketServer({ noServer: true, handleProtocols: offered => offered.has('xmpp') && 'xmpp' })

export function acceptConnection(world: World, request: IncomingMessage, stream: Duplex, head: Buffer): void {
  upgrader.handleUpgrade(request, stream, head, socket => {
    const session: Session = { socket, jid: '', isPresent: false, isDead: false, rooms: new Map() }
    sessions(world).add(session)
    socket.on('close', () => sessions(world).delete(session))
    socket.on('error', () => socket.terminate())
    socket.on('message', frame => {
      if (session.isDead) return
      try {
        answerStanza(world, session, String(frame))
      } catch (error) {
        console.error('messaging', String(frame), error)
        socket.close()
      }
    })
  })
}

const entities: Record<string, string> = { '&amp;': '&', '&lt;': '<', '&gt;': '>' }
const unescaped = (text: string) => text.replace(/&\w+;/g, entity => entities[entity] ?? entity)

function answerStanza(world: World, session: Session, frame: string): void {
  const [start = '', name = ''] = /^<([\w:]+)[^>]*>/.exec(frame) ?? []
  const attributes = Object.fromEntries(
    [...start.matchAll(/ (\w+)=(['"])(.*?)\2/g)].map(([, key, , value]) => [key!, value!])
  )
  const content = /^<body>(.*)<\/body>/s.exec(frame.slice(start.length))?.[1]
  // Tests read from here what the app has sent.
  world.received.push({
    action: `messaging.${name}`,
    endpoint: 'messaging',
    params: { ...attributes, ...(content && { record: JSON.parse(unescaped(content)) }) }
  })

  const send = (stanza: string) => session.socket.send(stanza)
  if (name === 'open') {
    send(
      `<open xmlns='urn:ietf:params:xml:ns:xmpp-framing' from='${messagingDomain}' id='${crypto.randomUUID()}' version='1.0'/>`
    )
    const features = session.member
      ? "<bind xmlns='urn:ietf:params:xml:ns:xmpp-bind'/><ver xmlns='urn:xmpp:features:rosterver'/>"
      : "<mechanisms xmlns='urn:ietf:params:xml:ns:xmpp-sasl'><mechanism>PLAIN</mechanism><mechanism>SCRAM-SHA-1</mechanism></mechanisms>"
    send(`<stream:features xmlns:stream='http://etherx.jabber.org/streams'>${features}</stream:features>`)
  } else if (name === 'auth') {
    const [user, password] = Buffer.from(frame.slice(start.length).replace('</auth>', ''), 'base64')
      .toString()
      .split('\0')
    session.member = world.members.find(member => member.ImUser === user && member.ImPass === password)
    send(
      session.member
        ? "<success xmlns='urn:ietf:params:xml:ns:xmpp-sasl'/>"
        : "<failure xmlns='urn:ietf:params:xml:ns:xmpp-sasl'><not-authorized/></failure>"
    )
  } else if (!session.member) {
    session.socket.close()
  } else if (name === 'iq' && attributes.type === 'set') {
    session.jid = `${addressOf(session.member)}/${crypto.randomUUID().slice(0, 8)}`
    send(
      `<iq type='result' id='${attributes.id}'><bind xmlns='urn:ietf:params:xml:ns:xmpp-bind'><jid>${session.jid}</jid></bind></iq>`
    )
  } else if (name === 'iq' && attributes.type === 'get') {
    send(`<iq type='result' id='${attributes.id}' from='${attributes.to}' to='${session.jid}'/>`)
  } else if (name === 'presence') {
    const [room = '', ...nickname] = (attributes.to ?? '').split('/')
    const isNew = room ? !session.rooms.has(room) : !session.isPresent
    const place = room || addressOf(session.member)
    if (room) session.rooms.set(room, nickname.join('/'))
    session.isPresent = true
    send(`<presence from='${attributes.to ?? session.jid}' to='${session.jid}' xmlns='jabber:client'/>`)
    for (const { from, content, stamp } of (isNew && recentMessages(world).get(place)) || []) {
      send(
        `<message from='${from}' to='${session.jid}' type='${room ? 'groupchat' : 'chat'}' xmlns='jabber:client'><body>${content}</body><delay xmlns='urn:xmpp:delay' from='${place}' stamp='${stamp}'/></message>`
      )
    }
    if (!room) recentMessages(world).delete(place)
  } else if (name === 'message' && content) {
    // Use the address of the signed-in member as the sender, not the one in the message.
    if (attributes.type !== 'groupchat') {
      deliver(world, 'chat', session.jid, attributes.to!, content)
      listeners.get(attributes.to!.toLowerCase())?.(
        world,
        session.member,
        JSON.parse(unescaped(content)) as ChatMessage
      )
    } else if (session.rooms.has(attributes.to!))
      deliver(world, 'groupchat', `${attributes.to}/${session.rooms.get(attributes.to!)}`, attributes.to!, content)
  }
}

/** Functions that receive the messages to the service's own accounts, by address. */
export const listeners = new Map<string, (world: World, from: Member, record: ChatMessage) => void>()

/** Sends a message to everybody in a room, including the sender, or to all phones of a member. */
function deliver(world: World, kind: 'chat' | 'groupchat', from: string, to: string, content: string): void {
  const address = kind === 'chat' ? to.toLowerCase() : to
  const receivers = [...sessions(world)].filter(({ member, rooms, isPresent }) =>
    kind === 'groupchat' ? rooms.has(to) : isPresent && member && address === addressOf(member)
  )
  if (kind === 'groupchat' || !receivers.length) {
    const messages = [...(recentMessages(world).get(address) ?? []), { from, content, stamp: new Date().toISOString() }]
    recentMessages(world).set(address, messages.slice(-25))
  }
  for (const { socket, jid, isDead } of receivers) {
    if (isDead) continue
    socket.send(
      `<message from='${from}' to='${jid}' type='${kind}' xmlns='jabber:client'><body>${content}</body></message>`
    )
  }
}

/** A message that a test sends in the name of a member: to a group (`room` is its GroupTag) or to another member. */
export interface SentMessage {
  from: Person
  record: object
  room?: string
  to?: Person
}

const escaped = (record: object) =>
  JSON.stringify(record).replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;')

export function sendMessage(world: World, { from, record, room, to }: SentMessage): void {
  if (to) tellMember(world, people[from], people[to], record)
  else tellRoom(world, people[from], room!, record)
}

/** Sends a record to everybody in the room of a group. */
export function tellRoom(world: World, from: Member, GroupTag: string, record: object): void {
  const room = `${GroupTag}@${roomService}.${messagingDomain}`
  deliver(world, 'groupchat', `${room}/${from.ImUser}@${messagingDomain}`, room, escaped(record))
}

/** Removes a member who has left a group from its room. */
export function removeFromRoom(world: World, member: Member, GroupTag: string): void {
  for (const { rooms } of [...sessions(world)].filter(session => session.member === member))
    rooms.delete(`${GroupTag}@${roomService}.${messagingDomain}`)
}

export function pingAll(world: World): void {
  for (const { socket, jid } of sessions(world)) {
    socket.send(`<iq type="get" id="ping-1" from="${messagingDomain}" to="${jid}"><ping xmlns="urn:xmpp:ping"/></iq>`)
  }
}

/** Stops answering on all connections without closing them. */
export function silenceAll(world: World): void {
  for (const session of sessions(world)) session.isDead = true
}

export function cutAll(world: World): void {
  for (const { socket } of sessions(world)) socket.terminate()
}

/** Returns true if a phone of this member is connected. */
export const isPresent = (world: World, member: Member) =>
  [...sessions(world)].some(
    session => session.member?.MemberID === member.MemberID && session.isPresent && !session.isDead
  )

/** Sends a record to a member's phones in the name of another member. */
export function tellMember(world: World, from: Member, to: Member, record: object): void {
  deliver(world, 'chat', `${addressOf(from)}/elsewhere`, addressOf(to), escaped(record))
}
