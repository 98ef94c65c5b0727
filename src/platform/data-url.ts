/** Returns a picture as a data URL. The service expects `kind` as its type, whatever the file's own type is. */
export function readDataUrl(file: Blob, kind: 'jpeg' | 'png' = 'jpeg'): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(`data:image/${kind};base64,${(reader.result as string).split(',')[1]}`)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}
