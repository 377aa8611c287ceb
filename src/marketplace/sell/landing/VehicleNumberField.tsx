/*
 * Shows a text field for a truck number and, while it has focus, a list of numbers to choose from.
 * The parent owns the value, so typing and picking both go out through `onChanged`. Text for the
 * search goes to a store this component holds, and its results come back through the listener into
 * local state, from which the list is filtered.
 */
import { useId, useState } from 'react'
import { useHolderListener, useOwn } from '../../../toolkit/scope'
import { SearchField, SuggestionList } from '../../../widgets/SearchField'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { OperatorVehicleSearchStore } from '../sellerStores'
import { useSeenAboveKeyboard } from '../useSeenAboveKeyboard'

type VehicleNumberFieldProps = {
  value: string
  onChanged: (number: string) => void
  /** The number can't be one. */
  error: string | undefined
  onSubmit: () => void
}

/** Proposes the owner's own trucks. */
export function VehicleNumberField({ value, onChanged, error, onSubmit }: VehicleNumberFieldProps) {
  const search = useOwn(() => new OperatorVehicleSearchStore())
  const errorId = useId()
  const [isFocused, setIsFocused] = useState(false)
  const [numbers, setNumbers] = useState<string[]>([])
  useHolderListener(search, state => {
    // While a new search loads, the old numbers stay, so the list does not vanish between two
    // results. Other states empty it.
    if (state.kind === 'OperatorVehicleSearchLoaded') setNumbers(state.data)
    else if (state.kind !== 'OperatorVehicleSearchLoading') setNumbers([])
  })
  const pick = (number: string) => {
    // The blur that follows runs `onBlur`, which clears `isFocused` and so closes the list.
    onChanged(number)
    ;(document.activeElement as HTMLElement | null)?.blur()
    MarketplaceTracker.trackClick('vehicle_select', 'sell_truck', 'vehicle_drop_down')
  }
  // Once the value equals the sole number found, nothing is left to propose and the list closes.
  const proposals = numbers.filter(number => number !== value)
  const isProposing = isFocused && proposals.length > 0
  const list = useSeenAboveKeyboard(isProposing)
  return (
    <div className="relative">
      <SearchField
        aria-label="लिस्टिंग के लिए ट्रक नंबर डालें"
        aria-invalid={!!error}
        aria-describedby={error ? errorId : undefined}
        placeholder="Eg: UP14XX1417"
        leading={null}
        inputMode="text"
        enterKeyHint="go"
        autoCapitalize="characters"
        className="medium-24 min-h-64 border-faint"
        value={value}
        rule={typed => (/^[a-z\d]*$/i.test(typed) ? typed.toUpperCase() : value)}
        onChanged={onChanged}
        onSearch={text => (text ? search.send(text) : search.reset())}
        onFocus={() => {
          setIsFocused(true)
          // Focus starts a search at once, before anything is typed.
          search.send('')
        }}
        onBlur={() => setIsFocused(false)}
        onKeyDown={({ key, nativeEvent }) => {
          // An Enter that only confirms an input method's composition must not submit.
          if (key === 'Enter' && !nativeEvent.isComposing) onSubmit()
        }}
      />
      {error && (
        <p id={errorId} role="alert" className="regular-14 mt-4 text-danger">
          {error}
        </p>
      )}
      {isProposing && (
        <div ref={list} className="absolute inset-x-0 top-full z-10 scroll-mb-8 pt-4">
          <SuggestionList
            suggestions={proposals}
            row={number => <span className="medium-14">{number}</span>}
            onPick={pick}
            className="max-h-[min(160px,40dvh)] rounded-b-12 bg-white shadow-floating"
          />
        </div>
      )}
    </div>
  )
}
