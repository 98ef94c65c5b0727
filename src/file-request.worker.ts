import { sendFileRequest, type FileRequest } from './file-request'
import { TransportError, type HttpReply } from './platform/network'
import type { WorkerMessage } from './platform/worker'

/** Sends a request with pictures beside the screen's thread. */
onmessage = async ({ data }: MessageEvent<FileRequest>) => {
  const tell = (told: WorkerMessage<HttpReply | Pick<TransportError, 'errMsg' | 'statusCode'>>) => postMessage(told)
  try {
    tell({ answer: await sendFileRequest(data, part => tell({ part })) })
  } catch (error) {
    const { errMsg, statusCode } = error instanceof TransportError ? error : new TransportError(String(error))
    tell({ answer: { errMsg, statusCode } })
  }
}
