import { version } from '../../package.json'
import { bindClient, getAppVersion, unbindClient } from '../../src/api/member/client'
import { answer } from '../host/answer'

answer(bindClient, ({ ClientSign, PushClientID }, { world }) => {
  const client = world.clients.find(({ sign }) => sign === ClientSign) ?? world.addClient(ClientSign)
  client.PushClientID = PushClientID || client.PushClientID
  return { ClientID: client.ClientID }
})

answer(unbindClient, ({ ClientID }, { world }) => {
  const client = world.clients.find(each => each.ClientID === Number(ClientID))
  if (client) Object.assign(client, { MemberID: 0, PushClientID: '' })
})

answer(getAppVersion, () => ({
  AppVersion: { Version: version, IsForceUpdate: 0, DownloadUrl: 'https://download.example.com/verdaqo.apk' }
}))
