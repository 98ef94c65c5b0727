import { reactive } from 'vue'

/** A sound that plays beside the screen. Its state is reactive; the screen that creates it releases it. */
export interface Sound {
  /** from `play` on, also while it is being fetched */
  readonly isPlaying: boolean
  /** It would play, but the line is slow. */
  readonly isWaiting: boolean
  /** where it is, in seconds */
  readonly time: number
  /** 0 until it is known */
  readonly duration: number
  play: () => void
  pause: () => void
  seek: (seconds: number) => void
  setSpeed: (rate: number) => void
  release: () => void
}

interface SoundOptions {
  /** seconds */
  startTime?: number
  /** It can be heard for the first time. */
  onHeard?: () => void
  /** By `pause`, by the phone, as for a call, or at its end when nothing follows. */
  onPause?: () => void
  onEnded?: () => void
  onError?: () => void
}

export function createSound(
  url: string,
  { startTime = 0, onHeard, onPause, onEnded, onError }: SoundOptions = {}
): Sound {
  const player = new Audio(url)
  player.currentTime = startTime
  const sound = reactive({
    isPlaying: false,
    isWaiting: false,
    time: startTime,
    duration: 0,
    play() {
      // The browser plays nothing before the person has touched the screen. All else is told by `onError`.
      player.play().catch(() => {})
      follow()
    },
    pause() {
      player.pause()
      follow()
    },
    seek: (seconds: number) => {
      sound.time = player.currentTime = seconds
    },
    setSpeed: (rate: number) => {
      player.playbackRate = player.defaultPlaybackRate = rate
    },
    release() {
      player.pause()
      sound.isPlaying = sound.isWaiting = false
      player.removeAttribute('src')
      player.load()
    }
  })
  function follow(): void {
    if (sound.isPlaying === !player.paused) return
    sound.isPlaying = !player.paused
    if (player.paused) onPause?.()
  }
  player.onplay = follow
  player.onwaiting = () => {
    sound.isWaiting = true
  }
  player.onplaying = () => {
    sound.isWaiting = false
  }
  player.onpause = () => {
    sound.isWaiting = false
    // What has ended may go on with the next.
    if (!player.ended) follow()
  }
  player.onended = () => {
    onEnded?.()
    follow()
  }
  player.addEventListener('playing', () => onHeard?.(), { once: true })
  player.ontimeupdate = () => {
    sound.time = player.currentTime
  }
  // Some browsers ignore `currentTime` until they know the sound's length.
  player.onloadedmetadata = () => {
    if (player.currentTime !== sound.time) player.currentTime = sound.time
  }
  player.ondurationchange = () => {
    sound.duration = Number.isFinite(player.duration) ? player.duration : 0
  }
  player.onerror = () => onError?.()
  return sound
}

/** Names the sound on the locked phone, where it plays on, and gives it buttons there. */
export function showOnLockScreen(
  sound: Pick<Sound, 'play' | 'pause'>,
  { title, cover, previous, next }: { title: string; cover: string; previous?: () => void; next?: () => void }
): void {
  // Not every phone shows one.
  if (!('mediaSession' in navigator)) return
  const { mediaSession } = navigator
  mediaSession.metadata = new MediaMetadata({ title, artwork: [{ src: cover }] })
  mediaSession.setActionHandler('play', sound.play)
  mediaSession.setActionHandler('pause', sound.pause)
  mediaSession.setActionHandler('previoustrack', previous ?? null)
  mediaSession.setActionHandler('nexttrack', next ?? null)
}

/** What plays from now on has the phone's own buttons there. */
export function leaveLockScreen(): void {
  if (!('mediaSession' in navigator)) return
  const { mediaSession } = navigator
  mediaSession.metadata = null
  for (const button of ['play', 'pause', 'previoustrack', 'nexttrack'] as const)
    mediaSession.setActionHandler(button, null)
}

/** The length of a sound in seconds. Rejected when it cannot be played, or not in time. */
export async function getAudioDuration(url: string): Promise<number> {
  const player = new Audio(url)
  const late = new Promise<never>((_resolve, reject) => setTimeout(() => reject(new Error('获取音频时长超时')), 5000))
  try {
    return await Promise.race([reach(player, 'loadedmetadata').then(() => lengthOf(player)), late])
  } finally {
    player.removeAttribute('src')
    player.load()
  }
}

/** Waits until a player of sound or video gets so far; rejected with its error. */
export function reach(player: HTMLMediaElement, event: 'loadedmetadata' | 'seeked' | 'durationchange'): Promise<void> {
  return new Promise((resolve, reject) => {
    player.addEventListener(event, () => resolve(), { once: true })
    player.addEventListener('error', () => reject(player.error), { once: true })
  })
}

/** A browser's own recording tells its length only at its end. */
export async function lengthOf(player: HTMLMediaElement): Promise<number> {
  if (player.duration === Infinity) {
    player.currentTime = Number.MAX_SAFE_INTEGER
    await reach(player, 'durationchange')
  }
  return player.duration
}
