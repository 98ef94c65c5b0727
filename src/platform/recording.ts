import type { PickedFile } from './files'
import { openMicrophone } from './permissions'
import type { VoiceTask } from './voice.worker'
import { askWorker } from './worker'

export interface Recording extends PickedFile {
  /** seconds */
  duration: number
}
export interface Recorder {
  stop: () => Promise<Recording>
}

/** Starts a recording. Throws if there is no microphone or the user does not allow it. */
export async function startRecording(): Promise<Recorder> {
  const stream = await openMicrophone()
  // iPhones refuse fewer bits, and then use six times as many.
  const recorder = new MediaRecorder(stream, { audioBitsPerSecond: 32000 })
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

/** Samples per second: enough for speech. */
const voiceRate = 8000

/**
 * Converts a recording to a format that every phone can play: older iPhones do not play what other phones record. Throws if
 * `signal` cancels it or the worker's script cannot be loaded.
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
