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
export async function playPhone(page: Page, plugins: NativePlugins): Promise<void> {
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
  await page.addInitScript(connect, PluginHeaders)
  const bridge = 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js'
  await page.addInitScript({ content: readFileSync(bridge, 'utf8') })
}

declare function callNative(call: NativeCall): Promise<object>

/** Makes the browser Android's web view and prepares it for Capacitor's bridge. Runs in the browser. */
function connect(PluginHeaders: { name: string }[]): void {
  if (self !== top) return
  for (const missing of ['mediaSession', 'permissions', 'share']) Reflect.deleteProperty(Navigator.prototype, missing)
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
  Object.assign(globalThis, {
    Capacitor,
    sendNativeEvent,
    androidBridge: {
      async postMessage(text: string) {
        const call = JSON.parse(text) as NativeCall
        if (call.methodName !== 'addListener') return Capacitor.fromNative({ ...call, ...(await callNative(call)) })
        listeners.push(call)
        const events = waiting
        waiting = []
        events.forEach(sendNativeEvent)
      }
    }
  })
}
