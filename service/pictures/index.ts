export function namedPicture(path: string): string | undefined { return undefined }
export function contentPicture(path: string): string | undefined { return undefined }
