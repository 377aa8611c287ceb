import { LocateFixed, Search } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import type { GeoFenceScreenEntryType } from '../../../core/enums'
import { currentPosition } from '../../../platform/location'
import { InfoWindow } from '../../../platform/map/InfoWindow'
import { MapController } from '../../../platform/map/mapController'
import type { LatLng } from '../../../platform/map/mapObjects'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import { CurrentPositionHelper } from '../../../widgets/currentPositionHelper'
import { MapLayout } from '../../../widgets/MapLayout'
import { SlidingPanel } from '../../../widgets/SlidingPanel'
import { Spinner } from '../../../widgets/Spinner'
import { SlidingPanelController } from '../../../widgets/slidingPanelController'
import { useSize } from '../../../widgets/useSize'
import { MapTypePicker } from '../../history/MapTypePicker'
import { BubblePointer } from '../../live/map/BubblePointer'
import { MapGeometry } from '../../mapGeometry'
import { useTrackingRoutes } from '../../routes'
import { GeofenceEditorController, type PickedPlace } from '../geofenceEditorController'
import { mapEvents } from '../geofenceEvents'
import { GeofenceRecommendationList } from '../search/GeofenceRecommendationList'
import { GeofenceRecommendationController } from '../search/geofenceRecommendationController'
import { FenceMap } from './FenceMap'
import { LabelledField } from './LabelledField'
import { RadiusSetting } from './RadiusSetting'
import { SaveButton } from './SaveButton'
import type { FenceForm } from './useFenceForm'

const PIN_HEIGHT = 42

type FenceMapLayoutProps = {
  form: FenceForm
  interactive: boolean
  mode: GeoFenceScreenEntryType
}

/** A large map. The panel below offers places until there is one to name. */
export function FenceMapLayout({ form, interactive, mode }: FenceMapLayoutProps) {
  const editor = useHolder(GeofenceEditorController)
  const { centre } = useHolderState(editor)
  const suggestions = useHolder(GeofenceRecommendationController)
  const suggesting = useHolderState(suggestions)
  const [panel] = useState(() => new SlidingPanelController())
  const [content, { height }] = useSize()
  const isPlaced = centre !== null
  const [isPicked, setPicked] = useState(false)

  useOpened(() => {
    if (mode === 'asEntry' && !isPlaced) suggestions.send(undefined)
  })
  useEffect(() => {
    if (!isPlaced) return
    mapEvents.formShown()
    void panel.open()
  }, [isPlaced, panel])

  const pick = (place: PickedPlace) => {
    editor.add({ kind: 'GeofenceLocationPicked', ...place })
    setPicked(true)
  }
  const offers = suggesting.kind === 'GeofenceRecommendationsLoaded' && suggesting.data.length > 0
  // Without a way to go, the panel would stand open once it gets one.
  const openHeight = Math.max(1, height)
  return (
    <div className="min-h-0 grow">
      <SlidingPanel
        controller={panel}
        openHeight={openHeight}
        collapsedHeight={offers && !isPlaced ? Math.min(height, 295) : 0}
        restHeight={isPlaced ? openHeight : undefined}
        draggable={!isPlaced}
        cornerRadius={16}
        body={
          <FullMap
            interactive={interactive && !form.isSaving}
            isPicked={isPicked}
            isLoading={suggesting.kind === 'GeofenceRecommendationsLoading' && !isPlaced}
            onPick={pick}
            onTap={() => setPicked(true)}
          />
        }
      >
        <div ref={content}>
          {isPlaced ? (
            <DetailsForm form={form} />
          ) : (
            offers && <GeofenceRecommendationList inPanel onPick={pick} />
          )}
        </div>
      </SlidingPanel>
    </div>
  )
}

type FullMapProps = {
  interactive: boolean
  /** The owner has chosen the place here. */
  isPicked: boolean
  isLoading: boolean
  onPick: (place: PickedPlace) => void
  onTap: () => void
}

