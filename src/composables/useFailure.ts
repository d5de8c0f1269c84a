import { notice, toast } from '@/platform/toast'
import { failureText, UNSURE } from '@/units/failure'
import { useIsGone } from './useIsGone'

/**
 * Gives the way to say that something could not be read. A page that is closed says nothing more. Nor is a doubt about a
 * write talked over: the line that lost its answer mostly fails the next reads too.
 */
export function useFailure() {
  const isGone = useIsGone()

  return function fail(failure: unknown, otherwise: string, duration?: number) {
    if (!isGone() && !notice.text.startsWith(UNSURE)) toast(failureText(failure, otherwise), duration)
  }
}
