import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'

/**
 * The answers of the phone's native code, by plugin and method. A method that throws rejects the call, with the error's
 * `code`. A plugin that is missing here is not installed.
 */
export type NativePlugins = Record<string, Record<string, (options: never) => unknown>>

interface NativeCall {
  pluginId: string
  methodName: string
  callbackId: string
  options: { eventName?: string }
}

/**
 * Makes the page an installed app: it gets Capacitor's own bridge, whose calls `plugins` answers. The page can call
 * `sendNativeEvent` to receive an event of a plugin.
 */
export async function playPhone(page: Page, plugins: NativePlugins, isIphone = false): Promise<void> {
  await page.exposeFunction('callNative', async ({ pluginId, methodName, options }: NativeCall) => {
    try {
      return { data: (await plugins[pluginId]?.[methodName]?.(options as never)) ?? {}, success: true }
    } catch (error) {
      const { message, code } = error as Error & { code?: string }
      return { error: { message, code }, success: false }
    }
  })
  const PluginHeaders = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [
      { name: 'addListener', rtype: 'callback' },
      { name: 'removeListener' },
      ...Object.keys(methods).map(method => ({ name: method, rtype: 'promise' }))
    ]
  }))
  await page.addInitScript(connect, { PluginHeaders, isIphone })
  const bridge = 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js'
  await page.addInitScript({ content: readFileSync(bridge, 'utf8') })
}

declare function callNative(call: NativeCall): Promise<object>

/** Makes the browser the web view of a phone and prepares it for Capacitor's bridge. Runs in the browser. */
function connect({ PluginHeaders, isIphone }: { PluginHeaders: { name: string }[]; isIphone: boolean }): void {
  if (self !== top) return
  const missing = isIphone ? [] : ['mediaSession', 'permissions', 'share']
  for (const name of missing) Reflect.deleteProperty(Navigator.prototype, name)
  const Capacitor = {
    isLoggingEnabled: false,
    Plugins: Object.fromEntries(PluginHeaders.map(({ name }) => [name, {}])),
    PluginHeaders,
    fromNative: (_result: object) => {
      throw new Error('replaced by the bridge')
    }
  }
  const listeners: NativeCall[] = []
  type NativeEvent = [plugin: string, event: string, data?: object]
  /** The plugins keep an event until something listens to it. */
  let waiting: NativeEvent[] = []
  function sendNativeEvent(event: NativeEvent): void {
    const [plugin, eventName, data = {}] = event
    const called = listeners.filter(call => call.pluginId === plugin && call.options.eventName === eventName)
    for (const call of called) Capacitor.fromNative({ ...call, data, success: true, save: true })
    if (!called.length) waiting.push(event)
  }
  const bridge = {
    async postMessage(message: string | NativeCall) {
      const call = (typeof message === 'string' ? JSON.parse(message) : message) as NativeCall
      if (call.methodName !== 'addListener') return Capacitor.fromNative({ ...call, ...(await callNative(call)) })
      listeners.push(call)
      const events = waiting
      waiting = []
      events.forEach(sendNativeEvent)
    }
  }
  Object.assign(globalThis, {
    Capacitor,
    sendNativeEvent,
    ...(isIphone ? { webkit: { messageHandlers: { bridge } } } : { androidBridge: bridge })
  })
}
