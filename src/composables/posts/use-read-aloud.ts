import { shallowRef } from 'vue'
import type { PostDetail } from '../../api/posts/post'
import { onHide } from '../../platform/page-life'
import { Toast } from '../../utils/dialog-helpers'
import { attachment } from '../../utils/pictures'
import { useVoice } from '../use-voice'

/** Returns true if there is a recording of the post's text: it is in the first item. */
export const hasRecording = ({ PostContentList }: PostDetail) =>
  Boolean(PostContentList?.[0]?.MediaPath) && [1, 3].includes(PostContentList[0]!.ContentTypeID)

/** Reads posts aloud, until the screen is hidden. `PlayVoice` shows the controls. */
export function useReadAloud() {
  const voice = useVoice()
  /** the last post that `read` has started */
  const currentPost = shallowRef<PostDetail>()
  onHide(voice.release)

  function read(post: PostDetail): void {
    if (!hasRecording(post)) return Toast('暂无可播放内容', 0, 1000)
    if (voice.activeId.value === post.PostID) return
    currentPost.value = post
    voice.toggle(post.PostID, attachment(post.PostContentList[0]!.MediaPath))
  }
  return { ...voice, currentPost, read }
}
export type ReadAloud = ReturnType<typeof useReadAloud>
