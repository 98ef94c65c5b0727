import { people, type Person } from '../content/members'
import { clearDesk } from '../money/invoice-desk'
import { accountOf, cutAll, pingAll, sendMessage, silenceAll, type SentMessage } from '../chat/messaging'
import { notices } from '../chat/notice'
import { findOrder } from '../orders/order-book'
import { sentCodes } from '../member/sms'
import { takeNextStep } from '../orders/work-orders'
import type { Override, Received, World } from './world'

/** The commands with which tests control a world. */
export type Command =
  | { start: Person | null }
  | { answer: string; with: Override }
  /** sends the held answer of this action; returns false if none is being held */
  | { release: string }
  | { received: string | null }
  | { message: SentMessage }
  | { messaging: 'cut' | 'ping' | 'silence' }
  /** sends the parcel of this order at once */
  | { send: number }
  /** processes the next step of this after-sales application at once */
  | { serve: number }
  /** completes all pending invoices and reviews at once */
  | { desk: 'clear' }
  /** returns the newest SMS code for this number, or the newest captcha's text for "captcha"; only once */
  | { sentCode: string }

/** The storage entries with which the app starts as a member. */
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
    takeNextStep(world, command.serve)
    return null
  }
  if ('desk' in command) {
    clearDesk(world)
    return null
  }
  if ('sentCode' in command) {
    const code = sentCodes(world).get(command.sentCode) ?? null
    sentCodes(world).delete(command.sentCode)
    return code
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
          // Otherwise the app would open with a popup about the newest notice.
          globalNoticeID: notices(world)[0]!.NoticeID,
          ...accountOf(member)
        }
      : {}
  }
}
