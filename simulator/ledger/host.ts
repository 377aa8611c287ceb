/*
 * Declares the ledger's feature and the choice between two books; its host side adds no answers of
 * its own.
 */
import BookOpenText from 'lucide-react/icons/book-open-text'
import type { Choices, HostSide } from '../moduleHost'

export const features = [{ key: 'khata', name: 'Ledger', icon: BookOpenText }] as const

export const choices = {
  ledgerBook: {
    label: 'Khata',
    options: { sample: 'Three months of entries', empty: 'Still empty' },
  },
} satisfies Choices

export const hostSide: HostSide = {}
