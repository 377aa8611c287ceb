/*
 * Connects the stories to the simulator's page: it offers the choices and answers the system's
 * request for a banner from what is chosen. The banner travels as JSON text inside the answer, or
 * as null when there is to be none.
 */
import GalleryVerticalEnd from 'lucide-react/icons/gallery-vertical-end'
import type { Choices, HostSide } from '../moduleHost'
import { bannerOf } from './banner'

export const features = [
  { key: 'full_page_banner', name: 'Stories', icon: GalleryVerticalEnd },
] as const

export const choices = {
  stories: {
    label: 'Stories',
    options: {
      three: 'Three',
      none: 'None',
      one: 'One',
      two: 'Two',
      five: 'Five',
      missing: 'No banner',
    },
  },
  storyView: {
    label: 'Stories open',
    options: { full_view: 'As a pop-up', small_view: 'At once' },
  },
} satisfies Choices

/**
 * Needs a number for each option of `stories` except `missing`, which is handled before the
 * lookup.
 */
const counts = { none: 0, one: 1, two: 2, three: 3, five: 5 }

export const hostSide: HostSide = {
  requests: {
    'gps.data.getARPTData': ({ switches: { stories, storyView } }) => ({
      userScreen: 'home',
      banner: stories === 'missing' ? null : JSON.stringify(bannerOf(counts[stories], storyView)),
    }),
  },
}
