import { computed, ref, shallowRef } from 'vue'
import { onUnload } from '../platform/page-life'
import { createSound, type Sound } from '../platform/sound'
import { Toast } from '../utils/dialog-helpers'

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
 * Plays the voice notes of a screen, one at a time, until it is closed. A tap on the one that plays pauses it, `resume`
 * goes on where it stopped, a tap on any other begins that one. One that was stopped within `shortest` seconds begins
 * anew.
 */
export function useVoice({ shortest = 0 }: { shortest?: number } = {}) {
  const id = ref<number | string>()
  const sound = shallowRef<Sound>()
  const activeId = computed(() => (sound.value?.isPlaying ? id.value : undefined))
  const pausedId = computed(() =>
    sound.value && !sound.value.isPlaying && sound.value.time >= shortest ? id.value : undefined
  )

  const pause = () => sound.value?.pause()
  const player = { pause }

  function resume(): void {
    silenceOthers(player)
    sound.value?.play()
  }

  function release(): void {
    sound.value?.release()
    sound.value = undefined
    if (playing === player) playing = undefined
  }

  function fail(): void {
    release()
    Toast('播放失败，请重试')
  }

  /** `onHeard` is told once it can be heard. */
  function toggle(chosen: number | string, address: string, onHeard?: () => void): void {
    if (activeId.value === chosen) return pause()
    release()
    id.value = chosen
    sound.value = createSound(address, { onHeard, onEnded: release, onError: fail })
    resume()
  }

  onUnload(release)
  return {
    /** what plays now */ activeId,
    /** what can go on */ pausedId,
    toggle,
    pause,
    resume,
    release,
    /** where it is, in whole seconds */ time: () => Math.round(sound.value?.time ?? 0)
  }
}
