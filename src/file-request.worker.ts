import { sendFileRequest, type FileRequest } from './file-request'
import { TransportError, type HttpReply } from './platform/network'
import type { WorkerMessage } from './platform/worker'

/** Sends a request with pictures. A worker does this, because encoding and signing them would block the screen. */
onmessage = async ({ data }: MessageEvent<FileRequest>) => {
  const report = (message: WorkerMessage<HttpReply | Pick<TransportError, 'errMsg' | 'statusCode'>>) =>
    postMessage(message)
  try {
    report({ answer: await sendFileRequest(data, part => report({ part })) })
  } catch (error) {
    const { errMsg, statusCode } = error instanceof TransportError ? error : new TransportError(String(error))
    report({ answer: { errMsg, statusCode } })
  }
}
