import { ref, shallowRef, watch } from 'vue'
import type { Reply } from '../../api/action'
import {
  blockMember,
  cancelForbid,
  forbidMember,
  kickOutMember,
  removeGroupMessagesByAdmin
} from '../../api/chat/chatgroup'
import type { ChatMessage, MessageSendReply } from '../../api/chat/message'
import { useSubmission } from '../../composables/use-submission'
import { isSame } from '../../utils/is-same'
import { Toast, ask } from '../../utils/dialog-helpers'
import type { GroupChat } from './use-group-chat'

/** How long a member can be muted. The first duration has the `ForbidTimeID` 1. */
export const speackList = ['5分钟', '30分钟', '1天', '3天', '1周', '永久']

/** An admin's actions on messages and their senders. */
export function useModeration({ ChatGroupID, chat, isAdmin }: GroupChat) {
  const { tools, conversation, side } = chat
  const { submit } = useSubmission({ repeats: true })
  /** message whose sender is to be muted, while the popup is open */
  const curforbidInfo = shallowRef<ChatMessage>()
  const chosenForbidTimeID = ref(0)
  /** the admin is selecting messages to remove for everybody */
  const isAdminSelected = ref(false)
  watch(tools.isMultiple, isOn => {
    if (!isOn) isAdminSelected.value = false
  })

  const canModerate = (message: ChatMessage) =>
    isAdmin.value &&
    isSame(message.ChatGroupMemberStatusID, 2) &&
    !tools.isMultiple.value &&
    !side.isOwn(message) &&
    !isSame(message.GroupRoleID, 1)

  let movedAt = -Infinity
  watch(
    () => conversation.messages.length,
    () => {
      movedAt = performance.now()
    }
  )
  /** Ignores a tap right after new messages have moved the buttons: it was meant for another message. */
  function ignoreMisplacedTap(event: MouseEvent): void {
    const isFinger = (event as Partial<PointerEvent>).pointerType !== 'mouse'
    if (isFinger && performance.now() - movedAt < 500) event.stopPropagation()
  }

  /** Asks the question, if any, and sends the request. `concerned` names the affected member in the record for the group. */
  async function operate<Form extends object>(
    question: string,
    form: Form,
    send: (form: Form & { ChatGroupID: string }) => Promise<Reply<MessageSendReply>>,
    concerned: Partial<ChatMessage> = {}
  ): Promise<boolean> {
    if (question && !(await ask(question))) return false
    const reply = await submit('处理中...', { ...form, ChatGroupID }, send)
    if (reply?.Data) chat.settle({ ...reply.Data, ...concerned })
    return Boolean(reply)
  }

  const removeMessages = (question: string, ChatGroupMessageIDList: number[]) =>
    operate(question, { ChatGroupMessageIDList }, removeGroupMessagesByAdmin)

  return {
    curforbidInfo,
    chosenForbidTimeID,
    isAdminSelected,
    canModerate,
    ignoreMisplacedTap,
    changeForbid(message: ChatMessage) {
      const CancelMemberID = message.MemberID
      if (!isSame(message.MessageSender?.IsForbid, 1)) {
        curforbidInfo.value = message
        chosenForbidTimeID.value = 0
        return
      }
      void operate('确定取消禁言？', { CancelMemberID }, cancelForbid, { CancelMemberID })
    },
    async forbid(ForbidTimeID: number) {
      const message = curforbidInfo.value
      // a second tap while the popup is closing
      if (!message) return
      chosenForbidTimeID.value = ForbidTimeID
      const ForbidMemberID = message.MemberID
      if (!(await operate('', { ForbidMemberID, ForbidTimeID }, forbidMember, { ForbidMemberID }))) return
      curforbidInfo.value = undefined
      Toast('禁言成功', 1)
    },
    kickOut({ MemberID: KickoutMemberID, MessageSender }: ChatMessage) {
      const question = `确定移出成员${MessageSender?.Nickname}？`
      void operate(question, { KickoutMemberID }, kickOutMember, { KickoutMemberID })
    },
    block({ MemberID: BlockMemberID, MessageSender }: ChatMessage) {
      const question = `确定拉黑成员${MessageSender?.Nickname}？`
      void operate(question, { BlockMemberID }, blockMember, { BlockMemberID })
    },
    removeOne: (message: ChatMessage) => {
      void removeMessages('确定删除该条消息？', [conversation.keyOf(message)])
    },
    selectSeveral() {
      isAdminSelected.value = tools.isMultiple.value = true
    },
    async delRecordFun() {
      const chosen = tools.selectIDList.value
      const question = '确定删除所选消息？'
      if (!chosen.length) return Toast('请选择要删除的消息')
      if (isAdmin.value) await removeMessages(question, chosen)
      else if (await ask(question)) await side.removeMessages!(chosen)
    }
  }
}
