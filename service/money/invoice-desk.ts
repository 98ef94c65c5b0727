import { perWorld, type World } from '../host/world'

const desk = perWorld(() => ({ clearedAt: 0 }))
/** How long it takes to issue an invoice or to review a company, in milliseconds. */
export const processingTime = 30000
export const isDone = (world: World, since: number) =>
  since <= Math.max(desk(world).clearedAt, Date.now() - processingTime)
/** Completes all pending invoices and reviews. */
export const clearDesk = (world: World) => {
  desk(world).clearedAt = Date.now()
}
