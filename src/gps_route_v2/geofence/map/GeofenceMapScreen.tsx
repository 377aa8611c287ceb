import { useBackKey } from '../../../toolkit/navigator'
import { Provide, useHolder } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import type { GeofenceMapArgs } from '../../launchContext'
import { useTrackingRoutes } from '../../routes'
import { KnowGeofenceLink } from '../GeofenceTitle'
import { GeofenceEditorController } from '../geofenceEditorController'
import { mapEvents } from '../geofenceEvents'
import { isNewSearchFlow, useMapExits } from '../geofenceFlow'
import { GeofenceRecommendationController } from '../search/geofenceRecommendationController'
import { FenceFormLayout } from './FenceFormLayout'
import { FenceMapLayout } from './FenceMapLayout'
import { GeofenceLocationTypesController } from './geofenceLocationTypesController'
import { useFenceForm } from './useFenceForm'

/** Where the owner adds a place, or changes one. */
export function GeofenceMapScreen(args: GeofenceMapArgs) {
  return (
    <Provide
      holders={[
        [GeofenceEditorController, () => new GeofenceEditorController(args)],
        [GeofenceRecommendationController, () => new GeofenceRecommendationController()],
        [GeofenceLocationTypesController, () => new GeofenceLocationTypesController()],
      ]}
    >
      <Editor {...args} />
    </Provide>
  )
}

function Editor(args: GeofenceMapArgs) {
  const { leave } = useMapExits()
  const { open } = useTrackingRoutes()
  const hasForm = isNewSearchFlow()
  const form = useFenceForm(args, hasForm)
  const interactive = args.interactive ?? false
  useBackKey(leave)
  const types = useHolder(GeofenceLocationTypesController)
  useOpened(() => {
    mapEvents.opened()
    if (hasForm || args.fenceType) types.send(undefined)
  })
  return (
    <div className="absolute inset-0 flex flex-col bg-white safe-area">
      <AppBar
        title="Add location"
        onBack={() => {
          mapEvents.back()
          leave()
        }}
      >
        <KnowGeofenceLink
          onTap={() => {
            mapEvents.explained()
            open('geofenceonboardingscreen', false)
          }}
        />
      </AppBar>
      {hasForm ? (
        <FenceFormLayout form={form} interactive={interactive} />
      ) : (
        <FenceMapLayout form={form} interactive={interactive} mode={args.mode} />
      )}
    </div>
  )
}
