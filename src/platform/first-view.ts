/** While the start draws the first view, what can wait does: requests, and pieces that are fetched when they are shown. */
let drawing: Promise<void> | undefined

/** Call the result once the first view stands. */
export function beginFirstView(): () => void {
  let end = () => {}
  drawing = new Promise(resolve => {
    end = resolve
  })
  return () => {
    drawing = undefined
    end()
  }
}

/** Nothing to wait for once the first view stands. */
export const firstView = () => drawing
