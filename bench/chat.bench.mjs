import { median } from './median.mjs'

/** A conversation of 1,000 messages: scrolling, loading older messages, receiving a new one. */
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
      return window.longestTask(began)
    }
    const scrolling = []
    for (let part = 0; part < 5; part++)
      scrolling.push(
        await longest(async () => {
          for (let step = 0; step < 20; step++) {
            list.scrollTop -= 700
            await frame()
          }
        })
      )
    const seen = () => {
      const top = list.getBoundingClientRect().top
      return [...list.querySelectorAll('li')].find(row => row.getBoundingClientRect().bottom > top + 10)
    }
    const adding = []
    const jumps = []
    for (let page = 0; page < 5; page++) {
      list.scrollTop = -list.scrollHeight + list.clientHeight + 250
      await rest(500)
      const read = seen()
      const before = read.getBoundingClientRect().bottom
      adding.push(
        await longest(async () => {
          list.scrollTop -= 100
          await rest(600)
        })
      )
      jumps.push(Math.abs(read.getBoundingClientRect().bottom - before - 100))
    }
    const coming = []
    list.scrollTop = 0
    await rest(500)
    for (let count = 0; count < 5; count++)
      coming.push(
        await longest(async () => {
          window.screenOnTop().add()
          await rest(200)
        })
      )
    return { scrolling, adding, jumps, coming }
  })
  report('longest task while 1,000 messages scroll', median(result.scrolling), 50, 'ms')
  report('longest task while a page of older messages is added', median(result.adding), 50, 'ms')
  report('movement of the visible messages when older ones are added', Math.max(...result.jumps), 2, 'px')
  report('longest task when a new message arrives', median(result.coming), 50, 'ms')
  // The screen's code is loaded already, and only the newest page of messages is shown.
  const opening = await page.evaluate(async () => {
    const times = []
    for (let count = 0; count < 9; count++) {
      const before = document.querySelector('.page.top')
      const began = performance.now()
      location.hash = `#/LongChat?count=${20 + count}`
      while (document.querySelector('.page.top') === before || !document.querySelector('.page.top .input-bar'))
        await new Promise(requestAnimationFrame)
      // The timeout runs after this frame has been painted.
      await new Promise(resolve => setTimeout(resolve))
      times.push(performance.now() - began)
      await new Promise(resolve => setTimeout(resolve, 400))
    }
    return times
  })
  report('from the tap on a conversation to its first paint', median(opening), 100, 'ms')
  await context.close()
}
