import { AppButton } from './AppButton'
import { Spinner } from './Spinner'

type LoadViewProps = {
  /** Given once loading has failed. */
  onRetry?: () => void
  message?: string
}

/** Stands in for what is loading, or what failed to load. */
export function LoadView({ onRetry, message = 'Some error occurred!' }: LoadViewProps) {
  return (
    // Out of sight its spinner rests: turning there, it makes a long list stutter.
    <div className="flex h-full min-h-96 [content-visibility:auto] flex-col items-center justify-center gap-16 p-24 text-center">
      {onRetry ? (
        <>
          <p className="medium-16">{message}</p>
          <AppButton.outlined label="Retry" onTap={onRetry} className="w-auto px-24" />
        </>
      ) : (
        <Spinner />
      )}
    </div>
  )
}
