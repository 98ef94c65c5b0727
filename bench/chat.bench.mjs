import { median } from './median.mjs'

/** A conversation of a thousand messages: how it scrolls, takes older ones, and takes a new one. */
export default async function ({ phone, url, report }) {
  const { page, context } = await phone({ slowLine: false })
  await page.goto(`${url}bench/app.html#/LongChat?count=1000`)
  await page.locator('.chat-list li').first().waitFor()
  await page.waitForTimeout(4000)
  const result = await page.evaluate(async () => {
    const frame = () => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
    const rest = ms => new Promise(resolve => setTimeout(resolve, ms))
    const list = document.querySelector('.chat-list')
    const longest = async act => {
      const began = performance.now()
      await act()
      await rest(300)
      return Math.max(0, ...window.tasks.filter(task => task.startTime >= began).map(task => task.duration))
    }
    const times = []
    const scrolling = await longest(async () => {
      for (let step = 0; step < 60; step++) {
        list.scrollTop -= 700
        await frame()
      }
    })
    const rows = () => [...list.querySelectorAll('li')]
    const seen = () => {
      const top = list.getBoundingClientRect().top
      return rows().find(row => row.getBoundingClientRect().bottom > top + 10)
    }
    list.scrollTop = -list.scrollHeight + list.clientHeight + 250
    await rest(500)
    const read = seen()
    const before = read.getBoundingClientRect().top
    const adding = await longest(async () => {
      list.scrollTop -= 100
      await rest(600)
    })
    const jump = Math.abs(read.getBoundingClientRect().top - before - 100)
    list.scrollTop = 0
    await rest(500)
    for (let count = 0; count < 5; count++)
      times.push(
        await longest(async () => {
          window.screenOnTop().add()
          await rest(200)
        })
      )
    return { scrolling, adding, jump, times }
  })
  report('longest task while 1,000 messages scroll', result.scrolling, 50, 'ms')
  report('longest task while a page of older messages comes', result.adding, 50, 'ms')
  report('jump of what is being read when older messages come', result.jump, 2, 'px')
  report('longest task when a new message comes', median(result.times), 50, 'ms')
  // The screen is known; its messages are the newest page.
  const opening = await page.evaluate(async () => {
    const times = []
    for (let count = 0; count < 9; count++) {
      const before = document.querySelector('.page.top')
      const began = performance.now()
      location.hash = `#/LongChat?count=${20 + count}`
      while (document.querySelector('.page.top') === before || !document.querySelector('.page.top .input-bar'))
        await new Promise(requestAnimationFrame)
      await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
      times.push(performance.now() - began)
      await new Promise(resolve => setTimeout(resolve, 400))
    }
    return times
  })
  report('from the tap on a conversation to its first paint', median(opening), 100, 'ms')
  await context.close()
}
