import { type RefObject, useEffect } from 'react'

const REST_MS = 1000

/** Opens the keyboard for the field of a tile, once the page has stopped moving. */
export function useFocusAtRest(field: RefObject<HTMLElement | null>, isOpen: boolean): void {
  useEffect(() => {
    if (!isOpen) return
    const timer = setTimeout(() => {
      if (!document.activeElement?.matches('input')) field.current?.focus()
    }, REST_MS)
    return () => clearTimeout(timer)
  }, [field, isOpen])
}
