import type { IncomingMessage, ServerResponse } from 'node:http'
import { Readable, type Duplex } from 'node:stream'
import { signFields } from '../../src/api/sign'
import { uploadShortVideo } from '../../src/api/member/upload'
import { acceptConnection } from '../chat/messaging'
import { answerPhone, type PhoneCall } from '../member/phone'
import { answerKey, answers, dueTasks, Refusal, refuse, type Visit } from './answer'
import { control, type Command } from './control'
import { file, type ServedFile } from './files'
import { World } from './world'

// A small stand-in for the remote service. Its address is /service/{world}/…. A world is created by its first request. It
// keeps its state until the process ends or a file of the service is edited.

export interface ServiceSettings {
  secretKey: string
  businessId: number
  systemId: number
}

// Load the files that answer the actions. Each file registers its own answers.
await Promise.all(
  Object.entries(import.meta.glob(['../*/*.ts', '!../{content,host,pictures}/**', '!../**/*.test.ts'])).map(
    async ([path, load]) => {
      await load().catch(error => console.error(path, error))
    }
  )
)

/**
 * When a file of the service is edited, this module runs again. All worlds lose their data, but the members stay signed
 * in.
 */
const shared = globalThis as { standInWorlds?: Map<string, World> }
const worlds = new Map([...(shared.standInWorlds ?? [])].map(([name, old]) => [name, new World(name, old.base, old)]))
shared.standInWorlds = worlds

/** Returns the world with this name. The links in its replies use the host that the request was sent to. */
function worldOf(name: string, { headers, socket }: IncomingMessage): World {
  const base = `${'encrypted' in socket ? 'https' : 'http'}://${headers[':authority'] ?? headers.host}/service/${name}`
  const world = worlds.get(name) ?? new World(name, base)
  worlds.set(name, world)
  world.base = base
  return world
}

export async function serve(
  incoming: IncomingMessage,
  outgoing: ServerResponse,
  settings: ServiceSettings
): Promise<unknown> {
  const url = new URL(incoming.url ?? '/', 'http://localhost')
  const [, , name = '', ...rest] = url.pathname.split('/')
  const world = worldOf(name, incoming)
  const path = decodeURIComponent(rest.join('/'))

  if (incoming.method !== 'POST') {
    // Uploads are not cached: after a restart of the world, new ones get the same names.
    const cacheControl = world.files.has(path) ? 'no-store' : 'max-age=3600'
    return sendFile(file(world, path), cacheControl, incoming, outgoing)
  }
  // The page that sent the request has been closed.
  if (incoming.destroyed) return
  const request = new Request(url, {
    method: 'POST',
    headers: { 'content-type': incoming.headers['content-type'] ?? '' },
    body: Readable.toWeb(incoming),
    duplex: 'half'
  } as RequestInit)
  if (path === '~control') return outgoing.end(JSON.stringify(control(world, (await request.json()) as Command)))
  if (path === '~phone') return outgoing.end(JSON.stringify(answerPhone(world, (await request.json()) as PhoneCall)))

  const params = await readParams(request)
  const override = takeOverride(world, String(params.Action))
  world.received.push({ action: String(params.Action), endpoint: path, params })
  const delay = override?.delay
  if (delay === 'held') await new Promise<void>(resolve => world.held.set(String(params.Action), resolve))
  else if (delay) await new Promise(resolve => setTimeout(resolve, delay))
  if (override?.fault === 'lost') await replyTo(world, path, params, settings)
  if (override?.fault === 'broken' || override?.fault === 'lost') {
    // Close the connection in the middle of the reply. Without any reply, the browser would repeat the request itself.
    outgoing.writeHead(200, { 'content-length': 99 })
    return outgoing.write('{', () => incoming.socket.destroy())
  }
  if (override?.fault === 'empty') return outgoing.end()
  if (typeof override?.fault === 'number') return outgoing.writeHead(override.fault).end()
  const reply = override?.reply
    ? { ...emptyReply(override.reply.ErrMsg || override.reply.Reason ? 'Failed' : 'Success'), ...override.reply }
    : await replyTo(world, path, params, settings)
  return outgoing.writeHead(200, { 'content-type': 'application/json' }).end(JSON.stringify(reply))
}

