/*
 * Draws one saved place, the sheet that confirms its deletion, and a placeholder in the same
 * frame. Editing hands the place's values to the map page as route arguments. Deleting goes
 * through the shared GeofenceCreateController: the sheet sends the request and waits for a state
 * that carries its own name, while the list screen listens to the same states to drop the row or
 * show the error.
 */
import { ChevronRight, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { useHolder, useHolderListener } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import type { GeofenceRecord } from '../api/geofences'
import { useTrackingRoutes } from '../routes'
import { TitleCaseText } from '../titleCase'
import { GeofenceCreateController } from './geofenceCreateController'
import { listEvents } from './geofenceEvents'
import { WarningConfirmSheet } from './WarningConfirmSheet'

const frame = 'mx-16 mb-16 rounded-12 border border-line bg-white'

/** One of the owner's places. */
export function GeofenceCard({ fence }: { fence: GeofenceRecord }) {
  // The radius is in metres and shown in kilometres with one decimal: 1500 becomes 1.5 Kms.
  // Without a type, the bar that follows it is left out as well.
  const { name, type, radius, address, centerLocation } = fence
  const { open } = useTrackingRoutes()
  const navigator = useNavigator()
  const edit = () => {
    listEvents.editing(name)
    // Longitude comes first in centerLocation. Swapping the two would open the map at another
    // spot.
    const [longitude, latitude] = centerLocation
    open('geofencemapscreen', {
      mode: 'asEdit',
      requestKind: 'updatePut',
      interactive: true,
      fenceName: name,
      fenceType: type,
      radius,
      address,
      latitude,
      longitude,
    })
  }
  return (
    <article aria-label={name} className={frame}>
      <div className="flex items-center gap-8 pt-8 pl-16">
        <h2 className="medium-16 min-w-0 grow truncate">{name}</h2>
        <AppButton.icon
          label={`Delete ${name}`}
          className="text-alert"
          onTap={() => {
            listEvents.deleting(name)
            showTransparentBottomSheet(navigator, <DeletePrompt name={name} />)
          }}
        >
          <Trash2 size={20} aria-hidden />
        </AppButton.icon>
      </div>
      <p className="regular-14 px-16 wrap-anywhere text-dim">
        {type && `${type}  |  `}Radius {(radius / 1000).toFixed(1)} Kms
      </p>
      <p className="regular-14 mt-11 mb-12 mr-64 ml-16 wrap-anywhere select-text">
        {TitleCaseText.toTitleCase(address)}
      </p>
      <button
        type="button"
        aria-label={`Edit ${name}`}
        className="medium-14 mx-16 flex min-h-48 w-[calc(100%-32px)] items-center justify-between border-t border-line text-brand"
        onClick={edit}
      >
        Edit
        <ChevronRight size={18} className="text-muted" aria-hidden />
      </button>
    </article>
  )
}

/** Stays open after a failure, which the list tells of. */
function DeletePrompt({ name }: { name: string }) {
  // This runs inside the sheet, so the page is the sheet's own and closing it leaves the list in
  // place.
  const page = usePage()
  const geofences = useHolder(GeofenceCreateController)
  const [isDeleting, setDeleting] = useState(false)
  useHolderListener(geofences, next => {
    // The controller serves all cards, so news of other places comes by here too. States without a
    // name, such as GeofenceSaving, are skipped, which keeps the spinner going until this place
    // has its answer.
    if (!('name' in next) || next.name !== name) return
    // The two deletion states are the ones that carry a name, so what isn't GeofenceDeleted here
    // is GeofenceDeleteFailed.
    if (next.kind === 'GeofenceDeleted') page.close()
    else setDeleting(false)
  })
  return (
    <WarningConfirmSheet
      title={name}
      message="Are you sure you want to delete geo-fence?"
      confirmText="Delete"
      danger
      isBusy={isDeleting}
      onConfirm={() => {
        // Set before the request goes out, so that the answer, which sets it back on failure,
        // can't come first.
        setDeleting(true)
        listEvents.deleted()
        // The controller drops a request for a name that it is already deleting, so asking again
        // sends no second order.
        geofences.add({ kind: 'GeofenceDeleteRequested', name })
      }}
      onCancel={() => {
        listEvents.kept()
        page.close()
      }}
      onClose={listEvents.deletePromptClosed}
    />
  )
}

/** In the place of a card that loads. */
export function GeofenceCardPlaceholder() {
  // The child selectors in the class give the bars their pulse, corners and colour, so each bar
  // sets just its own size and distance.
  return (
    <div className={`${frame} *:animate-pulse *:rounded-6 *:bg-line p-16`}>
      <div className="h-24 w-87" />
      <div className="mt-4 h-16 w-76" />
      <div className="mt-11 h-44 w-232 max-w-full" />
      <div className="mt-20 h-22 w-24" />
    </div>
  )
}
