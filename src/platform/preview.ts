import { lateOverlay } from './overlays'

/** Shows photos full-screen, beginning with the one at this position. */
export const previewPhotos = (photos: readonly string[], at = 0) =>
  lateOverlay(() => import('@/components/PhotoPreview.vue'), { photos, at })
