/**
 * Photos and documents chosen by the user. A page holds and hands on only a short path text; the file itself stays
 * here, as a file, until the app ends or the path is let go.
 */
const files = new Map<string, File>()

export function keepFile(file: File): string {
  const path = URL.createObjectURL(file)
  files.set(path, file)
  return path
}

export const fileAt = (path: string) => files.get(path)

export function dropFile(path: string) {
  URL.revokeObjectURL(path)
  files.delete(path)
}
