import { getSystemInfo, simulatedPhone } from './system'

/** False in a plain browser, which has no face check. */
export const hasFaceCheck = Boolean(simulatedPhone)

/** Returns the device data that the face check needs. */
export const getFaceMetaInfo = () => {
  const { deviceId, deviceModel, osName, osVersion, appVersion } = getSystemInfo()
  return { deviceId, deviceModel, osName, osVersion, appVersion }
}

/** Prepares a face check. Throws an error with the reason if the user's data is wrong. */
export async function prepareFaceCheck({
  idCard
}: {
  realName: string
  idCard: string
  metaInfo: object
}): Promise<{ certifyId?: string }> {
  return { certifyId: await (await simulatedPhone!()).prepareFaceCheck(idCard) }
}

/** Runs the face check. Returns the reason of a failure, or an empty text after a success. */
export async function runFaceCheck(certifyId: string): Promise<string> {
  return (await simulatedPhone!()).faceCheck(certifyId)
}
