import { median } from './median.mjs'

/** Long lists: scrolling, and adding a page to a short and to a long list. */
export default async function ({ phone, url, report }) {
  for (const [name, screen] of [
    ['posts', 'LongPosts'],
    ['whole posts', 'LongFeed'],
    ['goods', 'LongGoods'],
    ['orders', 'LongOrders']
  ]) {
    const hundredth = await measureList(phone, `${url}bench/app.html#/${screen}?count=1000`)
    const first = await measureList(phone, `${url}bench/app.html#/${screen}?count=10`)
    report(`longest task while 1,000 ${name} scroll`, hundredth.scrolling, 50, 'ms')
    report(`time to add the 100th page of ${name}, relative to the first`, hundredth.adding / first.adding, 1.5, '×')
  }
}

async function measureList(phone, address) {
  const { page, context } = await phone({ slowLine: false })
  await page.goto(address)
  await page.waitForFunction(() => window.shownAt)
  await page.waitForTimeout(4000)
  const result = await page.evaluate(async () => {
    const frame = () => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
    const screen = document.querySelector('.page.top')
    const times = []
    for (let time = 0; time < 9; time++) {
      const began = performance.now()
      document.querySelector('main button').click()
      await frame()
      times.push(performance.now() - began)
    }
    const scrolling = []
    for (let part = 0; part < 5; part++) {
      const began = performance.now()
      for (let step = 0; step < 60; step++) {
        screen.scrollBy(0, 120)
        await new Promise(requestAnimationFrame)
      }
      await new Promise(resolve => setTimeout(resolve, 300))
      scrolling.push(window.longestTask(began))
    }
    return { adding: times, scrolling }
  })
  await context.close()
  return { scrolling: median(result.scrolling), adding: median(result.adding) }
}
