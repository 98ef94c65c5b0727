import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex } from '@noble/hashes/utils.js'
import { parse } from 'exifr'
import type { WorkerMessage } from '../../platform/worker'
import { isOwnPhoto } from './own-photo'

export interface PhotoFacts {
  md5: string
  isMyIphone: boolean
}

/** Reads a photo in a separate thread. The answer is null if it cannot be read. */
onmessage = async ({ data }: MessageEvent<Blob>) => {
  postMessage({ answer: await read(data).catch(() => null) } satisfies WorkerMessage<PhotoFacts | null>)
}

async function read(photo: Blob): Promise<PhotoFacts> {
  const bytes = new Uint8Array(await photo.arrayBuffer())
  // `parse` fails for unknown file types: they count as photos without tags.
  const tags = await (parse(bytes) as Promise<Record<string, unknown> | undefined>).catch(() => undefined)
  return { md5: bytesToHex(md5(bytes)), isMyIphone: isOwnPhoto(tags) }
}
