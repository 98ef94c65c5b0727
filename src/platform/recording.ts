import type { PickedFile } from './files'
import { openMicrophone } from './permissions'
import type { VoiceTask } from './voice.worker'
import { askWorker } from './worker'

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
  const recorder = new MediaRecorder(stream, { audioBitsPerSecond: 24000 })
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

/** samples in a second: enough for speech */
const voiceRate = 8000

/**
 * A recording as every phone plays it, to be sent. An iPhone records nothing else; what other phones record, older iPhones
 * do not play. Rejected when the `signal` ends it, or the script that rewrites it cannot be had.
 */
export async function asPlayedEverywhere(
  recording: PickedFile,
  signal?: AbortSignal
): Promise<Pick<PickedFile, 'blob' | 'name'>> {
  if (recording.type === 'audio/mp4') return recording
  const blob = await new Promise<Blob>((resolve, reject) => {
    signal?.addEventListener('abort', () => reject(new Error('given up')))
    rewrite(recording.blob).then(resolve, reject)
  })
  return { blob, name: 'voice.mp3' }
}

async function rewrite(recorded: Blob): Promise<Blob> {
  const opened = new OfflineAudioContext(1, 1, voiceRate).decodeAudioData(await recorded.arrayBuffer())
  const task: VoiceTask = { samples: (await opened).getChannelData(0), rate: voiceRate }
  const worker = new Worker(new URL('./voice.worker.ts', import.meta.url), { type: 'module' })
  try {
    return await askWorker<Blob>(worker, task)
  } finally {
    worker.terminate()
  }
}
