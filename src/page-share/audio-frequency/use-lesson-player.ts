import { computed, ref, shallowRef, watch } from 'vue'
import type { Reply } from '../../api/action'
import type { FollowingPosts } from '../../api/posts/lesson'
import type { PostDetail } from '../../api/posts/post'
import { now } from '../../platform/clock'
import { useCountdown } from '../../composables/use-countdown'
import { usePlayerPosts, usePositions } from '../../composables/posts/use-player-posts'
import { usePlayerSpeed } from '../../composables/posts/use-player-speed'
import { onHide, onUnload, thisPage } from '../../platform/page-life'
import { silenceOthers } from '../../platform/players'
import { createSound, followOnLockScreen, leaveLockScreen, showOnLockScreen, type Sound } from '../../platform/sound'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { isSigningIn } from '../../utils/member/session'
import { attachment } from '../../utils/pictures'

const itemOf = ({ PostContentList }: PostDetail, ...types: number[]) =>
  PostContentList?.find(({ ContentTypeID }) => types.includes(ContentTypeID))
export const soundOf = (post: PostDetail) => itemOf(post, 3) ?? itemOf(post, 1)
export const lessonText = (post: PostDetail) => itemOf(post, 1)?.PostContent || itemOf(post, 3, 6)?.PostContent || ''
export const lessonCover = (post: PostDetail) => attachment(soundOf(post)?.ThumbImagePath || post.ThumbImagePath)

interface PlayerOptions {
  /** true if the sounds are uploaded files; otherwise they are stored under `OssDomainName` */
  areUploads?: () => boolean
  onPause?: (post: PostDetail) => void
  countsPlays?: boolean
  isListed?: (post: PostDetail) => boolean
}

/**
 * Plays lessons one after another, also while the phone is locked or another screen is on top, until its screen is closed.
 * `onPause` receives the lesson with its position.
 */
export function useLessonPlayer(
  getPostsAfter: (after: number | '') => Promise<Reply<FollowingPosts>>,
  { areUploads = () => false, onPause, countsPlays, isListed }: PlayerOptions = {}
) {
  const page = thisPage()
  const list = usePlayerPosts(getPostsAfter, { pageSize: 10, isListed })
  const { dataList, dataLength, current, lookAhead } = list
  const speed = usePlayerSpeed(() => current.value?.PostID)
  const { started, reached, report } = usePositions(soundOf, countsPlays)
  const sleep = useCountdown()

  const sound = shallowRef<Sound>()
  const isPlaying = computed(() => sound.value?.isPlaying ?? false)
  const isWaiting = computed(() => sound.value?.isWaiting ?? false)
  const isLoop = ref(false)
  const time = computed(() => sound.value?.time ?? 0)
  const duration = computed(
    () => sound.value?.duration || (current.value && soundOf(current.value)?.MediaDuration) || 0
  )
  let openedID = 0
  let firstSecond = 0
  let isClosed = false

  /** Loads the current lesson at the position where the member left it, and starts it if `plays` is true. */
  function begin(plays: boolean): void {
    const post = current.value!
    release()
    const path = soundOf(post)?.MediaPath
    if (!path) return
    const url = areUploads() ? attachment(path) : state.OssDomainName + path
    const position = post.MediaPlayPosition || 0
    const length = soundOf(post)!.MediaDuration
    const newSound = createSound(url, {
      startTime: !length || position < length - 1 ? position : 0,
      onPause: reportPosition,
      onEnded: ended,
      onError: failed
    })
    sound.value = newSound
    newSound.setSpeed(speed.speedVal.value)
    started(post, post.PostID !== openedID)
    if (plays) play()
  }

  const self = { pause }
  function play(): void {
    const post = current.value
    if (!post || isClosed) return
    if (!sound.value) return begin(true)
    silenceOthers(self)
    sound.value.play()
    // Repeated at each start, because another player may have replaced the buttons.
    showOnLockScreen(
      { play, pause },
      {
        title: post.PostTitle || lessonText(post).slice(0, 10) || 'Verdaqo',
        cover: lessonCover(post),
        previous: () => step(-1),
        next: () => step(1)
      }
    )
  }
  function pause(): void {
    sound.value?.pause()
  }
  function release(): void {
    sound.value?.release()
    sound.value = undefined
  }
  function reportPosition(): void {
    if (!current.value) return
    report(current.value)
    onPause?.(current.value)
  }
  function failed(): void {
    pause()
    release()
    Toast('播放失败，请重试')
  }

  function ended(): void {
    if (isLoop.value) {
      sound.value!.seek(0)
      return play()
    }
    current.value!.MediaPlayPosition = 0
    step(1)
  }
  /** Goes to the next or previous lesson; the first one follows the last. A single lesson is paused. */
  function step(by: 1 | -1): void {
    const count = dataList.value.length
    if (count > 1) dataLength.value = (dataLength.value + by + count) % count
    else pause()
  }

  watch(
    current,
    (post, previous) => {
      if (post?.PostID === previous?.PostID) return
      report(previous)
      if (!post) return release()
      if (!previous && post.PostID === openedID) post.MediaPlayPosition = firstSecond
      begin(page.isOnTop || isPlaying.value)
      lookAhead()
    },
    { flush: 'sync' }
  )
  watch(time, seconds => {
    if (isPlaying.value) reached(current.value!, seconds)
  })
  // At once, so that nothing follows `leaveLockScreen`.
  watch(isPlaying, followOnLockScreen, { flush: 'sync' })
  watch(speed.speedVal, value => sound.value?.setSpeed(value))

  // A button that only members can use has sent a guest to sign-in.
  onHide(() => {
    if (isSigningIn()) pause()
  })
  onUnload(() => {
    pause()
    isClosed = true
    release()
    leaveLockScreen()
  })

  return {
    ...list,
    ...speed,
    isPlaying,
    isWaiting,
    isLoop,
    time,
    duration,
    play,
    pause,
    /** the remaining time of the sleep timer */
    sleepText: computed(() => {
      const { hour, min, seconds } = sleep.left.value ?? {}
      return min === undefined ? '' : `${Number(hour) ? `${hour}:` : ''}${min}:${seconds}`
    }),
    sleepAfter(minutes: number): void {
      if (minutes) sleep.start(now() + minutes * 60000, pause)
      else sleep.stop()
    },
    /** Opens the player with a lesson, at the given second. */
    openAt(PostID: number, second: number): Promise<void> {
      openedID = PostID
      firstSecond = second
      return list.openAt(PostID)
    },
    /** Does nothing until the sound has been loaded. */
    seek(seconds: number): void {
      if (!sound.value?.duration) return
      const to = Math.max(0, Math.min(seconds, sound.value.duration))
      sound.value.seek(to)
      reached(current.value!, to)
      // While the sound is playing, the next pause reports the position.
      if (!isPlaying.value) reportPosition()
    }
  }
}
export type LessonPlayer = ReturnType<typeof useLessonPlayer>
