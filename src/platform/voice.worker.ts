import { Mp3Encoder } from '@breezystack/lamejs'
import type { Told } from './worker'

export interface VoiceTask {
  samples: Float32Array
  /** how many of them make a second */
  rate: number
}
/** kbit/s: a minute is 120 kB. */
const size = 16

/** Writes a voice as MP3, beside the screen's thread. */
onmessage = ({ data: { samples, rate } }: MessageEvent<VoiceTask>) => {
  const encoder = new Mp3Encoder(1, rate, size)
  const sound = Int16Array.from(samples, height => Math.max(-1, Math.min(1, height)) * 32767)
  const parts = [encoder.encodeBuffer(sound), encoder.flush()] as BlobPart[]
  postMessage({ answer: new Blob(parts, { type: 'audio/mpeg' }) } satisfies Told<Blob>)
}
