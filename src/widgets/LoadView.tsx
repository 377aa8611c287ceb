import { isOffline, Refusal, RestError } from '../core/rest/apiResult'
import { AppButton } from './AppButton'
import { failureWords } from './failureWords'
import { Spinner } from './Spinner'

type LoadViewProps = {
  /** Given once loading has failed. */
  onRetry?: () => void
  /** What loading failed with; it gives the words. */
  failure?: unknown
  /** Said of a failure whose cause is not known. */
  message?: string
}

/** Stands in for what is loading, or what failed to load. */
export function LoadView({ onRetry, failure, message }: LoadViewProps) {
  return (
    // Out of sight its spinner rests: turning there, it makes a long list stutter.
    <div className="flex h-full min-h-96 [content-visibility:auto] flex-col items-center justify-center gap-16 p-24 text-center">
      {onRetry ? (
        <>
          <p className="medium-16 text-balance">{failureText(failure, message)}</p>
          <AppButton.outlined label={failureWords.retry} onTap={onRetry} className="w-auto px-24" />
        </>
      ) : (
        <Spinner />
      )}
    </div>
  )
}

/** What the service says to the owner, or the cause where it is known. A call keeps whether it failed offline. */
export function failureText(failure: unknown, otherwise = failureWords.failed): string {
  if (failure instanceof Refusal) return failure.words ?? otherwise
  const { kind, offline } =
    failure instanceof RestError ? failure : { kind: 'other', offline: isOffline() }
  if (kind === 'unanswered') return failureWords.maybeDone
  if (offline) return failureWords.offline
  return kind === 'connection' ? failureWords.silent : otherwise
}
