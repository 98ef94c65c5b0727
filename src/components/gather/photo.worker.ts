import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex } from '@noble/hashes/utils.js'
import { parse } from 'exifr'
import type { WorkerMessage } from '../../platform/worker'
import { isOwnPhoto } from './own-photo'

export interface PhotoFacts {
  md5: string
  isMyIphone: boolean
}

/** Reads a photo beside the screen's thread. Answers nothing for one that cannot be read. */
onmessage = async ({ data }: MessageEvent<Blob>) => {
  postMessage({ answer: await read(data).catch(() => null) } satisfies WorkerMessage<PhotoFacts | null>)
}

async function read(photo: Blob): Promise<PhotoFacts> {
  const bytes = new Uint8Array(await photo.arrayBuffer())
  // A kind of picture that it does not know carries no tags either.
  const tags = await (parse(bytes) as Promise<Record<string, unknown> | undefined>).catch(() => undefined)
  return { md5: bytesToHex(md5(bytes)), isMyIphone: isOwnPhoto(tags) }
}
