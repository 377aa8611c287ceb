import { Share2 } from 'lucide-react'
import { type RefObject, useEffect, useRef, useState } from 'react'
import { RestError } from '../../../core/rest/apiResult'
import { isWhatsAppInstalled, openWhatsApp } from '../../../platform/links'
import { MapView } from '../../../platform/map/MapView'
import { MapController } from '../../../platform/map/mapController'
import type { LatLng } from '../../../platform/map/mapObjects'
import { type PageOpener, useNavigator } from '../../../toolkit/navigator'
import {
  useHolder,
  useHolderListener,
  useHolderState,
  useOwn,
  useWatchedHolder,
} from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AppButton } from '../../../widgets/AppButton'
import whatsApp from '../../../widgets/assets/icons/whatsapp_icon.svg'
import { CenteredDialog, DialogButton } from '../../../widgets/CenteredDialog'
import { ChoiceChipRow } from '../../../widgets/ChoiceChips'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { CheckboxRow } from '../../../widgets/choiceRows'
import { failureText } from '../../../widgets/LoadView'
import { Spinner } from '../../../widgets/Spinner'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { ToastService } from '../../../widgets/toastService'
import type { VehicleSummary } from '../../api/vehicleSummary'
import { positionOf } from '../../positions'
import { TitleCaseText } from '../../titleCase'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { TrackingMapHelper } from '../../trackingMapHelper'
import { DriverContact } from '../card/driverContact'
import { DriverDetailsController, useCurrentVehicle } from '../card/driverDetailsController'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
import { requestAddDriver } from '../menus/vehicleScreenLinks'
import { ShareHelper, trackText } from './shareHelper'
import {
  type ShareChannel,
  type ShareChoices,
  type ShareLink,
  ShareLiveLocationController,
} from './shareLiveLocationController'

/** Opens over the live screen, also over another of its sheets. */
export function openShareLiveLocationSheet(navigator: PageOpener): void {
  showTransparentBottomSheet(navigator, <ShareLiveLocationSheet />)
}

const TAP_LOCK_MS = 1000

const durations = [
  { key: 7200, label: '2 hrs' },
  { key: 28_800, label: '8 hrs' },
  { key: 86_400, label: '24 hrs' },
  { key: 259_200, label: '3 days' },
]

/** Lets others follow the truck for a while. */
function ShareLiveLocationSheet() {
  const live = useWatchedHolder(LiveVehicleMapController)
  const { drvName, drvNo } = useCurrentVehicle()
  const [choices, setChoices] = useState<ShareChoices>({
    time: durations[0]!.key,
    shareItinerary: true,
    shareDriver: Boolean(drvName && drvNo),
  })
  const choose = (changes: Partial<ShareChoices>) => setChoices(now => ({ ...now, ...changes }))
  const map = useRef<MapController>(undefined)
  const { latLngDTO } = live.currentLocation
  const position = positionOf(latLngDTO)

  return (
    <CloseableBottomSheet panelColor="var(--color-page)">
      <div className="flex flex-col gap-8 px-16 pt-12">
        <h2 className="medium-18 text-center">Share truck live location</h2>
        {position && (
          // On a small phone, or with large text, it leaves the choices below in sight.
          <div className="regular-14 relative mx-8 h-262 max-h-[calc(100dvh-182px-10lh)] min-h-120 overflow-hidden rounded-[16px] bg-white">
            <TruckPreview position={position} onCreated={created => (map.current = created)} />
          </div>
        )}
        <p className="regular-14 text-center select-text">
          {TitleCaseText.toTitleCase(latLngDTO?.addr ?? '')}
        </p>
        <ChoiceChipRow
          label="How long"
          options={durations}
          selected={choices.time}
          onSelect={time => choose({ time })}
        />
        <SharedDriver
          isShared={choices.shareDriver}
          onChange={shareDriver => choose({ shareDriver })}
        />
        <CheckboxRow
          checked={choices.shareItinerary}
          onChange={shareItinerary => choose({ shareItinerary })}
          className="regular-12 text-muted"
        >
          Share route details along with live location
        </CheckboxRow>
      </div>
      <ShareButtonsRow choices={choices} map={map} />
    </CloseableBottomSheet>
  )
}

const wordsFor = (error: unknown) =>
  error instanceof RestError && error.kind === 'connection'
    ? 'Internet not connected!'
    : failureText(error)

/** Where the truck was when the sheet opened. */
function TruckPreview(props: { position: LatLng; onCreated: (map: MapController) => void }) {
  const { mode, angle } = useHolder(LiveVehicleMapController).currentLocation
  const [truck] = useState(() => ({
    id: 'truckIcon',
    position: props.position,
    picture: TrackingMapHelper.truckIconForStatus(mode),
    rotation: angle ?? 90,
  }))
  const [markers] = useState([truck])
  const [map] = useState(() => new MapController({ target: truck.position, zoom: 14 }))
  useOpened(() => void props.onCreated(map))
  return <MapView controller={map} gestures="none" markers={markers} />
}

