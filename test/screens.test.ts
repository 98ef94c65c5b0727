import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { routeText, type QueryInput } from '../src/platform/route-text'
import { addresses } from './addresses'
import { openApp } from './app'

/** Returns visible faults of the screen on top. Runs in the browser. */
function look(route: string): string[] {
  const screen = document.querySelector<HTMLElement>('.page.top')
  if (screen?.dataset.route !== route) return [`leads to ${screen?.dataset.route}`]
  if (screen.querySelector('.page-failed, .page-incomplete')) return ['offers to load again']
  const isClear = (element: Element): boolean =>
    getComputedStyle(element).opacity === '0' || Boolean(element.parentElement && isClear(element.parentElement))
  const shown = [...screen.querySelectorAll('*')].filter(element => {
    const { width, height, left } = element.getBoundingClientRect()
    const isThere = width > 0 && height > 0 && left < innerWidth
    return isThere && getComputedStyle(element).visibility === 'visible' && !isClear(element)
  })
  const hasText = ({ childNodes }: Element) => [...childNodes].some(node => node instanceof Text && node.data.trim())
  const isContent = (element: Element) => element.matches('img, canvas, svg, video, iframe, input') || hasText(element)
  if (!shown.some(element => isContent(element) && !element.closest('.navbar, .tabbar'))) return ['is empty']
  /** Elements that scroll sideways or crop their content may contain wider ones. */
  const isHeld = ({ parentElement: parent }: Element): boolean =>
    parent !== null && parent !== screen && (getComputedStyle(parent).overflowX !== 'visible' || isHeld(parent))
  return shown
    .filter(element => element.getBoundingClientRect().right > innerWidth + 1 && !isHeld(element))
    .slice(0, 3)
    .map(element => `runs out of the screen: ${element.className} ${element.textContent.trim().slice(0, 30)}`)
}

/** Returns a function that is true while the app is loading something. */
function watchRequests(page: Page): () => boolean {
  const open = new Set<object>()
  page.on('request', request => {
    if (/fetch|script/.test(request.resourceType())) open.add(request)
  })
  page.on('requestfinished', request => open.delete(request))
  page.on('requestfailed', request => open.delete(request))
  return () => open.size > 0
}

/** Opens the screens one after the other on a narrow phone, and returns their faults. */
async function visit(as: keyof typeof addresses, screens: [route: string, query: QueryInput][]): Promise<string[]> {
  if (!screens.length) return []
  const person = as === 'guest' ? undefined : as
  const app = await openApp('/page-person/plan/plan', { as: person, size: { width: 360, height: 640 }, isOldest: true })
  const isWaiting = watchRequests(app.page)
  const found: string[] = []
  await app.at('page-person/plan/plan')
  for (const [route, query] of screens) {
    await app.call('/src/platform/pages.ts', 'relaunch', routeText(route, query))
    let faults = ['']
    // Only report faults that remain when everything has been loaded.
    const end = Date.now() + 30000
    for (let calmRounds = 0; calmRounds < (faults.length ? 40 : 3) && Date.now() < end; calmRounds++) {
      await app.page.waitForTimeout(40)
      if (isWaiting()) [calmRounds, faults] = [0, ['waits']]
      else faults = await app.page.evaluate(look, route)
    }
    found.push(...faults.map(fault => `${route}: ${fault}`))
  }
  return found
}

test('test/addresses.ts has a query for every screen', async () => {
  const app = await openApp('/page-person/plan/plan')
  const routes = (await app.page.evaluate("import('/src/routes.ts').then(({ routes }) => routes)")) as string[]
  expect(Object.values(addresses).flatMap(Object.keys).sort()).toEqual(routes.sort())
})

test.each([
  'pages',
  'page-module',
  'page-share',
  'page-exchange',
  'page-person',
  'page-mall',
  'page-sales',
  'page-invoice',
  'page-gather'
])('screens of %s: each shows some content and fits a narrow phone', async root => {
  const visits = Object.entries(addresses).flatMap(([as, screens]) => {
    const all = Object.entries(screens).filter(([route]) => route.startsWith(`${root}/`))
    // Two phones in parallel, to save time.
    return [0, 1].map(half =>
      visit(
        as as keyof typeof addresses,
        all.filter((_, place) => place % 2 === half)
      )
    )
  })
  expect((await Promise.all(visits)).flat()).toEqual([])
})
