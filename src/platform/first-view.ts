/** Pending while the first view is being rendered at the start. Requests and lazy components wait for it. */
let drawing: Promise<void> | undefined

/** Call the returned function when the first view has been rendered. */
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

/** Returns a promise while the first view is being rendered, and `undefined` afterwards. */
export const firstView = () => drawing
