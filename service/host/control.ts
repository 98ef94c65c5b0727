import { people, type Person } from '../content/members'
import { clearDesk } from '../money/invoice-desk'
import { accountOf, cutAll, pingAll, sendMessage, silenceAll, type SentMessage } from '../talk/messaging'
import { notices } from '../talk/notice'
import { findOrder } from '../orders/order-book'
import { told } from '../member/sms'
import { hurry } from '../orders/work-orders'
import type { Override, Received, World } from './world'

/** What tests may ask of a world. */
export type Command =
  | { start: Person | null }
  | { answer: string; with: Override }
  /** lets the held answer of this action go; false when none is held (yet) */
  | { release: string }
  | { received: string | null }
  | { message: SentMessage }
  | { messaging: 'cut' | 'ping' | 'silence' }
  /** the parcel of this order leaves now */
  | { send: number }
  /** the after-sales service takes its next step with this application now */
  | { serve: number }
  /** all invoices and reviews that wait are done now */
  | { desk: 'clear' }
  /** what a phone number, or the reader of the newest `captcha`, was told; each text is there once */
  | { told: string }

/** The storage entries with which the app starts as this member. */
export interface Started {
  ClientID: number
  deviceId: string
  state: Record<string, unknown>
  ImPass: string | null
}

export function control(world: World, command: Command): Started | Received[] | string | boolean | null {
  if ('answer' in command) {
    const waiting = world.overrides.get(command.answer) ?? []
    world.overrides.set(command.answer, [...waiting.filter(({ times }) => times), command.with])
    return null
  }
  if ('release' in command) {
    world.held.get(command.release)?.()
    return world.held.delete(command.release)
  }
  if ('message' in command) {
    sendMessage(world, command.message)
    return null
  }
  if ('messaging' in command) {
    ;({ cut: cutAll, ping: pingAll, silence: silenceAll })[command.messaging](world)
    return null
  }
  if ('send' in command) {
    findOrder(world, command.send)!.sentAt = Date.now()
    return null
  }
  if ('serve' in command) {
    hurry(world, command.serve)
    return null
  }
  if ('desk' in command) {
    clearDesk(world)
    return null
  }
  if ('told' in command) {
    const text = told(world).get(command.told) ?? null
    told(world).delete(command.told)
    return text
  }
  if ('received' in command)
    return world.received.filter(({ action }) => !command.received || action === command.received)

  const member = command.start && people[command.start]
  const client = world.addClient(crypto.randomUUID(), member?.MemberID)
  return {
    ClientID: client.ClientID,
    deviceId: client.sign,
    ImPass: member?.ImPass ?? null,
    state: member
      ? {
          MemberID: member.MemberID,
          MobileNumber: member.MobileNumber,
          Membership: member.TeacherInfo ? 1 : 0,
          TeacherInfo: member.TeacherInfo ?? {},
          curNickName: member.Nickname,
          curImagePath: member.ImagePath,
          // his phone has shown him the newest notice
          globalNoticeID: notices(world)[0]!.NoticeID,
          ...accountOf(member)
        }
      : {}
  }
}
