/** What a worker says: how far it is, from 0 to 1, or what came of its task. */
export type Told<Answer> = { part: number } | { answer: Answer }

/** Gives a worker one task, and waits for what comes of it. Rejected when its script cannot be had. */
export function askWorker<Answer>(worker: Worker, task: unknown, onProgress?: (part: number) => void): Promise<Answer> {
  return new Promise((resolve, reject) => {
    worker.onmessage = ({ data }: MessageEvent<Told<Answer>>) => {
      if ('part' in data) onProgress?.(data.part)
      else resolve(data.answer)
    }
    worker.onerror = () => reject(new Error('no worker'))
    // oxlint-disable-next-line unicorn/require-post-message-target-origin -- a worker has none
    worker.postMessage(task)
  })
}
