import { MapPin } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { MapController } from '../../../platform/map/mapController'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { MapLayout } from '../../../widgets/MapLayout'
import { MapGeometry } from '../../mapGeometry'
import { useTrackingRoutes } from '../../routes'
import { GeofenceEditorController, type PickedPlace } from '../geofenceEditorController'
import { FenceMap } from './FenceMap'
import { FieldError } from './FieldError'
import { GeofenceTypeSection } from './GeofenceTypeSection'
import { LabelledField } from './LabelledField'
import { RadiusSetting } from './RadiusSetting'
import { SaveButton } from './SaveButton'
import type { FenceForm } from './useFenceForm'

/** The place has been chosen before; the rest is a form. */
export function FenceFormLayout({ form, interactive }: { form: FenceForm; interactive: boolean }) {
  const editor = useHolder(GeofenceEditorController)
  const [map] = useState(() => {
    const { centre } = editor.state
    return new MapController({ target: centre ?? MapGeometry.indiaCentre, zoom: centre ? 14 : 4 })
  })
  const end = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (form.saveError) end.current!.scrollIntoView()
  }, [form.saveError])
  return (
    <>
      <main
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
        tabIndex={0}
        inert={form.isSaving}
        className="min-h-0 grow overflow-y-auto border-t border-line pt-16 -outline-offset-2"
      >
        <FenceLocationCard interactive={interactive} />
        <div className="mx-16 mt-16 mb-24 rounded-12 border border-line pb-16">
          <div className="relative h-[25vh] overflow-hidden rounded-12">
            <MapLayout>
              <FenceMap map={map} interactive={interactive} padding={24} />
            </MapLayout>
          </div>
          <RadiusSetting />
        </div>
        <GeofenceTypeSection
          savesWithoutType={form.savesWithoutType}
          onChosen={() => end.current!.scrollIntoView()}
        />
        <LabelledField
          label="Geofence name"
          placeholder="Enter name"
          value={form.name}
          onChanged={form.setName}
          error={form.nameError}
        />
        {/* What has to change may be further up. */}
        {form.saveError && (
          <FieldError className="sticky bottom-0 z-1 -mt-16 bg-white px-16 pb-16 text-right">
            {form.saveError}
          </FieldError>
        )}
        <div ref={end} />
      </main>
      <div className="border-t border-edge p-16">
        <SaveButton
          label="Save"
          disabled={form.nameError !== '' || form.needsChange}
          isSaving={form.isSaving}
          onTap={form.save}
        />
      </div>
    </>
  )
}

function FenceLocationCard({ interactive }: { interactive: boolean }) {
  const editor = useHolder(GeofenceEditorController)
  const { centre, address, lookUp } = useHolderState(editor)
  const { open } = useTrackingRoutes()
  const change = async () => {
    const place = await open<'geofencescreenlocationsearchnewscreen', PickedPlace>(
      'geofencescreenlocationsearchnewscreen',
      { isFlowEntry: false },
    ).result
    if (place) editor.add({ kind: 'GeofenceLocationPicked', ...place })
  }
  const unknown = centre
    ? lookUp === 'running'
      ? 'Finding the address…'
      : 'Address is not available'
    : 'Location is not available'
  return (
    <div className="flex items-center gap-12 px-16">
      <MapPin size={20} className="mb-20 shrink-0 text-brand" aria-hidden />
      <div className="min-w-0 grow">
        <h2 className="medium-16 truncate">{address.split(',')[0] || unknown}</h2>
        <p className="regular-14 truncate text-muted">{address}</p>
      </div>
      {interactive && (
        <AppButton
          label="Edit"
          className="medium-12 app-button-small min-h-32 bg-black/10 px-12 text-ink"
          aria-label="Edit location"
          onTap={change}
        />
      )}
    </div>
  )
}
