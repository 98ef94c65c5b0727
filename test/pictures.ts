import type { Locator } from 'playwright-core'
import type { App } from './app'

/** Returns a picture of one pixel in the given colour, a number from 0 to 255. */
const pixel = (colour: number) => {
  const buffer = Buffer.from('R0lGODlhAQABAIAAAP///wAAACwAAAAAAQABAAACAkQBADs=', 'base64')
  buffer[13] = colour
  return { name: `${colour}.gif`, mimeType: 'image/gif', buffer }
}

/** Returns the colour of such a picture from its data URL. */
export const colourOf = (dataUrl: string) => Buffer.from(dataUrl.split(',')[1]!, 'base64')[13]

/** Picks pictures from the album, which a tap on `button` opens. */
export async function pickPictures(app: App, colours: number[], button: string | Locator = '添加图片'): Promise<void> {
  const chooser = app.page.waitForEvent('filechooser')
  await (typeof button === 'string' ? app.screen.getByRole('button', { name: button }) : button).click()
  await (await chooser).setFiles(colours.map(pixel))
}
