/*
 * Lets the owner search for an address, take his current position or confirm his own text, and
 * hands the result to the booking that opened the screen. Searches go to the booking as events,
 * and the areas it finds come back through its state, which this page subscribes to. Only the
 * typed text and the wait for a position are kept here. Each way of choosing closes the page.
 */
import { CircleX, LocateFixed } from 'lucide-react'
import { useState, useSyncExternalStore } from 'react'
import { usePage } from '../../toolkit/navigator'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { AppButton } from '../../widgets/AppButton'
import { CurrentPositionHelper } from '../../widgets/currentPositionHelper'
import { DebouncedTextField } from '../../widgets/DebouncedTextField'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { TrackingAnalytics } from '../trackingAnalytics'
import { chooseAddress, resolveAddress, type VisitBooking } from './visitAddress'

const SCREEN = 'select_address'

/** The owner says where the truck will be. The booking that opened the screen gets the address. */
export function LocationConfirmScreen({ booking }: { booking: VisitBooking }) {
  const page = usePage()
  const [text, setText] = useState('')
  const [locating, setLocating] = useState(false)
  // React compares snapshots by identity, so the booking must keep returning the same state object
  // until something changes. The controller does so by emitting a new object for each step.
  const { kind, areas } = useSyncExternalStore(booking.subscribe, () => booking.state)
  useOpened(() => TrackingAnalytics.trackScreenView(SCREEN, { vehicleId: '0' }))

  // Typing, clearing and retrying all come through here, so the field and the search never differ.
  // An empty text makes the controller show the known locations.
  const search = (text: string) => {
    setText(text)
    booking.add({ kind: 'SearchAreas', text })
  }
  const choose = (address: string) => {
    chooseAddress(booking, address)
    page.close()
  }
  const locate = async () => {
    // Aborts once the page has its result, so that a position found after the owner has left is
    // neither waited for nor used.
    const left = new AbortController()
    void page.result.then(() => left.abort())
    setLocating(true)
    const position = await CurrentPositionHelper.currentPosition(left.signal)
    if (left.signal.aborted) return
    // The page closes before the address is known, and resolveAddress finishes on its own signal,
    // writing to the booking rather than to this page. Without a position the page closes and the
    // booking keeps its address.
    page.close()
    if (position) await resolveAddress(booking, position)
  }

  // The owner's own words are offered only when no area is listed, also after a failed search.
  // Spaces around them don't count: " ab " has two characters and can't be confirmed, while "abc"
  // can.
  const canConfirm = text.trim().length >= 3 && booking.shownAreas.length === 0
  return (
    <PageFrame
      appBar={
        <>
          <AppBar
            onBack={() => {
              // Reported for the bar's back button only; choosing an address closes the page
              // without it.
              TrackingAnalytics.trackBackClick(SCREEN, { vehicleId: null })
              page.close()
            }}
          />
          <DebouncedTextField
            className="mx-16 mb-16 shrink-0"
            value={text}
            placeholder="Search address"
            aria-label="Search address"
            onChanged={search}
            trailing={
              text && (
                <AppButton.icon
                  label="Clear"
                  className="-my-1 -mr-16 text-muted"
                  onTap={() => search('')}
                >
                  <CircleX size={20} />
                </AppButton.icon>
              )
            }
          />
          <div className="h-16 shrink-0 bg-page" />
          <AppButton
            label="Use current location"
            leading={<LocateFixed size={20} />}
            className="medium-14 min-h-56 shrink-0 justify-start rounded-none border-b border-line px-16 text-brand"
            onTap={locating ? undefined : () => void locate()}
          />
        </>
      }
      footer={
        canConfirm && (
          <div className="border-t border-line p-16">
            <AppButton.filled label="Confirm Location" onTap={() => choose(text.trim())} />
          </div>
        )
      }
    >
      {locating || kind === 'BookingLoading' ? (
        <LoadView />
      ) : areas?.status === 'failed' ? (
        <LoadView failure={areas.failure} onRetry={() => search(text)} />
      ) : (
        booking.shownAreas.map(({ city, a: address }, i) => (
          <AppButton
            // biome-ignore lint/suspicious/noArrayIndexKey: a search replaces them all
            key={i}
            className="w-full flex-col items-start gap-0 rounded-none border-b border-line px-16 py-12 text-left text-ink"
            onTap={() => {
              TrackingAnalytics.trackClick('', 'address_select', { screen: SCREEN, vehicleId: '0' })
              choose(address ?? '')
            }}
          >
            <span className="medium-14">{city}</span>
            <span className="regular-14 text-grey">{address}</span>
          </AppButton>
        ))
      )}
    </PageFrame>
  )
}
