/** Opens a screen whose code is loaded already, and goes back. Returns the time from the tap to the first paint in ms. */
export const visit = (page, path) =>
  page.evaluate(async address => {
    const route = address.split('?')[0]
    const link = document.createElement('a')
    link.href = `#/${address}`
    const began = performance.now()
    link.click()
    while (!document.querySelector(`.page.top[data-route="${route}"] h1`)) await new Promise(requestAnimationFrame)
    // The timeout runs after this frame has been painted.
    await new Promise(resolve => setTimeout(resolve))
    const took = performance.now() - began
    history.back()
    while (document.querySelector(`.page[data-route="${route}"]`)) await new Promise(requestAnimationFrame)
    return took
  }, path)
