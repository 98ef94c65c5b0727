/** A worker's message: its progress from 0 to 1, or its result. */
export type WorkerMessage<Answer> = { part: number } | { answer: Answer }

/** Sends a task to a worker and returns its result. Throws if the worker's script cannot be loaded. */
export function askWorker<Answer>(worker: Worker, task: unknown, onProgress?: (part: number) => void): Promise<Answer> {
  return new Promise((resolve, reject) => {
    worker.onmessage = ({ data }: MessageEvent<WorkerMessage<Answer>>) => {
      if ('part' in data) onProgress?.(data.part)
      else resolve(data.answer)
    }
    worker.onerror = () => reject(new Error('no worker'))
    // oxlint-disable-next-line unicorn/require-post-message-target-origin -- a worker has none
    worker.postMessage(task)
  })
}
