import { reactive } from 'vue'
import { soundPlayers } from './players'

/** A sound with reactive state. The screen that creates it must call `release`. */
export interface Sound {
  /** true from `play` on, also while the sound is loading */
  readonly isPlaying: boolean
  /** true while playing waits for data */
  readonly isWaiting: boolean
  /** position in seconds */
  readonly time: number
  /** seconds; 0 until it is known */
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
  /** Called when the sound starts to play for the first time. */
  onHeard?: () => void
  /**
   * Called when playing stops: by `pause`, by the phone (during a call), or at the end, unless `onEnded` restarts or
   * releases the sound.
   */
  onPause?: () => void
  onEnded?: () => void
  onError?: () => void
}

export function createSound(
  url: string,
  { startTime = 0, onHeard, onPause, onEnded, onError }: SoundOptions = {}
): Sound {
  const player = soundPlayers.take()
  player.src = url
  player.currentTime = startTime
  const sound = reactive({
    isPlaying: false,
    isWaiting: false,
    time: startTime,
    duration: 0,
    play() {
      // Ignored: browsers refuse to play before the first touch. `onError` reports all other errors.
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
      sound.isPlaying = sound.isWaiting = false
      soundPlayers.giveBack(player)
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
    onHeard?.()
    onHeard = undefined
  }
  player.onpause = () => {
    sound.isWaiting = false
    // At the end `onEnded` decides first whether another sound follows.
    if (!player.ended) follow()
  }
  player.onended = () => {
    onEnded?.()
    // The next sound may already use the player.
    if (player.ended) follow()
  }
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

/** Shows the sound's title and buttons on the lock screen. */
export function showOnLockScreen(
  sound: Pick<Sound, 'play' | 'pause'>,
  { title, cover, previous, next }: { title: string; cover: string; previous?: () => void; next?: () => void }
): void {
  if (!('mediaSession' in navigator)) return
  const { mediaSession } = navigator
  mediaSession.metadata = new MediaMetadata({ title, artwork: [{ src: cover }] })
  mediaSession.setActionHandler('play', sound.play)
  mediaSession.setActionHandler('pause', sound.pause)
  mediaSession.setActionHandler('previoustrack', previous ?? null)
  mediaSession.setActionHandler('nexttrack', next ?? null)
}

/** Tells the lock screen which button to show. */
export function followOnLockScreen(isPlaying: boolean): void {
  if ('mediaSession' in navigator) navigator.mediaSession.playbackState = isPlaying ? 'playing' : 'paused'
}

/** Removes the title and the buttons from the lock screen. */
export function leaveLockScreen(): void {
  if (!('mediaSession' in navigator)) return
  const { mediaSession } = navigator
  mediaSession.metadata = null
  for (const button of ['play', 'pause', 'previoustrack', 'nexttrack'] as const)
    mediaSession.setActionHandler(button, null)
}

/** Returns the length of a sound in seconds. Throws if it cannot be loaded within 5 seconds. */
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

/** Waits for an event of a player. Throws the player's error. Also throws after 10 seconds: some phones report no error. */
export function reach(
  player: HTMLMediaElement,
  event: 'loadedmetadata' | 'canplay' | 'seeked' | 'durationchange'
): Promise<void> {
  return new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error(`no "${event}"`)), 10000)
    player.addEventListener(event, () => resolve(), { once: true })
    player.addEventListener('error', () => reject(player.error), { once: true })
  })
}

/** Returns the length in seconds. A recording made by the browser has an infinite length until its end has been read. */
export async function lengthOf(player: HTMLMediaElement): Promise<number> {
  if (player.duration === Infinity) {
    player.currentTime = Number.MAX_SAFE_INTEGER
    await reach(player, 'durationchange')
  }
  return player.duration
}
