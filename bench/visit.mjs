/** Opens a screen that has been loaded once, goes back, and says how many ms passed from the tap to the first paint. */
export const visit = (page, path) =>
  page.evaluate(async address => {
    const route = address.split('?')[0]
    const link = document.createElement('a')
    link.href = `#/${address}`
    const began = performance.now()
    link.click()
    while (!document.querySelector(`.page.top[data-route="${route}"] h1`)) await new Promise(requestAnimationFrame)
    // This frame is painted before the next task.
    await new Promise(resolve => setTimeout(resolve))
    const took = performance.now() - began
    history.back()
    while (document.querySelector(`.page[data-route="${route}"]`)) await new Promise(requestAnimationFrame)
    return took
  }, path)
