import { computed, ref } from 'vue'
import type { Reply } from '../../api/action'
import { showToast } from '../../platform/dialogs'
import { state } from '../../store'
import { Loading, Toast } from '../../utils/dialog-helpers'
import { maskMobileNumber } from '../../utils/member/mobile-number'
import { useSmsCountdown } from '../member/use-sms-countdown'

/** The popup for the SMS code that spending points or balance requires. `refusal` returns a reason against paying, if any. */
export function useSpendCode(
  send: () => Promise<Reply<unknown>>,
  pay: (AuthCode: string) => unknown,
  refusal: () => string | undefined = () => undefined
) {
  const codeMask = ref(false)
  const AuthCode = ref('')
  const phone = computed(() => maskMobileNumber(state.MobileNumber))
  const { second, startTimer } = useSmsCountdown()

  return {
    codeMask,
    AuthCode,
    phone,
    second,
    ask(): void {
      AuthCode.value = ''
      codeMask.value = true
    },
    done(): void {
      AuthCode.value = ''
      codeMask.value = false
    },
    async getTelCode(): Promise<void> {
      startTimer()
      const { Status } = await Loading(send(), '发送中...')
      if (Status === 'Success') showToast('已发送', { icon: 'success' })
    },
    goPayFun(): void {
      const message =
        refusal() ?? (AuthCode.value ? undefined : second.value === 60 ? '请先获取验证码' : '请输入验证码')
      if (message) Toast(message)
      else void pay(AuthCode.value)
    }
  }
}
export type SpendCode = ReturnType<typeof useSpendCode>
