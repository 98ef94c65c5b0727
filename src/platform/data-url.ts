/** A picture as the service takes it within a request: under the name of one kind, whatever it is. */
export function readDataUrl(file: Blob, kind: 'jpeg' | 'png' = 'jpeg'): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(`data:image/${kind};base64,${(reader.result as string).split(',')[1]}`)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}
