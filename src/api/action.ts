/** The service's reply to any action. */
export interface Reply<Data = unknown> {
  Status: 'Success' | 'Failed'
  /** 0 unless something went wrong */
  ErrCode: number
  /** text for the user */
  ErrMsg: string
  /** machine-readable cause, such as "MemberID_Is_Null" */
  Reason: string
  Data: Data
}

type Parameters = object
type Sender = (endpoint: string, body: Record<string, unknown>, isRepeatable: boolean) => Promise<unknown>

export interface Action<Params extends Parameters, Data> {
  (params?: Params): Promise<Reply<Data>>
  readonly endpoint: string
  readonly action: string
}

export const actions: Action<never, unknown>[] = []
let send: Sender = () => Promise.reject(new Error('no request client'))

/** `request.ts` registers its sender here, because this folder must not depend on the browser. */
export function sendActionsWith(sender: Sender): void {
  send = sender
}

/**
 * Declares an action that must not be sent twice. The action's name and the `fixed` fields override the caller's
 * parameters, because these may come from a link. The returned function throws after a network error or a refusal;
 * `failureOf` returns the reason. `request.ts` lists the actions whose refusals are returned instead.
 */
export const action = <Params extends Parameters = Record<never, never>, Data = unknown>(
  endpoint: string,
  name: string,
  fixed?: Partial<Params> & { timeout?: number }
) => declare<Params, Data>(endpoint, name, fixed, false)

/**
 * Declares an action that can safely be sent twice, because it only reads data or has no further effect the second time
 * (such as a deletion). If the reply is lost, the request is sent once more.
 */
export const repeatable = <Params extends Parameters = Record<never, never>, Data = unknown>(
  endpoint: string,
  name: string,
  fixed?: Partial<Params> & { timeout?: number }
) => declare<Params, Data>(endpoint, name, fixed, true)

function declare<Params extends Parameters, Data>(
  endpoint: string,
  name: string,
  fixed: object | undefined,
  isRepeatable: boolean
): Action<Params, Data> {
  const call = (params?: Params) =>
    send(endpoint, { ...params, ...fixed, Action: name }, isRepeatable) as Promise<Reply<Data>>
  const declared = Object.assign(call, { endpoint, action: name })
  actions.push(declared as unknown as Action<never, unknown>)
  return declared
}
