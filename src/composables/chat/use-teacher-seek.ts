import { computed, ref, shallowRef } from 'vue'
import type { CropCategory } from '../../api/farm/category'
import type { TeacherInfo } from '../../api/member/member'
import { state } from '../../store'
import { confirmSeekFun } from '../../utils/chat/consult-start'
import { Toast } from '../../utils/dialog-helpers'
import { toLoginFun } from '../../utils/member/session'

/** Starts a free consultation with a teacher. If he serves several crops, `showSign` opens `CropPopup` to ask for one. */
export function useTeacherSeek(teacher: () => Partial<TeacherInfo> | undefined) {
  const showSign = ref(false)
  /** the teacher at the time of the tap: the player may go on to a lesson by another one */
  const askedTeacher = shallowRef<Partial<TeacherInfo>>()
  const crops = computed(() => askedTeacher.value?.ServeCategoryList ?? [])

  function seek(): void {
    if (!state.MemberID) return toLoginFun()
    askedTeacher.value = teacher()
    const count = askedTeacher.value?.ServeCategoryCount || 0
    const only = crops.value[0]?.ChildList?.[0]
    if (count > 1) showSign.value = true
    else if (count && only) void start(only)
    else Toast('该老师暂无服务作物')
  }
  async function start({ CategoryID }: CropCategory): Promise<void> {
    if (!CategoryID) return Toast('请选择要咨询的作物名称')
    if (await confirmSeekFun({ CategoryID, TeacherID: askedTeacher.value?.TeacherID })) showSign.value = false
  }
  return { showSign, crops, seek, start }
}
