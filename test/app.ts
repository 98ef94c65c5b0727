import { chromium, type Browser, type BrowserContext, type Locator, type Page } from 'playwright-core'
import { afterAll, afterEach, expect, inject } from 'vitest'
import type { Person } from '../service/content/members'
import type { Command, Started } from '../service/host/control'
import type { Override, Received } from '../service/host/world'
import type { PhoneKind } from '../src/platform/phone'
import type { Host } from './global'
import { playPhone, type NativePlugins } from './native'

/**
 * Options of `openApp`, which opens the app in a phone-sized browser with a service world of its own. A test fails if it
 * causes an uncaught error, a Vue warning or a violation of the page's content security policy.
 */
export interface AppOptions {
  /** the signed-in member; a guest if this is missing */
  as?: Person
  phone?: PhoneKind
  /** opens the installed app, with these answers of its native plugins; on an iPhone if `phone` is "ios" */
  native?: NativePlugins
  /** additional entries of the local storage */
  storage?: Record<string, unknown>
  /** answers that replace those of the stand-in, by action */
  answers?: Record<string, Override>
  /** the service world of another `App`, so that its member can meet this one */
  world?: string
  /** stores the messaging password, so that the app connects to the messaging server */
  messaging?: boolean
  size?: { width: number; height: number }
  permissions?: string[]
  /** removes the functions that the oldest supported browsers do not have */
  isOldest?: boolean
  position?: { longitude: number; latitude: number }
}

export interface App {
  page: Page
  world: string
  /** The screen on top. */
  screen: Locator
  /** Waits until this text is visible. */
  see: (text: string | RegExp) => Promise<Locator>
  /** Waits until this text is no longer visible. */
  gone: (text: string | RegExp) => Promise<void>
  tap: (text: string | RegExp) => Promise<void>
  /** Simulates a touch that moves from one position to another and rests there for `rest` ms. */
  finger: (from: [x: number, y: number], to?: [x: number, y: number], rest?: number) => Promise<void>
  /** Waits until this route is on top, and returns its query. */
  at: (route: string) => Promise<Record<string, string>>
  storage: <T>(key: string) => Promise<T>
  state: () => Promise<Record<string, unknown>>
  answer: (action: string, override: Override) => Promise<void>
  /** Sends an answer with the delay "held", and waits until the app has received it. */
  release: (action: string) => Promise<void>
  received: (action?: string) => Promise<Received[]>
  /** Waits until the service has received this action `count` times, and returns the last parameters. */
  sent: (action: string, count?: number) => Promise<Record<string, unknown>>
  /** Controls the stand-in: for example, lets another member send a message. */
  control: (command: Command) => Promise<unknown>
  /** Sends an event of a native plugin to the installed app. */
  emit: (plugin: string, event: string, data?: unknown) => Promise<unknown>
  /** Opens a screen on top. */
  open: (path: string) => Promise<void>
  /** Calls an exported function of the running app, such as "/src/utils/orders/payment.ts" "$wxPayMent". */
  call: <T>(file: string, name: string, ...values: unknown[]) => Promise<T>
}

const reply = await fetch(`${inject('hosts')}/${process.env.VITEST_POOL_ID}`)
if (!reply.ok) throw new Error(await reply.text())
/** The server and the browser of this worker. */
const host = (await reply.json()) as Host
export const { url } = host
let browser: Browser | undefined
let contexts: BrowserContext[] = []
let faults: string[] = []

