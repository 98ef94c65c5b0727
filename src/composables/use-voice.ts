import { ref } from 'vue'
import { onHide, onUnload } from '../platform/page-life'
import { createSound, type Sound } from '../platform/sound'

interface Player {
  pause: () => void
}
/** The one voice, lesson or film that plays in the whole app. */
let playing: Player | undefined

/** What begins to play ends what has played until now. */
export function silenceOthers(player?: Player): void {
  if (playing !== player) playing?.pause()
  playing = player
}

/**
 * Plays the voice notes of a screen, one at a time. A tap on the one that plays pauses it, `resume` goes on where it
 * stopped, a tap on any other begins that one. One that was stopped within `shortest` seconds begins anew.
 */
export function useVoice({ shortest = 0 }: { shortest?: number } = {}) {
  const activeId = ref<number | string>()
  const pausedId = ref<number | string>()
  let sound: Sound | undefined

  function pause(): void {
    if (activeId.value === undefined) return
    sound?.pause()
    pausedId.value = sound && sound.time > shortest ? activeId.value : undefined
    activeId.value = undefined
  }
  const player = { pause }
  /** Until the person says that it may be heard. */
  function wait(): void {
    pausedId.value = activeId.value
    activeId.value = undefined
  }

  function resume(): void {
    if (pausedId.value === undefined) return
    silenceOthers(player)
    activeId.value = pausedId.value
    pausedId.value = undefined
    sound?.play()
  }

  function release(): void {
    sound?.release()
    sound = undefined
    activeId.value = pausedId.value = undefined
    if (playing === player) playing = undefined
  }

  function toggle(id: number | string, address: string): void {
    if (activeId.value === id) return pause()
    release()
    silenceOthers(player)
    activeId.value = id
    sound = createSound(address, { onEnded: release, onError: release, onBlocked: wait })
    sound.play()
  }

  onHide(pause)
  onUnload(release)
  return {
    /** what plays now */ activeId,
    /** what can go on */ pausedId,
    toggle,
    pause,
    resume,
    release,
    /** where it is, in whole seconds */ time: () => Math.round(sound?.time ?? 0)
  }
}
