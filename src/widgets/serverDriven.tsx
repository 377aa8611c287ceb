import type { AnalyticsTracker } from '../core/analytics'
import { RemoteImage } from './RemoteImage'

/** How a text looks. Each module turns its own records into one. */
export type TextLook = { size: number; weight: number; colour: string }

type ServerTextProps = {
  text: string | null | undefined
  look: TextLook
  maxLines?: number
  className?: string
}

/** A text that the server sends together with its look. Without a text it takes no room. */
export function ServerText({ text, look, maxLines, className = '' }: ServerTextProps) {
  if (text == null) return null
  return (
    <p
      className={`leading-[1.4] whitespace-pre-wrap wrap-anywhere ${maxLines ? 'line-clamp-(--lines)' : ''} ${className}`}
      style={{
        fontSize: look.size,
        fontWeight: look.weight,
        color: look.colour,
        ...(maxLines && { '--lines': maxLines }),
      }}
    >
      {text}
    </p>
  )
}

type ServerPictureProps = Omit<React.ComponentProps<typeof RemoteImage>, 'address' | 'alt'> & {
  address: string | null | undefined
}

/** A picture whose address the server sends. Without an address it takes no room. */
export function ServerPicture({ address, ...picture }: ServerPictureProps) {
  return address ? <RemoteImage address={address} alt="" {...picture} /> : null
}

/** The colour of a text such as "0xFF0066FF": alpha, red, green, blue. None when it is no number. */
export function colourOf(text: string | null | undefined): string | undefined {
  if (!/^(0x[\da-f]+|\d+)$/i.test(text ?? '')) return undefined
  const argb = BigInt.asUintN(32, BigInt(text!)).toString(16).padStart(8, '0')
  return `#${argb.slice(2)}${argb.slice(0, 2)}`
}

/** An event as the server words it. */
type ServerEvent = {
  event_name: string
  screen_name: string
  event_action: string
  event_category?: string | null
  entity?: string | null
  vehicle_id?: string | null
  miscellaneous?: Record<string, unknown> | null
}

/** The tracker's product counts, whichever one the server names. */
export function trackServerEvent(tracker: AnalyticsTracker, event: ServerEvent): void {
  tracker.trackEvent(event.event_name, event.screen_name, {
    action: event.event_action,
    category: event.event_category ?? '',
    entity: event.entity,
    vehicleId: event.vehicle_id,
    pairs: event.miscellaneous ?? {},
  })
}
