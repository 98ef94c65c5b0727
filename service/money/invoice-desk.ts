import { perWorld, type World } from '../host/world'

/** Who makes out invoices and reviews companies takes half a minute for each. */
const desk = perWorld(() => ({ clearedAt: 0 }))
export const takes = 30000
export const isDone = (world: World, since: number) => since <= Math.max(desk(world).clearedAt, Date.now() - takes)
/** All that lies there is done now. */
export const clearDesk = (world: World) => {
  desk(world).clearedAt = Date.now()
}
