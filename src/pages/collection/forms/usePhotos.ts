import { reactive } from 'vue'
import type { StoredPhotos } from '@/api/collection'
import { uploadFile } from '@/api/community'
import { fileAt } from '@/platform/files'
import { withProgress } from '@/platform/toast'

const sourceOf = (stored: string) => stored.startsWith('data:image') ? stored : `data:image/jpeg;base64,${stored}`

export type Photos = ReturnType<typeof usePhotos>

/** The photos of a site: those that the record holds, and new ones, which go up just before the record does. */
export function usePhotos(max: number, { img1, img2, img3 }: StoredPhotos = {}) {
  const serverPaths = new Map<string, string>()
  const saved = new Set<string>()

  async function serverPathOf(photo: string, onSent: (share: number) => void) {
    const path = serverPaths.get(photo) ?? await uploadFile(photo, undefined, onSent).catch((cause: unknown) => {
      throw new Error('上传失败', { cause })
    })
    serverPaths.set(photo, path)
    return path
  }

  const photos = reactive({
    max,
    shown: [img1, img2, img3].flatMap(stored => stored ? [sourceOf(stored)] : []),

    /** Lets `save` name the photos that the record doesn't have yet. However often it fails, each goes up once. */
    async sendWith(save: (zImagePath: string[]) => Promise<unknown>): Promise<void> {
      const added = photos.shown.filter(photo => fileAt(photo) && !saved.has(photo))
      const paths: string[] = []
      await withProgress(async onSent => {
        for (const photo of added) paths.push(await serverPathOf(photo, share => onSent((paths.length + share) / added.length)))
      })
      await save(paths)
      added.forEach(photo => saved.add(photo))
    },
  })

  return photos
}
