import { computed, ref, shallowRef } from 'vue'
import type { CropCategory } from '../../api/farm/category'
import type { TeacherInfo } from '../../api/member/member'
import { state } from '../../store'
import { confirmSeekFun } from '../../utils/talk/consult-start'
import { Toast } from '../../utils/dialog-helpers'
import { toLoginFun } from '../../utils/member/session'

/** A free consultation with a teacher, about one of the crops that he serves: with several, `CropPopup` asks for it while `showSign` is set. */
export function useTeacherSeek(teacher: () => Partial<TeacherInfo> | undefined) {
  const showSign = ref(false)
  /** whom he asks, also when a lesson by another teacher begins meanwhile */
  const asked = shallowRef<Partial<TeacherInfo>>()
  const crops = computed(() => asked.value?.ServeCategoryList ?? [])

  function seek(): void {
    if (!state.MemberID) return toLoginFun()
    asked.value = teacher()
    const count = asked.value?.ServeCategoryCount || 0
    const only = crops.value[0]?.ChildList?.[0]
    if (count > 1) showSign.value = true
    else if (count && only) void start(only)
    else Toast('该老师暂无服务作物')
  }
  async function start({ CategoryID }: CropCategory): Promise<void> {
    if (!CategoryID) return Toast('请选择要咨询的作物名称')
    if (await confirmSeekFun({ CategoryID, TeacherID: asked.value?.TeacherID })) showSign.value = false
  }
  return { showSign, crops, seek, start }
}
