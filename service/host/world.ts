import { randomInt } from 'node:crypto'
import type { Duplex } from 'node:stream'
import { members, type Member } from '../content/members'

/** A request that the service has received, for tests. */
export interface Received {
  action: string
  endpoint: string
  params: Record<string, unknown>
}

/** An answer that a test has prepared for an action. */
export interface Override {
  /** fields that replace those of an empty "Success", or of a "Failed" if there is an ErrMsg or Reason */
  reply?: Record<string, unknown>
  /** milliseconds to wait before the answer; "held": until the test sends `release` */
  delay?: number | 'held'
  /**
   * "empty": no body; "broken": the connection is closed and the action not carried out; "lost": the action is carried
   * out, but the connection closed before the reply; a number: this HTTP status
   */
  fault?: 'empty' | 'broken' | 'lost' | number
  /** for how many requests the answer is used; if missing, until the test prepares another one */
  times?: number
}

export interface Client {
  ClientID: number
  sign: string
  PushClientID: string
  MemberID: number
}

/** A separate instance of the service, with its own state. */
export class World {
  readonly members: Member[] = structuredClone(members)
  readonly clients: Client[] = []
  /** Messaging connections of the phones. */
  readonly connections = new Set<Duplex>()
  readonly received: Received[] = []
  readonly overrides = new Map<string, Override[]>()
  /** Functions that send the held answers, by action. */
  readonly held = new Map<string, () => void>()
  /** Uploads and generated pictures, by path. */
  readonly files = new Map<string, { type: string; bytes: Uint8Array }>()
  private readonly parts = new Map<object, unknown>()

  /**
   * `base` is the world's full address, without a slash at its end. `before` is the same world before a file was edited:
   * its members stay signed in.
   */
  constructor(
    readonly name: string,
    public base: string,
    before?: World
  ) {
    if (!before) return
    this.clients.push(...before.clients)
    this.members.push(...before.members.filter(({ MemberID }) => !members.some(each => each.MemberID === MemberID)))
    // The phones connect again and reach the new world.
    for (const line of before.connections) line.destroy()
  }

  /** Registers a client. Its ClientID is random, because anybody who knows it can send requests as its member. */
  addClient(sign: string, MemberID = 0): Client {
    const client: Client = { ClientID: randomInt(1e14, 2 ** 48 - 1), sign, PushClientID: '', MemberID }
    this.clients.push(client)
    return client
  }

  stateOf<T>(make: (world: World) => T): T {
    if (!this.parts.has(make)) this.parts.set(make, make(this))
    return this.parts.get(make) as T
  }
}

/** Declares state of which each world has its own copy. `make` creates it when a world first uses it. */
export function perWorld<T>(make: (world: World) => T): (world: World) => T {
  return world => world.stateOf(make)
}
