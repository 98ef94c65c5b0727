import { computed, ref, shallowRef } from 'vue'
import { onUnload } from '../platform/page-life'
import { silenceOthers } from '../platform/players'
import { createSound, type Sound } from '../platform/sound'
import { Toast } from '../utils/dialog-helpers'

/**
 * Plays the voice messages of a screen, one at a time. `toggle` starts a message from the beginning, or pauses it if it
 * is playing. `resume` continues a paused one. `pausedId` is only set if at least `shortest` seconds have been played.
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
  }

  function fail(): void {
    release()
    Toast('播放失败，请重试')
  }

  /** `onHeard` is called when the sound starts. */
  function toggle(chosen: number | string, address: string, onHeard?: () => void): void {
    if (activeId.value === chosen) return pause()
    release()
    id.value = chosen
    sound.value = createSound(address, { onHeard, onEnded: release, onError: fail })
    resume()
  }

  onUnload(release)
  return {
    /** the playing message */ activeId,
    /** the paused message */ pausedId,
    toggle,
    pause,
    resume,
    release,
    /** position in whole seconds */ time: () => Math.round(sound.value?.time ?? 0)
  }
}
