import {
  cancelChargedWithdrawal,
  cancelProfitWithdrawal,
  getChargedTransactions,
  getChargedWithdrawals,
  getProfitTransactions,
  getProfitWithdrawals,
  type AccountKind,
  type AccountTransaction,
  type WithdrawFilter,
  type WithdrawRecord
} from '../../api/money/balance'
import type { ListPage } from '../../composables/use-paged-list'

/** Reads a list by its pages. `Count` tells of the page or of all, as it comes: only below ten it says that no more will follow. */
export const pagesOf =
  <Query, Data extends { Count?: unknown }, Entry>(
    read: (query: Query) => Promise<{ Data: Data }>,
    itemsOf: (data: Data) => Entry[] | undefined
  ) =>
  async (query: Query): Promise<ListPage<Entry>> => {
    const { Data } = await read(query)
    return { items: itemsOf(Data), isLast: parseInt(String(Data.Count)) < 10 }
  }

export const noFilter = (): WithdrawFilter => ({
  AddStartDate: '',
  AddEndDate: '',
  MinWithdrawAmount: '',
  MaxWithdrawAmount: ''
})

/** In what the two accounts differ. */
interface Account {
  title: string
  withdrawals: (query: Parameters<typeof getProfitWithdrawals>[0]) => Promise<ListPage<WithdrawRecord>>
  cancelWithdrawal: typeof cancelProfitWithdrawal
  transactions: (query: Parameters<typeof getProfitTransactions>[0]) => Promise<ListPage<AccountTransaction>>
  /** the numbers of a withdrawal that was rejected, and of one that was cancelled */
  rejected: number
  cancelled: number
}
const accounts: Record<AccountKind, Account> = {
  MyAccount: {
    title: '分润账户',
    rejected: 4,
    cancelled: 5,
    cancelWithdrawal: cancelProfitWithdrawal,
    withdrawals: pagesOf(getProfitWithdrawals, ({ WithdrawList }) => WithdrawList),
    transactions: pagesOf(getProfitTransactions, ({ TransactionList }) => TransactionList)
  },
  RechargeAccount: {
    title: '充值账户',
    rejected: 5,
    cancelled: 4,
    cancelWithdrawal: cancelChargedWithdrawal,
    withdrawals: pagesOf(getChargedWithdrawals, ({ List }) => List),
    transactions: pagesOf(getChargedTransactions, ({ List }) => List)
  }
}
/** A new one is among them, also when its review is over already. */
export const newestWithdrawals = async (pageType?: string) =>
  (await accountOf(pageType).withdrawals({ ...noFilter(), WithdrawStatusID: 0, PageID: 1, PageSize: 10 })).items
export const accountOf = (pageType?: string) => accounts[pageType === 'MyAccount' ? 'MyAccount' : 'RechargeAccount']

/** What the stored-value account asks of its holder. */
export interface AuthenticationType {
  IdentificationID?: number | string
  /** 2: his number too */ person?: number
  enterprise?: number
}

/** What a form of the holder's identity begins with. It is handed over here, since an address would keep it. */
let known = { IdentityName: '', LicenseNumber: '' }
export const prefillIdentity = (identity: Partial<typeof known>) => {
  known = { IdentityName: identity.IdentityName ?? '', LicenseNumber: identity.LicenseNumber ?? '' }
}
export function takeIdentity(): typeof known {
  const taken = known
  prefillIdentity({})
  return taken
}
