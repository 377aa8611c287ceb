import { ArrowLeft } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useHolder } from '../../toolkit/scope'
import { SearchField } from '../../widgets/SearchField'
import { useDebounced } from '../../widgets/useDebounced'
import { ServerEventTracker } from '../serverEventTracker'
import { TicketFilterController } from './ticketFilterController'

const HINT = 'Search vehicle number or ticket ID'
/** By then a tap has ended: nothing may move away from under the finger. */
const TAP_MS = 200
/** Pixels. Its row of proposals, which comes and goes, is lower. */
const LEAST_KEYBOARD = 100

type TicketSearchFieldProps = {
  isSearching: boolean
  /** Hears when the owner enters the field, and when he has left it. */
  onSearching: (isSearching: boolean) => void
}

export function TicketSearchField({ isSearching, onSearching }: TicketSearchFieldProps) {
  const controller = useHolder(TicketFilterController)
  const [text, setText] = useState('')
  const tellSearching = useDebounced(onSearching, TAP_MS)
  useBlurWithKeyboard(isSearching)

  function search(searchText: string) {
    if (searchText !== controller.state.searchText) controller.add({ searchText })
  }

  function endSearch() {
    setText('')
    search('')
  }

  return (
    <div className="px-16 py-8">
      <SearchField
        value={text}
        onChanged={setText}
        onSearch={search}
        rule={typed => typed.replace(/[^a-z0-9]/gi, '')}
        aria-label={HINT}
        placeholder={isSearching ? '' : HINT}
        onClick={ServerEventTracker.trackSearchClick}
        onFocus={() => tellSearching(true)}
        onKeyDown={({ key, currentTarget }) => {
          if (key === 'Enter') currentTarget.blur() // or the keyboard would go on covering what was found
        }}
        onBlur={() => {
          search(text) // a tap on a tab may come before typing rests
          tellSearching(false)
        }}
        className="regular-16 border-transparent bg-[#f6f6f6] [&_input]:text-ellipsis [&_input]:placeholder:text-[14px]"
        {...(isSearching && {
          leading: (
            <button
              type="button"
              aria-label="End search"
              className="app-button-small"
              onClick={endSearch}
            >
              <ArrowLeft size={20} />
            </button>
          ),
        })}
      />
    </div>
  )
}

/** The phone's back key first hides the keyboard: that ends the typing. */
function useBlurWithKeyboard(isSearching: boolean) {
  useEffect(() => {
    const screen = visualViewport
    if (!isSearching || !screen) return
    let leastHeight = screen.height
    const onResize = () => {
      leastHeight = Math.min(leastHeight, screen.height)
      const isHidden = screen.height - leastHeight > LEAST_KEYBOARD
      if (isHidden) (document.activeElement as HTMLElement | null)?.blur()
    }
    screen.addEventListener('resize', onResize)
    return () => screen.removeEventListener('resize', onResize)
  }, [isSearching])
}
