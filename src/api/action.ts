/** What the service answers to every action. */
export interface Reply<Data = unknown> {
  Status: 'Success' | 'Failed'
  /** 0 when nothing is wrong */
  ErrCode: number
  /** text for the person */
  ErrMsg: string
  /** cause for the app */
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

/** `request.ts` offers itself here, so that the actions know nothing of the device. */
export function sendActionsWith(sender: Sender): void {
  send = sender
}

/**
 * Declares one action of the service that changes something. Its name and the `fixed` fields hold whatever the caller
 * hands over, which may come from a link. The call is rejected when the service refuses or cannot be reached;
 * `failureOf` tells why.
 */
export const action = <Params extends Parameters = Record<never, never>, Data = unknown>(
  endpoint: string,
  name: string,
  fixed?: Partial<Params> & { timeout?: number }
) => declare<Params, Data>(endpoint, name, fixed, false)

/**
 * The same for one that leaves everything as it is, or does no more the second time than the first, such as a deletion:
 * when its reply is lost, it is asked once more. Many a name misleads, so each action says here which it is.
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
