import type { Action, Reply } from '../../src/api/action'
import type { Member } from '../content/members'
import type { Client, World } from './world'

/** The sender of a request, and the world that it was sent to. */
export interface Visit {
  world: World
  client?: Client
  /** The signed-in member. If a guest has sent the request, reading this property refuses it. */
  readonly member: Member
  /** The signed-in member, or undefined for a guest. */
  readonly visitor?: Member
}

/** Fields that every request carries. */
interface Envelope {
  DeviceType: string
  ClientID: number | string
  MemberID: number | string
}

/** The fields of an action as they arrive: files have become data URLs. */
type Arrived<Params> = {
  [Name in keyof Params]: Params[Name] extends Blob ? string : Params[Name] extends Blob[] ? string[] : Params[Name]
}

type Answer = (params: Record<string, unknown>, visit: Visit) => unknown
export const answers = new Map<string, Answer>()
export const answerKey = (endpoint: string, action: string) => `${endpoint.replace(/^\//, '')} ${action}`

/** Registers the answer to an action. `reply` returns its `Data`, or throws `refuse(…)` for a "Failed". */
export function answer<Params extends object, Data>(
  action: Action<Params, Data>,
  reply: (params: Arrived<Params> & Envelope, visit: Visit) => Data | Promise<Data>
): void {
  answers.set(answerKey(action.endpoint, action.action), reply as unknown as Answer)
}

export const dueTasks = new Map<string, (world: World) => void>()
/**
 * Registers work that becomes due with time, such as refunds. `settle` runs before each answer. `what` is its name: when
 * a file is edited and runs again, its new function replaces the old one.
 */
export const whenDue = (what: string, settle: (world: World) => void) => {
  dueTasks.set(what, settle)
}

export class Refusal extends Error {
  constructor(readonly reply: Partial<Reply>) {
    super(reply.ErrMsg)
  }
}

export const refuse = (ErrMsg: string, Reason = '', ErrCode = 10001) => new Refusal({ ErrMsg, Reason, ErrCode })

/** Returns one page of a list. The first page is 1. */
export function page<T>(list: T[], PageID: number | string = 1, PageSize: number | string = 10): T[] {
  const size = Number(PageSize) || 10
  const start = (Math.max(1, Number(PageID) || 1) - 1) * size
  return list.slice(start, start + size)
}
