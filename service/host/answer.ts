import type { Action, Reply } from '../../src/api/action'
import type { Member } from '../content/members'
import type { Client, World } from './world'

/** Who asks, and in which world. */
export interface Visit {
  world: World
  client?: Client
  /** The signed-in member; a guest's request is refused when this is read. */
  readonly member: Member
  /** The signed-in member, if any. */
  readonly visitor?: Member
}

/** Fields that every request carries. */
interface Envelope {
  DeviceType: string
  ClientID: number | string
  MemberID: number | string
}

/** What the app hands over as a file arrives as a data URL. */
type Arrived<Params> = {
  [Name in keyof Params]: Params[Name] extends Blob ? string : Params[Name] extends Blob[] ? string[] : Params[Name]
}

type Answer = (params: Record<string, unknown>, visit: Visit) => unknown
export const answers = new Map<string, Answer>()
export const answerKey = (endpoint: string, action: string) => `${endpoint.replace(/^\//, '')} ${action}`

/** Says what an action replies as its `Data`. Throw `refuse(…)` for a "Failed". */
export function answer<Params extends object, Data>(
  action: Action<Params, Data>,
  reply: (params: Arrived<Params> & Envelope, visit: Visit) => Data | Promise<Data>
): void {
  answers.set(answerKey(action.endpoint, action.action), reply as unknown as Answer)
}

export const dues = new Map<string, (world: World) => void>()
/**
 * Before each answer in a world, this does what has fallen due there, such as a refund. Under its name, an edited one
 * takes the place of the old.
 */
export const whenDue = (what: string, settle: (world: World) => void) => {
  dues.set(what, settle)
}

export class Refusal extends Error {
  constructor(readonly reply: Partial<Reply>) {
    super(reply.ErrMsg)
  }
}

export const refuse = (ErrMsg: string, Reason = '', ErrCode = 10001) => new Refusal({ ErrMsg, Reason, ErrCode })

/** One page of a list. Pages count from 1. */
export function page<T>(list: T[], PageID: number | string = 1, PageSize: number | string = 10): T[] {
  const size = Number(PageSize) || 10
  const start = (Math.max(1, Number(PageID) || 1) - 1) * size
  return list.slice(start, start + size)
}
