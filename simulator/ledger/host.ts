import type { Choices, HostSide } from '../moduleHost'

export const choices = {
  ledgerBook: {
    label: 'Khata',
    options: { sample: 'Three months of entries', empty: 'Still empty' },
  },
} satisfies Choices

export const hostSide: HostSide = {}