export async function openApp(path = '/pages/index/index', options: AppOptions = {}): Promise<App> {
  browser ??= await chromium.connect(host.browser)
  const world = options.world ?? `test-${crypto.randomUUID().slice(0, 8)}`
  const control = async <T>(command: Command): Promise<T> => {
    const reply = await fetch(`${url}service/${world}/~control`, { method: 'POST', body: JSON.stringify(command) })
    return (await reply.json()) as T
  }
  const started = await control<Started>({ start: options.as ?? null })
  for (const [action, override] of Object.entries(options.answers ?? {}))
    await control({ answer: action, with: override })

  const context = await browser.newContext({
    viewport: options.size ?? { width: 390, height: 844 },
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    permissions: options.permissions ?? ['clipboard-read', 'clipboard-write'],
    geolocation: options.position
  })
  contexts.push(context)
  context.setDefaultTimeout(15000)
  const page = await context.newPage()
  const at = () => /#\/([^?]*)/.exec(page.url())?.[1] ?? ''
  page.on('pageerror', error => faults.push(`${at()} uncaught: ${error.stack ?? error}`))
  page.on('console', message => {
    const text = message.text()
    // Event handlers in texts of the service must be blocked, so these violations are expected.
    const isForbidden = text.includes('Content Security Policy') && !text.includes('inline event handler')
    if (text.startsWith('[Vue warn]') || isForbidden) faults.push(`${at()} ${text}`)
  })

  if (options.isOldest) {
    const { newerFunctions } = await import('./newer-functions')
    await context.addInitScript(takeOut, newerFunctions(host.target))
  }
  if (options.native) await playPhone(page, options.native, options.phone === 'ios')
  await context.addInitScript(
    entries => {
      if (self !== top || localStorage.length) return
      for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, JSON.stringify(value))
    },
    {
      simulatedPhone: options.phone ?? 'android',
      simulatedWorld: world,
      browserId: started.deviceId,
      ClientID: started.ClientID,
      hoteKeyData: started.state,
      consentGiven: true,
      ...options.storage
    }
  )
  if (options.messaging && started.ImPass) {
    await page.goto(`${url}logo.svg`)
    await callIn(page, '/src/platform/credential.ts', 'writeCredential', started.ImPass)
  }
  await page.goto(`${url}#${path}`)

  const screen = page.locator('.page.top')
  // Ignores elements that are being removed, such as a popup that slides away.
  const staying = page.locator(':not([class*="-leave-active"], [class*="-leave-active"] *)')
  const find = (text: string | RegExp) => page.getByText(text).and(staying).filter({ visible: true }).last()
  const received = (action?: string) => control<Received[]>({ received: action ?? null })
  return {
    page,
    world,
    screen,
    async see(text) {
      await find(text).waitFor()
      return find(text)
    },
    gone: text => page.getByText(text).filter({ visible: true }).first().waitFor({ state: 'hidden' }),
    tap: text => find(text).click(),
    async finger([x, y], [toX, toY] = [x, y], rest = 0) {
      const glass = await context.newCDPSession(page)
      await glass.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] })
      for (let part = 0.1; part < 1.05; part += 0.1) {
        await glass.send('Input.dispatchTouchEvent', {
          type: 'touchMove',
          touchPoints: [{ x: x + (toX - x) * part, y: y + (toY - y) * part }]
        })
      }
      await page.waitForTimeout(rest)
      await glass.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    },
    async at(route) {
      await page.locator(`.page.top[data-route="${route}"]`).waitFor()
      await page.waitForURL(address => address.hash.startsWith(`#/${route}`))
      return Object.fromEntries(new URL(new URL(page.url()).hash.slice(1), url).searchParams)
    },
    storage: <T>(key: string) =>
      page.evaluate(name => JSON.parse(localStorage.getItem(name) ?? 'null'), key) as Promise<T>,
    state: () => page.evaluate(() => JSON.parse(localStorage.getItem('hoteKeyData') ?? '{}')),
    answer: (action, override) => control({ answer: action, with: override }),
    async release(action) {
      const arrived = page.waitForResponse(reply =>
        Boolean(reply.request().postData()?.includes(`"Action":"${action}"`))
      )
      // Commands run in order: after this one the page certainly listens for the response.
      await page.title()
      await expect.poll(() => control({ release: action })).toBe(true)
      await (await arrived).finished()
    },
    received,
    control,
    async sent(action, count = 1) {
      for (const end = Date.now() + 15000; Date.now() < end; await new Promise(resolve => setTimeout(resolve, 50))) {
        const all = await received(action)
        if (all.length >= count) return all.at(-1)!.params
      }
      throw new Error(`${action} reached the service ${(await received(action)).length} times, not ${count}`)
    },
    emit: (...event) => page.evaluate(`sendNativeEvent(${JSON.stringify(event)})`),
    open: address => callIn(page, '/src/platform/pages.ts', 'open', address),
    call: (file, name, ...values) => callIn(page, file, name, ...values)
  }
}

/** Removes these functions from a page before any script runs. */
function takeOut(names: string[]): void {
  const world = globalThis as unknown as Record<string, { prototype?: object } | undefined>
  for (const name of names) {
    const [owner = '', member] = name.split('.')
    const holder = member === undefined ? world : world[owner]
    if (!holder) continue
    Reflect.deleteProperty(holder, member ?? owner)
    if (member !== undefined && 'prototype' in holder && holder.prototype)
      Reflect.deleteProperty(holder.prototype, member)
  }
}

/** Calls an exported function in the page. The code is a text, because Vitest would rewrite `import()` in a function. */
function callIn<T>(page: Page, file: string, name: string, ...values: unknown[]): Promise<T> {
  return page.evaluate(`import('${file}').then(found => found.${name}(...${JSON.stringify(values)}))`)
}

/**
 * Opens a fixture as a screen. A fixture is a small component beside its test, which uses the tested component as a real
 * screen would. `route` can name a real screen.
 */
export async function openFixture(
  file: string,
  { route = 'fixture', ...options }: AppOptions & { route?: string } = {}
): Promise<App> {
  const app = await openApp('/pages/index/index', options)
  await app.page.evaluate(
    `Promise.all([import('/src/platform/pages.ts'), import('${file}')]).then(([pages, fixture]) => { pages.openComponent(fixture.default, '${route}') })`
  )
  await app.page.locator(`.page.top[data-route="${route}"]`).waitFor()
  return app
}

afterEach(async () => {
  await Promise.all(contexts.map(context => context.close()))
  const found = faults
  contexts = []
  faults = []
  if (found.length) throw new Error(found.join('\n\n'))
})
afterAll(() => browser?.close())
