import { MapPinOff } from 'lucide-react'

/** Stands where a map would be. */
export function MapUnavailable() {
  return (
    <div className="flex flex-col items-center gap-8 text-center text-white">
      <MapPinOff size={40} aria-hidden />
      <p className="medium-16 whitespace-pre-line">
        {'Map view not available for\ndates older than 3 months'}
      </p>
    </div>
  )
}
