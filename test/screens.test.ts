import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { routeText, type QueryInput } from '../src/platform/route-text'
import { addresses } from './addresses'
import { openApp } from './app'

/** What is wrong with the screen on top, at a glance. Runs in the browser. */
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
  /** What scrolls sideways or crops may hold wider things. */
  const isHeld = ({ parentElement: parent }: Element): boolean =>
    parent !== null && parent !== screen && (getComputedStyle(parent).overflowX !== 'visible' || isHeld(parent))
  return shown
    .filter(element => element.getBoundingClientRect().right > innerWidth + 1 && !isHeld(element))
    .slice(0, 3)
    .map(element => `runs out of the screen: ${element.className} ${element.textContent.trim().slice(0, 30)}`)
}

/** Tells whether the app waits for the service or for a file of its own. */
function watchRequests(page: Page): () => boolean {
  const open = new Set<object>()
  page.on('request', request => {
    if (/fetch|script/.test(request.resourceType())) open.add(request)
  })
  page.on('requestfinished', request => open.delete(request))
  page.on('requestfailed', request => open.delete(request))
  return () => open.size > 0
}

/** Opens one screen after the other on one narrow phone. */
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
    // What stays wrong for a while, with nothing more to come, is wrong.
    const end = Date.now() + 30000
    for (let looks = 0; looks < (faults.length ? 40 : 3) && Date.now() < end; looks++) {
      await app.page.waitForTimeout(40)
      if (isWaiting()) [looks, faults] = [0, ['waits']]
      else faults = await app.page.evaluate(look, route)
    }
    found.push(...faults.map(fault => `${route}: ${fault}`))
  }
  return found
}

test('every screen has an address', async () => {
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
])('every screen of %s shows something and fits a narrow phone', async root => {
  const visits = Object.entries(addresses).flatMap(([as, screens]) => {
    const all = Object.entries(screens).filter(([route]) => route.startsWith(`${root}/`))
    // Two phones side by side take half the time.
    return [0, 1].map(half =>
      visit(
        as as keyof typeof addresses,
        all.filter((_, place) => place % 2 === half)
      )
    )
  })
  expect((await Promise.all(visits)).flat()).toEqual([])
})
