import { useState } from 'react'
import { usePage } from '../../toolkit/navigator'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { SearchField } from '../../widgets/SearchField'
import type { EscalationCity, EscalationState } from '../api/escalations'
import { bookingEvents } from './bookingEvents'
import { EscalationBookingController } from './escalationBookingController'
import { LoadedList } from './formParts'

/** A list of states, or of the chosen state's cities, with a search. */
export function LocationPickerSheet({ type }: { type: 'state' | 'city' }) {
  const page = usePage()
  const booking = useHolder(EscalationBookingController)
  const { states, cities } = useHolderState(booking)
  const [text, setText] = useState('')
  const title = type === 'state' ? 'Select State' : 'Select City'

  const chooseState = (state: EscalationState) => {
    bookingEvents.state(state.name)
    booking.add({ kind: 'SelectState', state })
    page.close()
  }
  const chooseCity = (city: EscalationCity) => {
    bookingEvents.city(city.name)
    booking.add({ kind: 'SelectCity', city })
    page.close()
  }
  const places =
    type === 'state'
      ? states.items.map(state => ({ name: state.name, choose: () => chooseState(state) }))
      : cities.items.map(city => ({ name: city.name, choose: () => chooseCity(city) }))
  const wanted = text.trim().toLowerCase()
  const found = places.filter(({ name }) => !wanted || name?.toLowerCase().includes(wanted))
  return (
    <CloseableBottomSheet>
      <div className="flex h-[60vh] flex-col gap-16 p-16 pb-0">
        <h2 className="semiBold-16">{title}</h2>
        <SearchField value={text} onChanged={setText} placeholder={title} aria-label={title} />
        <div className="min-h-0 grow overflow-y-auto">
          <LoadedList
            list={type === 'state' ? states : cities}
            name={type === 'state' ? 'The states' : 'The cities'}
            onRetry={() => booking.add({ kind: type === 'state' ? 'LoadStates' : 'LoadCities' })}
          >
            {found.length === 0 && <p className="regular-14 py-12">Nothing found</p>}
            {found.map(({ name, choose }, i) => (
              <AppButton
                // biome-ignore lint/suspicious/noArrayIndexKey: names may be missing
                key={`${name} ${i}`}
                label={name ?? ''}
                className="regular-14 min-h-48 w-full justify-start rounded-none border-b border-line text-left text-ink"
                onTap={choose}
              />
            ))}
          </LoadedList>
        </div>
      </div>
    </CloseableBottomSheet>
  )
}