function SharedDriver(props: { isShared: boolean; onChange: (isShared: boolean) => void }) {
  const details = useHolder(DriverDetailsController)
  const { kind, currentVehicle } = useHolderState(details)
  const { drvName, drvNo } = currentVehicle
  useHolderListener(details, (next, previous) => {
    const isAdded = next.kind === 'DriverDetailsLoaded' && previous.kind === 'DriverDetailsLoading'
    const isNew = isAdded || !hasDriver(previous.currentVehicle)
    if (isNew && hasDriver(next.currentVehicle)) props.onChange(true)
  })
  if (!props.isShared) {
    return (
      <AppButton
        className="medium-14 min-h-40 text-brand"
        onTap={() =>
          DriverContact.whenKnown(currentVehicle, () => requestAddDriver(currentVehicle))
        }
      >
        <span>
          + Add driver<span className="text-grey"> (optional)</span>
        </span>
        {kind === 'DriverDetailsLoading' && <Spinner className="size-16" />}
      </AppButton>
    )
  }
  return (
    <div className="flex items-center gap-16 border-b border-outline pb-12">
      <div className="min-w-0 grow">
        <p className="medium-14 truncate">{drvName}</p>
        <p className="regular-12 text-grey select-text">{drvNo}</p>
      </div>
      <AppButton
        label="Remove"
        className="medium-14 min-h-40 shrink-0 text-alert"
        onTap={() => props.onChange(false)}
      />
    </div>
  )
}

const hasDriver = ({ drvName, drvNo }: VehicleSummary) => Boolean(drvName || drvNo)

/** Its buttons ignore a second tap for a moment, also when the link has come by then. */
function ShareButtonsRow({
  choices,
  map,
}: {
  choices: ShareChoices
  map: RefObject<MapController | undefined>
}) {
  /** Where the link goes that is being made. */
  const [channel, setChannel] = useState<ShareChannel>()
  const lockedUntil = useRef(new Map<ShareChannel, number>())
  const share = useShareLink()
  const links = useOwn(() => new ShareLiveLocationController())
  // Another choice meanwhile makes another link: only what the owner sees chosen is shared.
  useEffect(() => {
    if (channel) links.send({ choices, channel, map: map.current })
  }, [links, choices, channel, map])
  useHolderListener(links, next => {
    if (next.kind !== 'ShareLinkReady' && next.kind !== 'ShareLinkFailed') return
    setChannel(undefined)
    if (next.kind === 'ShareLinkReady') return void share(next.data)
    lockedUntil.current.clear() // he may try again at once
    ToastService.show(wordsFor(next.error))
  })

  const onTap = async (tapped: ShareChannel) => {
    const now = performance.now()
    if (tapped === channel || now < (lockedUntil.current.get(tapped) ?? 0)) return
    lockedUntil.current.set(tapped, now + TAP_LOCK_MS)
    if (tapped === 'whatsapp' && !(await isWhatsAppInstalled()))
      return ToastService.show('WhatsApp is not installed on this phone')
    setChannel(tapped)
    trackShareChoice(choices)
  }
  return (
    <div className="sticky bottom-0 flex gap-12 border-t border-outline bg-page px-16 py-12">
      <AppButton
        aria-label="Share"
        className="size-48 shrink-0 bg-line text-ink"
        onTap={() => void onTap('app')}
      >
        {channel === 'app' ? <Spinner className="size-24" /> : <Share2 size={24} />}
      </AppButton>
      <AppButton
        label="Share via Whatsapp"
        leading={
          channel === 'whatsapp' ? (
            <Spinner className="size-24" />
          ) : (
            <img src={whatsApp} alt="" className="size-24" />
          )
        }
        className="min-h-48 grow bg-[#49c857]"
        onTap={() => void onTap('whatsapp')}
      />
    </div>
  )
}

function trackShareChoice({ time, shareItinerary, shareDriver }: ShareChoices) {
  TrackingAnalytics.trackClick('share_loc_pop_up', 'share_itinerary', {
    pairs: {
      duration: durations.find(({ key }) => key === time)!.label,
      share_itinerary: shareItinerary ? 'y' : 'n',
      share_driver_details: shareDriver ? 'y' : 'n',
    },
  })
}

/** WhatsApp is opened by a link, which can't carry the picture. */
function useShareLink() {
  const navigator = useNavigator()
  return async function share(ready: ShareLink) {
    const { link, channel, picture } = ready
    const outcome =
      channel === 'whatsapp'
        ? await openWhatsApp(ShareHelper.withLink(trackText(), link))
        : await ShareHelper.shareLink(link, { picture })
    if (outcome === 'unavailable') ToastService.show('Some error occurred!')
    if (outcome !== 'needs tap') return
    const again = <DialogButton label="Share" onTap={() => void share(ready)} />
    const view = <CenteredDialog title="The link is ready" actions={again} />
    navigator.push({ sheet: true, view })
  }
}
