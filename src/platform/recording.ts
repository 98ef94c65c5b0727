import type { PickedFile } from './files'
import { openMicrophone } from './permissions'

export interface Recording extends PickedFile {
  /** seconds */
  duration: number
}
/** A recording that is running. */
export interface Recorder {
  stop: () => Promise<Recording>
}

/** Rejected without a microphone, or without the permission to use it. */
export async function startRecording(): Promise<Recorder> {
  const stream = await openMicrophone()
  // Every phone plays the first kind; some cannot record it.
  const mimeType = ['audio/mp4', 'audio/webm'].find(type => MediaRecorder.isTypeSupported(type))
  const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: 24000 })
  const started = performance.now()
  const recorded = new Promise<Recording>(resolve => {
    recorder.ondataavailable = ({ data }) => {
      const type = data.type.split(';')[0]!
      const duration = (performance.now() - started) / 1000
      resolve({ url: URL.createObjectURL(data), blob: data, name: `voice.${type.split('/')[1]}`, type, duration })
    }
  })
  recorder.start()
  return {
    stop() {
      if (recorder.state !== 'inactive') recorder.stop()
      for (const track of stream.getTracks()) track.stop()
      return recorded
    }
  }
}
