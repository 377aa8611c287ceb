/*
 * Supplies the building blocks that the booking form's cards share: the framed card, the field
 * label that turns red on an error, and a wrapper that shows a list's loading state. The wrapper
 * follows the status kept by the booking controller.
 */
import type { ReactNode, Ref } from 'react'
import { AppButton } from '../../widgets/AppButton'
import { failureText } from '../../widgets/LoadView'
import { Spinner } from '../../widgets/Spinner'
import type { Loaded } from './escalationBookingController'

type EscalationFormCardProps = { ref?: Ref<HTMLElement>; title: ReactNode; children: ReactNode }

export const EscalationFormCard = ({ ref, title, children }: EscalationFormCardProps) => (
  <section ref={ref} className="mx-16 rounded-12 border border-line bg-white p-16">
    <h2 className="semiBold-16">{title}</h2>
    {children}
  </section>
)

export const FieldLabel = ({ text, isWrong }: { text: string; isWrong: boolean }) => (
  <p className={`medium-14 mt-16 mb-8 ${isWrong ? 'text-wrong' : 'text-muted'}`}>{text}</p>
)

/**
 * The children are built by the caller whatever the status is, even when they aren't shown.
 * Callers can map over list.items without a check because it is an array in each status.
 */
type LoadedListProps<Item> = {
  list: Loaded<Item>
  /** What failed to load, as in "The days". */
  name: string
  onRetry: () => void
  children: ReactNode
}

/** Stands in for a list until it is there. */
export function LoadedList<Item>({ list, name, onRetry, children }: LoadedListProps<Item>) {
  switch (list.status) {
    case 'none':
      return null
    // A list nobody has asked for takes up no room, not even a spinner's.
    case 'loading':
      return (
        <div className="flex min-h-80 items-center justify-center">
          <Spinner className="size-24 text-brand" />
        </div>
      )
    case 'loaded':
      return children
    case 'failed':
      return (
        <div className="flex min-h-80 items-center gap-12">
          <p role="alert" className="regular-14 grow">
            {failureText(list.failure, `${name} could not be loaded`)}
          </p>
          <AppButton label="Retry" className="medium-14 min-h-44 px-8 text-brand" onTap={onRetry} />
        </div>
      )
  }
}
