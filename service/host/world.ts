import { randomInt } from 'node:crypto'
import type { Duplex } from 'node:stream'
import { members, type Member } from '../content/members'

/** What a request brought, as tests read it. */
export interface Received {
  action: string
  endpoint: string
  params: Record<string, unknown>
}

/** How a test wants an action answered. */
export interface Override {
  /** merged over an empty "Success", or over a "Failed" when it has an ErrMsg or Reason */
  reply?: Record<string, unknown>
  /** milliseconds before the answer; "held": until the test lets it go */
  delay?: number | 'held'
  /**
   * "empty": no body; "broken": the connection is cut before anything is done; "lost": it is cut afterwards, so that
   * nobody hears of what was done; a number: this HTTP status
   */
  fault?: 'empty' | 'broken' | 'lost' | number
  /** how many requests it holds for; until the next one is prepared when absent */
  times?: number
}

export interface Client {
  ClientID: number
  sign: string
  PushClientID: string
  MemberID: number
}

/** One run of the remote service with a state of its own. */
export class World {
  readonly members: Member[] = structuredClone(members)
  readonly clients: Client[] = []
  /** the phones' messaging connections */
  readonly lines = new Set<Duplex>()
  readonly received: Received[] = []
  readonly overrides = new Map<string, Override[]>()
  /** Lets a held answer go, by action. */
  readonly held = new Map<string, () => void>()
  /** Uploaded files by their path. */
  readonly files = new Map<string, { type: string; bytes: Uint8Array }>()
  private readonly parts = new Map<object, unknown>()

  /**
   * `base` is the world's full address, without a slash at its end. It may follow on the same world `before` an edit:
   * whoever was signed in there stays so.
   */
  constructor(
    readonly name: string,
    public base: string,
    before?: World
  ) {
    if (!before) return
    this.clients.push(...before.clients)
    this.members.push(...before.members.filter(({ MemberID }) => !members.some(each => each.MemberID === MemberID)))
    // Phones connect again, to this one.
    for (const line of before.lines) line.destroy()
  }

  /** Who knows a client's number speaks for its member, so nobody can guess it. */
  addClient(sign: string, MemberID = 0): Client {
    const client: Client = { ClientID: randomInt(1e14, 2 ** 48 - 1), sign, PushClientID: '', MemberID }
    this.clients.push(client)
    return client
  }

  part<T>(make: (world: World) => T): T {
    if (!this.parts.has(make)) this.parts.set(make, make(this))
    return this.parts.get(make) as T
  }
}

/** State of one subject: made at its first use in a world, and remembered there. */
export function perWorld<T>(make: (world: World) => T): (world: World) => T {
  return world => world.part(make)
}
