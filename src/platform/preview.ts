import { lateOverlay } from './overlays'

/** Shows photos full-screen, beginning with the one at this position. `failed` is said when one can't be loaded. */
export const previewPhotos = (photos: readonly string[], at = 0, failed?: string) =>
  lateOverlay(() => import('@/components/photos/PhotoPreview.vue'), { photos, at, failed })
