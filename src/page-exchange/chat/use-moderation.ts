import { ref, shallowRef, watch } from 'vue'
import type { Reply } from '../../api/action'
import {
  blockMember,
  cancelForbid,
  forbidMember,
  kickOutMember,
  removeGroupMessagesByAdmin
} from '../../api/talk/chatgroup'
import type { ChatMessage, MessageSendReply } from '../../api/talk/message'
import { useSubmission } from '../../composables/use-submission'
import { isSame } from '../../utils/talk/consult-queue'
import { Toast, ask } from '../../utils/dialog-helpers'
import type { GroupChat } from './use-group-chat'

/** For how long a member can be muted; the place of a text, from 1, is its `ForbidTimeID`. */
export const speackList = ['5分钟', '30分钟', '1天', '3天', '1周', '永久']

/** What an admin does from the list of messages. */
export function useModeration({ ChatGroupID, chat, isAdmin }: GroupChat) {
  const { tools, conversation, side } = chat
  const { submit } = useSubmission({ repeats: true })
  /** whose sender is about to be muted */
  const curforbidInfo = shallowRef<ChatMessage>()
  const chosenForbidTimeID = ref(0)
  /** several messages are being chosen to be removed for everybody */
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
  /** What comes in moves the buttons: a finger right after it was meant for another message. A mouse is clicked by intent. */
  function aim(event: MouseEvent): void {
    const isFinger = (event as Partial<PointerEvent>).pointerType !== 'mouse'
    if (isFinger && performance.now() - movedAt < 500) event.stopPropagation()
  }

  /** Asks first, where there is a question. The reply is told to the group with the member whom it concerns. */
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
    aim,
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
      // a second tap, on what is on its way out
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
