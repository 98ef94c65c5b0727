import type { OpenPage } from '../../platform/page'

/** Finds the topmost screen with one of these routes in the page stack. "bock" returns the screen, "index" its position. */
export function findValueFun(pages: OpenPage[], routes: string[], mode: 'bock'): OpenPage | undefined
export function findValueFun(pages: OpenPage[], routes: string[], mode: 'index'): number | undefined
export function findValueFun(
  pages: OpenPage[],
  routes: string[],
  mode: 'bock' | 'index'
): OpenPage | number | undefined {
  const index = pages.findLastIndex(page => routes.includes(page.route))
  if (index < 0) return undefined
  return mode === 'bock' ? pages[index] : index
}
