import type { App } from './app'

/** One-pixel pictures that differ in their colour, a number from 0 to 255. */
const pixel = (colour: number) => {
  const buffer = Buffer.from('R0lGODlhAQABAIAAAP///wAAACwAAAAAAQABAAACAkQBADs=', 'base64')
  buffer[13] = colour
  return { name: `${colour}.gif`, mimeType: 'image/gif', buffer }
}

/** The colour of such a picture in a data URL. */
export const colourOf = (dataUrl: string) => Buffer.from(dataUrl.split(',')[1]!, 'base64')[13]

/** Picks pictures from the album that opens at a tap on the button of this name. */
export async function pickPictures(app: App, colours: number[], button = '添加图片'): Promise<void> {
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByRole('button', { name: button, exact: true }).last().click()
  await (await chooser).setFiles(colours.map(pixel))
}
