import { toast } from '@/platform/toast'
import { failureText } from '@/units/failure'
import { useIsGone } from './useIsGone'

/** Gives the way to say that something could not be read. A page that is closed says nothing more. */
export function useFailure() {
  const isGone = useIsGone()

  return function fail(failure: unknown, otherwise: string, duration?: number) {
    if (!isGone()) toast(failureText(failure, otherwise), duration)
  }
}
