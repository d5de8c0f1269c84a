import type { UploadFiles } from '@/api/request'
import { dropFile } from '@/platform/files'

/**
 * Sends a form by the call that fits its photos.
 *
 * @param photos the form's photo fields
 * @param plain the JSON call, for a form without any photo
 * @param withFiles the upload; `several` names the fields that carry more than one file, and is null without such
 */
export async function sendWithPhotos<T, U>(
  photos: UploadFiles,
  plain: () => Promise<T>,
  withFiles: (files: UploadFiles, several: string | null) => Promise<U>,
): Promise<T | U> {
  const filled = Object.entries(photos).filter(([, paths]) => paths.length > 0)
  if (!filled.length) return plain()
  const several = filled.filter(([, paths]) => paths.length > 1).map(([field]) => field)
  const answer = await withFiles(Object.fromEntries(filled), several.join() || null)
  filled.flatMap(([, paths]) => paths).forEach(dropFile)
  return answer
}
