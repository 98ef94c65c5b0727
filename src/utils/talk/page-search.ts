import type { OpenPage } from '../../platform/page'

/** Looks in the page stack, from the top down, for a screen with one of these routes: "bock" gives it, "index" its place. */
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
