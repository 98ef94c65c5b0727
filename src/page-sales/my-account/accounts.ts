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

/**
 * Returns a function that loads one page of a list. `Count` may mean the entries on this page or in the whole list:
 * only a value below 10 shows that this is the last page.
 */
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

/** The differences between the two accounts. */
interface Account {
  title: string
  withdrawals: (query: Parameters<typeof getProfitWithdrawals>[0]) => Promise<ListPage<WithdrawRecord>>
  cancelWithdrawal: typeof cancelProfitWithdrawal
  transactions: (query: Parameters<typeof getProfitTransactions>[0]) => Promise<ListPage<AccountTransaction>>
  /** the status ids of rejected and cancelled withdrawals */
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
/** Returns the newest withdrawals of all statuses: a new one may have been reviewed at once. */
export const newestWithdrawals = async (pageType?: string) =>
  (await accountOf(pageType).withdrawals({ ...noFilter(), WithdrawStatusID: 0, PageID: 1, PageSize: 10 })).items
export const accountOf = (pageType?: string) => accounts[pageType === 'MyAccount' ? 'MyAccount' : 'RechargeAccount']

/** What the recharge account requires to identify its holder. */
export interface AuthenticationType {
  IdentificationID?: number | string
  /** 2: the identity number is required, too */ person?: number
  enterprise?: number
}

/** The first values of the identity form. They are not passed in the route, because the address bar would show them. */
let prefilled = { IdentityName: '', LicenseNumber: '' }
export const prefillIdentity = (identity: Partial<typeof prefilled>) => {
  prefilled = { IdentityName: identity.IdentityName ?? '', LicenseNumber: identity.LicenseNumber ?? '' }
}
export function takeIdentity(): typeof prefilled {
  const taken = prefilled
  prefillIdentity({})
  return taken
}
