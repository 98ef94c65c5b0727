/*
 * Keeps one entry per ClientSign in `world.clients`, so binding again returns the same ClientID,
 * and unbinding clears the entry but leaves it in the list.
 */
import { bindClient, getAppVersion, unbindClient } from '../src/api/client'
import { answer } from './host/answer'

answer(bindClient, ({ ClientSign, PushClientID }, { world }) => {
  let client = world.clients.find(({ sign }) => sign === ClientSign)
  if (!client) {
    // Ids follow the length of the list, which works because no entry is removed here.
    client = { ClientID: world.clients.length + 1, sign: ClientSign, PushClientID: '', MemberID: 0 }
    world.clients.push(client)
  }
  // An empty PushClientID keeps the stored one.
  client.PushClientID = PushClientID || client.PushClientID
  return { ClientID: client.ClientID }
})

answer(unbindClient, ({ ClientID }, { world }) => {
  const client = world.clients.find(known => known.ClientID === Number(ClientID))
  if (client) Object.assign(client, { MemberID: 0, PushClientID: '' })
})

answer(getAppVersion, () => ({ AppVersion: { Version: '1.0.15', IsForceUpdate: 0, DownloadUrl: 'https://download.example.com/verdaqo.apk' } }))
