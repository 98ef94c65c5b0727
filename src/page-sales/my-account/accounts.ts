import {
  cancelChargedWithdrawal, cancelProfitWithdrawal, getChargedTransactions, getChargedWithdrawals, getProfitTransactions, getProfitWithdrawals, type AccountKind
} from '../../api/balance'

/** In what the two accounts differ. */
interface Account {
  title: string
  withdrawals: (query: Parameters<typeof getProfitWithdrawals>[0]) => Promise<{ items: Awaited<ReturnType<typeof getChargedWithdrawals>>['Data']['List']; count?: number }>
  cancelWithdrawal: typeof cancelProfitWithdrawal
  transactions: (query: Parameters<typeof getProfitTransactions>[0]) => Promise<{ items: Awaited<ReturnType<typeof getChargedTransactions>>['Data']['List']; count?: number }>
  /** the numbers of a withdrawal that was rejected, and of one that was cancelled */
  rejected: number
  cancelled: number
}
const accounts: Record<AccountKind, Account> = {
  MyAccount: {
    title: '分润账户', rejected: 4, cancelled: 5, cancelWithdrawal: cancelProfitWithdrawal,
    withdrawals: async query => {
      const { Data } = await getProfitWithdrawals(query)
      return { items: Data.WithdrawList, count: Data.Count }
    },
    transactions: async query => {
      const { Data } = await getProfitTransactions(query)
      return { items: Data.TransactionList, count: Data.Count }
    }
  },
  RechargeAccount: {
    title: '充值账户', rejected: 5, cancelled: 4, cancelWithdrawal: cancelChargedWithdrawal,
    withdrawals: async query => {
      const { Data } = await getChargedWithdrawals(query)
      return { items: Data.List, count: Data.Count }
    },
    transactions: async query => {
      const { Data } = await getChargedTransactions(query)
      return { items: Data.List, count: Data.Count }
    }
  }
}
export const accountOf = (pageType?: string) => accounts[pageType === 'MyAccount' ? 'MyAccount' : 'RechargeAccount']

/** What the stored-value account asks of its holder. */
export interface AuthenticationType { IdentificationID?: number | string; /** 2: his number too */ person?: number; enterprise?: number }

/** What a form of the holder's identity begins with. It is handed over here, since an address would keep it. */
let known = { IdentityName: '', LicenseNumber: '' }
export const prefillIdentity = (identity: Partial<typeof known>) => { known = { IdentityName: identity.IdentityName ?? '', LicenseNumber: identity.LicenseNumber ?? '' } }
export function takeIdentity(): typeof known {
  const taken = known
  prefillIdentity({})
  return taken
}
