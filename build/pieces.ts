import { normalizePath, type Rolldown } from 'vite'
import { fileURLToPath } from 'node:url'

/** Features so small that a request costs more than their code: they share one piece. */
const small = [
  'access', 'account', 'emergency', 'evaluation', 'labels', 'performance', 'qrcodes', 'reports', 'screening', 'snapshots',
  'unlinked',
]

/** These bring a library that few need, and come only when they are used. */
const heavy = /\/(detector|safeHtml|PickerSheet|PhotoPreview|UpdatePopup|MapView|BuildingPage|PlacePickerPage)\.(ts|vue)/

const root = normalizePath(fileURLToPath(new URL('..', import.meta.url)))
const pathOf = (id: string) => normalizePath(id).replace(root, '')
const light = (place: RegExp) => (id: string) => place.test(pathOf(id)) && !heavy.test(pathOf(id))

/**
 * The few files that the app's code is packed into: on a weak line each request costs as much as 30 KB. A piece takes
 * along all that its modules import, unless a piece above it has that already; what none takes is packed by the bundler.
 */
export const pieces: Rolldown.CodeSplittingGroup[] = [
  { name: 'start', tags: ['$initial'] },
  { name: 'shared', test: light(/^src\/(?!domain|pages)|~icons\/|\/vant\/es\/swipe(-item)?\//) },
  { name: 'domain', test: light(/^src\/domain\//) },
  { name: 'cleaner', test: /safeHtml/ },
  {
    debugName: 'features',
    test: light(/^src\/pages\//),
    name(id) {
      const feature = pathOf(id).split('/')[2]!
      return small.includes(feature) ? 'small' : feature
    },
  },
  { name: 'map', test: /MapView|BuildingPage|PlacePickerPage/ },
]
