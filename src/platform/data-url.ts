/** A picture as the service takes it within a request. */
export function readDataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    // The service knows pictures by this one name, whatever they are.
    reader.onload = () => resolve(`data:image/jpeg;base64,${(reader.result as string).split(',')[1]}`)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}
