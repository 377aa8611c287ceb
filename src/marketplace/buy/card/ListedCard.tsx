import type { ReactNode } from 'react'
import { NearScreen } from '../../../widgets/NearScreen'

/** Pixels that most cards take. */
const HEIGHT = 421
/** No phone shows more at first. */
const DRAWN_AT_ONCE = 3

type ListedCardProps = { index: number; children: ReactNode }

/** A card of a long list. Those of a further page are drawn one by one, or scrolling would stutter when it comes. */
export const ListedCard = ({ index, children }: ListedCardProps) => (
  <NearScreen room={index < DRAWN_AT_ONCE ? undefined : HEIGHT}>{children}</NearScreen>
)
