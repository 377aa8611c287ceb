import type { ReactNode } from 'react'
import type { CardSelection } from '../../../core/enums'
import { formatIndianNumber } from '../../../core/formats'
import type { SellListingStore } from '../listing/sellListingStore'
import { KmStepCard } from './KmStepCard'
import { LengthStepCard } from './LengthStepCard'
import { LocationStepCard } from './LocationStepCard'
import { PriceStepCard } from './PriceStepCard'
import type { StepCardProps } from './StepNextButton'
import { TruckMediaCard } from './TruckMediaCard'

export type FormStep = {
  selection: CardSelection
  title: string
  subtitle?: string
  /** What the listing holds, in words. */
  summary: (listing: SellListingStore) => string | null
  Card: (card: StepCardProps) => ReactNode
}

/** What the seller fills in, in this order. */
export const formSteps: FormStep[] = [
  {
    selection: 'kmSelected',
    title: 'किलोमीटर रीडिंग',
    subtitle: 'ट्रक की किलोमीटर रीडिंग चुनें',
    summary: ({ state: { form } }) =>
      form.vehicleKm && `${formatIndianNumber(Number(form.vehicleKm), 2)} Km`,
    Card: KmStepCard,
  },
  {
    selection: 'lengthSelected',
    title: 'ट्रक की लंबाई',
    subtitle: 'ट्रक की लंबाई फ़ुट में दर्ज करें',
    summary: ({ state: { form } }) =>
      form.vehicleLength === null ? null : `${form.vehicleLength} feet`,
    Card: LengthStepCard,
  },
  {
    selection: 'locationSelected',
    title: 'आपकी लोकेशन',
    summary: ({ state: { form } }) =>
      [form.place.city, form.place.state].filter(Boolean).join(', '),
    Card: LocationStepCard,
  },
  {
    selection: 'priceSelected',
    title: 'अंदाज़न दाम',
    subtitle: 'ट्रक का अंदाज़न दाम दर्ज करें',
    summary: ({ state: { form } }) =>
      form.price === null ? null : `₹ ${formatIndianNumber(form.price, 2)}`,
    Card: PriceStepCard,
  },
  {
    selection: 'imagesSelected',
    title: 'ट्रक की फोटो और वीडियो',
    subtitle: 'कृपया ट्रक की फोटो अपलोड करें',
    summary: ({ photos, video }) => {
      const count = photos.state.slots.filter(Boolean).length
      return `${count} फोटो • ${video.state.kind === 'VideoReady' ? 1 : 0} वीडियो`
    },
    Card: TruckMediaCard,
  },
]