/** Sends a file, or the range that a video or audio player has asked for. */
function sendFile(
  found: ServedFile | undefined,
  cacheControl: string,
  { headers }: IncomingMessage,
  outgoing: ServerResponse
): unknown {
  if (!found) return outgoing.writeHead(404).end()
  const body = Buffer.from(found.body)
  const common = { 'content-type': found.type, 'cache-control': cacheControl, 'accept-ranges': 'bytes' }
  const range = /^bytes=(\d+)-(\d*)$/.exec(headers.range ?? '')
  if (!range) return outgoing.writeHead(200, common).end(body)
  const from = Number(range[1])
  const to = Math.min(range[2] ? Number(range[2]) : Infinity, body.length - 1)
  return outgoing
    .writeHead(206, { ...common, 'content-range': `bytes ${from}-${to}/${body.length}` })
    .end(body.subarray(from, to + 1))
}

/** Accepts the messaging connection of a phone. */
export function connect(request: IncomingMessage, socket: Duplex, head: Buffer): void {
  const [, , name = ''] = request.url!.split('/')
  const world = worldOf(name, request)
  world.connections.add(socket)
  socket.on('close', () => world.connections.delete(socket))
  acceptConnection(world, request, socket, head)
}

const emptyReply = (Status: 'Success' | 'Failed') => ({
  Status,
  ErrCode: Status === 'Failed' ? 10001 : 0,
  ErrMsg: '',
  Reason: '',
  Data: null as unknown
})

/** Reads the fields of a request: JSON, or a form if it contains a file. */
async function readParams(request: Request): Promise<Record<string, unknown>> {
  if (!request.headers.get('content-type')?.startsWith('multipart/'))
    return (await request.json()) as Record<string, unknown>
  return Object.fromEntries(await request.formData())
}

function takeOverride(world: World, action: string) {
  const waiting = world.overrides.get(action)
  const override = waiting?.[0]
  if (override?.times !== undefined && --override.times <= 0) waiting!.shift()
  return override
}

async function replyTo(
  world: World,
  path: string,
  params: Record<string, unknown>,
  settings: ServiceSettings
): Promise<unknown> {
  try {
    const { Sign, ...signed } = params
    const fields = Object.fromEntries(Object.entries(signed).filter(([, value]) => !(value instanceof File)))
    if (Sign !== signFields(fields, settings.secretKey)) throw refuse('签名错误', 'Sign_Is_Error')
    const namesNoShop = params.Action === uploadShortVideo.action
    if (
      !namesNoShop &&
      (Number(params.BusinessID) !== settings.businessId || Number(params.SystemID) !== settings.systemId)
    )
      throw refuse('商户不存在', 'BusinessID_Is_Error')
    const reply = answers.get(answerKey(path, String(params.Action)))
    if (!reply) throw refuse(`没有这个接口：${path} ${String(params.Action)}`, 'Action_Is_Unknown')
    for (const settle of dueTasks.values()) settle(world)
    return { ...emptyReply('Success'), Data: (await reply(params, visitOf(world, params))) ?? null }
  } catch (error) {
    if (error instanceof Refusal) return { ...emptyReply('Failed'), ...error.reply }
    console.error(path, params.Action, error)
    return { ...emptyReply('Failed'), ErrMsg: '服务异常', Reason: String(error) }
  }
}

/** Finds the sender of a request. It only counts as sent by a member if that member has signed in on its client. */
function visitOf(world: World, params: Record<string, unknown>): Visit {
  const client = world.clients.find(({ ClientID }) => ClientID === Number(params.ClientID))
  const visitor =
    client?.MemberID && client.MemberID === Number(params.MemberID)
      ? world.members.find(({ MemberID }) => MemberID === client.MemberID)
      : undefined
  return {
    world,
    client,
    visitor,
    get member() {
      if (!visitor) throw refuse('请先登录', 'MemberID_Is_Null')
      return visitor
    }
  }
}
