import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import type { ChatMessage } from '../../src/api/talk/message'
import { people, type Member, type Person } from '../content/members'
import { perWorld, type World } from '../host/world'

/** The messaging server, as far as the app speaks with it: XMPP framed over WebSocket. */

const messagingDomain = 'im.local'
const roomService = 'conference'

/** Under which name and where a member finds it. */
export const accountOf = ({ ImUser }: Member) => ({ ImUser, ImDomain: messagingDomain, ImService: roomService })

/** This server writes every account in small letters. */
export const addressOf = ({ ImUser }: Pick<Member, 'ImUser'>) => `${ImUser}@${messagingDomain}`.toLowerCase()

interface Session {
  socket: WebSocket
  member?: Member
  /** address of this connection, once it is bound */
  jid: string
  isPresent: boolean
  /** the line has died without a word */
  isDead: boolean
  /** its names in the rooms it has joined, by room */
  rooms: Map<string, string>
}

const sessions = perWorld(() => new Set<Session>())

/** By address: what was last said in a room, and what was said to a member who was away. Whoever comes in hears it. */
const lately = perWorld(() => new Map<string, { from: string; content: string; stamp: string }[]>())
const upgrader = new WebSocketServer({ noServer: true, handleProtocols: offered => offered.has('xmpp') && 'xmpp' })

export function converse(world: World, request: IncomingMessage, stream: Duplex, head: Buffer): void {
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
  const given = Object.fromEntries(
    [...start.matchAll(/ (\w+)=(['"])(.*?)\2/g)].map(([, key, , value]) => [key!, value!])
  )
  const content = /^<body>(.*)<\/body>/s.exec(frame.slice(start.length))?.[1]
  // Tests read here what the app has sent.
  world.received.push({
    action: `messaging.${name}`,
    endpoint: 'messaging',
    params: { ...given, ...(content && { record: JSON.parse(unescaped(content)) }) }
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
  } else if (name === 'iq' && given.type === 'set') {
    session.jid = `${addressOf(session.member)}/${crypto.randomUUID().slice(0, 8)}`
    send(
      `<iq type='result' id='${given.id}'><bind xmlns='urn:ietf:params:xml:ns:xmpp-bind'><jid>${session.jid}</jid></bind></iq>`
    )
  } else if (name === 'iq' && given.type === 'get') {
    send(`<iq type='result' id='${given.id}' from='${given.to}' to='${session.jid}'/>`)
  } else if (name === 'presence') {
    const [room = '', ...nickname] = (given.to ?? '').split('/')
    const isNew = room ? !session.rooms.has(room) : !session.isPresent
    const place = room || addressOf(session.member)
    if (room) session.rooms.set(room, nickname.join('/'))
    session.isPresent = true
    send(`<presence from='${given.to ?? session.jid}' to='${session.jid}' xmlns='jabber:client'/>`)
    for (const { from, content, stamp } of (isNew && lately(world).get(place)) || []) {
      send(
        `<message from='${from}' to='${session.jid}' type='${room ? 'groupchat' : 'chat'}' xmlns='jabber:client'><body>${content}</body><delay xmlns='urn:xmpp:delay' from='${place}' stamp='${stamp}'/></message>`
      )
    }
    if (!room) lately(world).delete(place)
  } else if (name === 'message' && content) {
    // The sender is who has logged in, whatever he writes.
    if (given.type !== 'groupchat') {
      deliver(world, 'chat', session.jid, given.to!, content)
      listeners.get(given.to!.toLowerCase())?.(world, session.member, JSON.parse(unescaped(content)) as ChatMessage)
    } else if (session.rooms.has(given.to!))
      deliver(world, 'groupchat', `${given.to}/${session.rooms.get(given.to!)}`, given.to!, content)
  }
}

/** Accounts for which the service itself listens, by their addresses. */
export const listeners = new Map<string, (world: World, from: Member, record: ChatMessage) => void>()

/** To everybody in the room, the sender included, or to each phone of a member. */
function deliver(world: World, kind: 'chat' | 'groupchat', from: string, to: string, content: string): void {
  const address = kind === 'chat' ? to.toLowerCase() : to
  const hearers = [...sessions(world)].filter(({ member, rooms, isPresent }) =>
    kind === 'groupchat' ? rooms.has(to) : isPresent && member && address === addressOf(member)
  )
  if (kind === 'groupchat' || !hearers.length) {
    const said = [...(lately(world).get(address) ?? []), { from, content, stamp: new Date().toISOString() }]
    lately(world).set(address, said.slice(-25))
  }
  for (const { socket, jid, isDead } of hearers) {
    if (isDead) continue
    socket.send(
      `<message from='${from}' to='${jid}' type='${kind}' xmlns='jabber:client'><body>${content}</body></message>`
    )
  }
}

/** A message that a member sends from elsewhere: into the room of a group, named by its GroupTag, or to one person. */
export interface SentMessage {
  from: Person
  record: object
  room?: string
  to?: Person
}

const written = (record: object) =>
  JSON.stringify(record).replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;')

export function sendMessage(world: World, { from, record, room, to }: SentMessage): void {
  if (to) tellMember(world, people[from], people[to], record)
  else tellRoom(world, people[from], room!, record)
}

/** Hands a record to everybody in a group's room. */
export function tellRoom(world: World, from: Member, GroupTag: string, record: object): void {
  const room = `${GroupTag}@${roomService}.${messagingDomain}`
  deliver(world, 'groupchat', `${room}/${from.ImUser}@${messagingDomain}`, room, written(record))
}

/** Who has left a group is put out of its room. */
export function putOut(world: World, member: Member, GroupTag: string): void {
  for (const { rooms } of [...sessions(world)].filter(session => session.member === member))
    rooms.delete(`${GroupTag}@${roomService}.${messagingDomain}`)
}

/** Asks every phone whether it is still there. */
export function pingAll(world: World): void {
  for (const { socket, jid } of sessions(world)) {
    socket.send(`<iq type="get" id="ping-1" from="${messagingDomain}" to="${jid}"><ping xmlns="urn:xmpp:ping"/></iq>`)
  }
}

/** Every connection dies, and no phone is told. */
export function silenceAll(world: World): void {
  for (const session of sessions(world)) session.isDead = true
}

/** Every phone loses its connection. */
export function cutAll(world: World): void {
  for (const { socket } of sessions(world)) socket.terminate()
}

/** Whether a phone of this member is connected. */
export const isPresent = (world: World, member: Member) =>
  [...sessions(world)].some(
    session => session.member?.MemberID === member.MemberID && session.isPresent && !session.isDead
  )

/** Hands a record to a member's phones, as if the other one had sent it. */
export function tellMember(world: World, from: Member, to: Member, record: object): void {
  deliver(world, 'chat', `${addressOf(from)}/elsewhere`, addressOf(to), written(record))
}
