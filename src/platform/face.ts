import { getSystemInfo, simulatedPhone } from './system'

/** The face check: the person in front of the phone is the one of the identity card. */

/** A browser cannot check a face. */
export const hasFaceCheck = Boolean(simulatedPhone)

/** What the check wants to know of the device. */
export const getFaceMetaInfo = () => {
  const { deviceId, deviceModel, osName, osVersion, appVersion } = getSystemInfo()
  return { deviceId, deviceModel, osName, osVersion, appVersion }
}

/** Prepares a check. A rejection's text says what is wrong with the person's data. */
export async function startFaceCheck({
  idCard
}: {
  realName: string
  idCard: string
  metaInfo: object
}): Promise<{ certifyId?: string }> {
  return { certifyId: await (await simulatedPhone!()).startFaceCheck(idCard) }
}

/** Completes with the reason why the person was not recognised, or with the empty text when he was. */
export async function runFaceCheck(certifyId: string): Promise<string> {
  return (await simulatedPhone!()).faceCheck(certifyId)
}
