/**
 * Reuses the players of earlier sounds and videos. Safari lets a player start without a tap, such as after a swipe, only if
 * a tap has started the same player before.
 */
function reused<Player extends HTMLMediaElement>(create: () => Player) {
  const spare: Player[] = []
  return {
    take: () => spare.pop() ?? create(),
    giveBack(player: Player): void {
      player.pause()
      player.removeAttribute('src')
      player.defaultPlaybackRate = 1
      // The phone's full-screen player can mute a video.
      player.muted = false
      player.load()
      spare.push(player)
    }
  }
}
// With `preload` "auto", an iPhone ignores a position that is set before the player starts.
export const soundPlayers = reused(() => Object.assign(new Audio(), { preload: 'metadata' }))
export const videoPlayers = reused(() => {
  const player = document.createElement('video')
  // Otherwise the browsers of WeChat, QQ and Baidu cover the screen and its buttons with players of their own.
  player.setAttribute('x5-video-player-type', 'h5-page')
  player.setAttribute('t7-video-player-type', 'inline')
  return Object.assign(player, { loop: true, playsInline: true, preload: 'metadata' })
})

interface Player {
  pause: () => void
}
/** The voice message, lesson or video that has started last. Only one plays at a time in the whole app. */
let playing: Player | undefined

/** Pauses whatever else is playing. Call it before a sound starts. `App.vue` calls it for videos. */
export function silenceOthers(player?: Player): void {
  if (playing !== player) playing?.pause()
  playing = player
}
