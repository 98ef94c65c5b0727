import { Mp3Encoder } from '@breezystack/lamejs'
import type { WorkerMessage } from './worker'

export interface VoiceTask {
  samples: Float32Array
  /** samples per second */
  rate: number
}
/** In kbit/s. A minute takes 120 kB. */
const bitRate = 16

/** Converts recorded speech to MP3. */
onmessage = ({ data: { samples, rate } }: MessageEvent<VoiceTask>) => {
  const encoder = new Mp3Encoder(1, rate, bitRate)
  const sound = Int16Array.from(samples, height => Math.max(-1, Math.min(1, height)) * 32767)
  const parts = [encoder.encodeBuffer(sound), encoder.flush()] as BlobPart[]
  postMessage({ answer: new Blob(parts, { type: 'audio/mpeg' }) } satisfies WorkerMessage<Blob>)
}