function FullMap({ interactive, isPicked, isLoading, onPick, onTap }: FullMapProps) {
  const editor = useHolder(GeofenceEditorController)
  const { centre } = useHolderState(editor)
  const [map] = useState(
    () => new MapController({ target: centre ?? MapGeometry.indiaCentre, zoom: centre ? 14 : 4 }),
  )
  const [satellite, setSatellite] = useState(false)
  const { isLocating, locate } = useLocating(map, !centre && interactive)
  const [bubble, { height }] = useSize()
  return (
    <MapLayout
      header={<PlaceSearchBox interactive={interactive} onPick={onPick} />}
      buttons={
        <>
          <MapTypePicker satellite={satellite} onTap={() => setSatellite(!satellite)} />
          <AppButton.smallIcon
            label="Show where you are"
            className="floating size-40 rounded-full text-brand"
            onTap={locate}
          >
            <LocateFixed size={20} aria-hidden />
          </AppButton.smallIcon>
        </>
      }
    >
      <FenceMap
        map={map}
        type={satellite ? 'hybrid' : 'normal'}
        interactive={interactive}
        padding={40}
        windowHeight={height && PIN_HEIGHT + height}
        onTap={onTap}
      >
        {centre && isPicked && (
          <InfoWindow at={centre} gap={PIN_HEIGHT} hiddenByTouch>
            <div ref={bubble}>
              <FenceAlertBubble />
            </div>
          </InfoWindow>
        )}
        <div className="absolute inset-0 flex items-center justify-center">
          {isLoading && <Spinner />}
          {isLocating && !isLoading && (
            <p role="status" className="floating medium-14 flex items-center gap-12 px-16 py-8">
              Fetching Current Location <Spinner className="size-20 text-brand" />
            </p>
          )}
          {!centre && !interactive && (
            <p role="status" className="medium-14 rounded-6 bg-black/75 px-12 py-8 text-white">
              Location is not available
            </p>
          )}
        </div>
      </FenceMap>
    </MapLayout>
  )
}

/** Shows where the phone is: at first by itself, later when the owner asks, who then also learns of a failure. */
function useLocating(map: MapController, atFirst: boolean) {
  const editor = useHolder(GeofenceEditorController)
  const [isLocating, setLocating] = useState(false)
  const left = useRef(new AbortController())
  const show = (target: LatLng) => map.animateCamera({ target, zoom: 15, bearing: 0, tilt: 0 })
  const read = async (ask: () => Promise<LatLng | null>) => {
    setLocating(true)
    const position = await ask()
    setLocating(false)
    return left.current.signal.aborted ? null : position
  }
  useOpened(() => {
    const { current } = left
    void (async () => {
      if (!atFirst) return
      const position = await read(async () => {
        const answer = await currentPosition()
        return answer.kind === 'found' ? answer.position : null
      })
      if (position && !editor.state.centre) show(position)
    })()
    return () => current.abort()
  })
  return {
    isLocating,
    locate: async () => {
      if (isLocating) return
      const position = await read(() => CurrentPositionHelper.currentPosition(left.current.signal))
      if (position) show(position)
    },
  }
}

function PlaceSearchBox({ interactive, onPick }: Pick<FullMapProps, 'interactive' | 'onPick'>) {
  const { open } = useTrackingRoutes()
  const { address, lookUp } = useHolderState(useHolder(GeofenceEditorController))
  const search = async () => {
    mapEvents.searching()
    const place = await open<'geofencescreenlocationsearchscreen', PickedPlace>(
      'geofencescreenlocationsearchscreen',
    ).result
    if (place) onPick(place)
  }
  return (
    <div className="p-16 pb-0">
      <AppButton
        className="floating medium-14 min-h-48 w-full justify-start rounded-6 px-12 text-left text-ink"
        onTap={interactive ? search : undefined}
      >
        <Search size={20} className="shrink-0 text-brand" aria-hidden />
        <span className={`truncate ${address ? '' : 'text-muted'}`}>
          {address || (lookUp === 'running' ? 'Finding the address…' : 'Search any location')}
        </span>
      </AppButton>
    </div>
  )
}

function FenceAlertBubble() {
  return (
    <div className="regular-12 flex w-[max(55vw,18em)] max-w-[calc(100vw-80px)] flex-col group-data-[side=over]/window:invisible">
      <p className="rounded-12 bg-ink px-12 py-8 text-white">
        You will get alerts when your vehicle crosses this area
      </p>
      <BubblePointer className="bg-ink" />
    </div>
  )
}

function DetailsForm({ form }: { form: FenceForm }) {
  return (
    <>
      <div inert={form.isSaving}>
        <RadiusSetting />
        <LabelledField
          label="Geofence name"
          placeholder="Enter name here"
          maxLength={50}
          value={form.name}
          onChanged={form.setName}
          error={form.nameError || form.saveError}
        />
      </div>
      <div className="border-t border-line p-16">
        <SaveButton label="Save" isSaving={form.isSaving} onTap={form.save} />
      </div>
    </>
  )
}
