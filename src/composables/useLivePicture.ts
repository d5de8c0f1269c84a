import { computed, onMounted, onUnmounted, ref, type Ref } from 'vue'
import { openCamera } from '@/platform/camera'

/** off: by a call of `stop`. away: while the app is in the background. The last three are troubles. */
type State = 'off' | 'starting' | 'live' | 'away' | 'refused' | 'missing' | 'broken'

const statesOf: Record<string, State> = { NotAllowedError: 'refused', NotFoundError: 'missing' }
const troubles: Partial<Record<State, string>> = {
  refused: '请在系统设置中允许使用相机',
  missing: '没有可用的相机',
  broken: '相机无法使用，请重试！',
}

const release = (camera?: MediaStream) => camera?.getTracks().forEach(track => track.stop())

/** Shows the camera's picture on `screen` for as long as the component lives and the app is in the foreground. */
export function useLivePicture(screen: Readonly<Ref<HTMLVideoElement | null>>, width: number) {
  const state = ref<State>('starting')
  let camera: MediaStream | undefined
  /** Counts the stops: a camera that opens after one is wanted no longer. */
  let turn = 0

  function stop(then: State = 'off') {
    turn++
    release(camera)
    camera = undefined
    state.value = then
  }

  async function start() {
    stop('starting')
    const mine = turn
    try {
      const opened = await openCamera(width)
      if (mine !== turn) return release(opened)
      camera = opened
      opened.getVideoTracks()[0]!.onended = () => stop('broken') // another app has taken it
      screen.value!.srcObject = opened
      await screen.value!.play()
      if (mine === turn) state.value = 'live'
    } catch (error) {
      if (mine === turn) stop(statesOf[(error as Error).name] ?? 'broken')
    }
  }

  function followApp() {
    if (document.hidden) {
      if (camera) stop('away')
    } else if (state.value === 'away' || state.value === 'broken') {
      void start()
    }
  }

  onMounted(() => {
    document.addEventListener('visibilitychange', followApp)
    void start()
  })
  onUnmounted(() => {
    document.removeEventListener('visibilitychange', followApp)
    stop()
  })

  return {
    isLive: computed(() => state.value === 'live'),
    isStarting: computed(() => state.value === 'starting'),
    /** In words for the user. */
    trouble: computed(() => troubles[state.value]),
    start,
    stop: () => stop(),
  }
}
