/*
 * Shows the radius held by the geofence editor and sends a move of the slider back to it as an
 * event. Nothing is stored here, so text and slider cannot drift apart, and a radius set elsewhere
 * shows up too.
 */
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { Slider } from '../../../widgets/Slider'
import { GeofenceEditorController } from '../geofenceEditorController'

/** How far around its centre a place reaches. */
export function RadiusSetting() {
  const editor = useHolder(GeofenceEditorController)
  const { radius } = useHolderState(editor)
  return (
    <div className="px-16 pt-16">
      <p className="medium-14 flex justify-between gap-8 pb-8">
        Area radius <span className="text-brand">{radius} meters</span>
      </p>
      <Slider
        label="Area radius in meters"
        min={50}
        max={10_000}
        step={25}
        value={radius}
        onMove={metres => editor.add({ kind: 'GeofenceRadiusChanged', radius: metres })}
      />
    </div>
  )
}
