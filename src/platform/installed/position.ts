import { Geolocation } from '@capacitor/geolocation'
import { phoneKind } from '../phone'

/** The codes that browsers use for these errors. All other errors mean that the phone does not allow the position. */
const codes: Record<string, number> = { 'OS-PLUG-GLOC-0002': 2, 'OS-PLUG-GLOC-0010': 3 }

async function locateIphone(options: PositionOptions) {
  try {
    return await Geolocation.getCurrentPosition(options)
  } catch (error) {
    const code = codes[(error as { code: string }).code] ?? 1
    throw Object.assign(new Error(), { code, PERMISSION_DENIED: 1, TIMEOUT: 3 })
  }
}

// An iPhone's web view would ask every day whether "localhost" may use the position.
export const locate = phoneKind === 'ios' ? locateIphone : undefined
