import { Share2 } from 'lucide-react'
import { useRef, useState } from 'react'
import { isWhatsAppInstalled, openWhatsApp } from '../../../platform/links'
import { MapView } from '../../../platform/map/MapView'
import type { MapController } from '../../../platform/map/mapController'
import type { LatLng } from '../../../platform/map/mapObjects'
import { useNavigator } from '../../../toolkit/navigator'
import { Provide, useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { CenteredDialog, DialogButton } from '../../../widgets/CenteredDialog'
import { ChoiceChipRow } from '../../../widgets/ChoiceChips'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { Spinner } from '../../../widgets/Spinner'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { ToastService } from '../../../widgets/toastService'
import whatsApp from '../../assets/images/vehicleDetail/whatsapp_icon_bottom_sheet.svg'
import { positionOf } from '../../positions'
import { TitleCaseText } from '../../titleCase'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { TrackingMapHelper } from '../../trackingMapHelper'
import { DriverDetailsController, useCurrentVehicle } from '../card/driverDetailsController'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
import { requestAddDriver } from '../menus/vehicleScreenLinks'
import { ShareRouteOption } from './ShareRouteOption'
import { ShareHelper, trackText } from './shareHelper'
import {
  type ShareChannel,
  ShareLiveLocationController,
  shareDurations,
} from './shareLiveLocationController'

/** Opens over the live screen, also over another of its sheets. */
export function openShareLiveLocationSheet(navigator: ReturnType<typeof useNavigator>): void {
  showTransparentBottomSheet(navigator, <ShareLiveLocation />)
}

function ShareLiveLocation() {
  const { drvName, drvNo } = useCurrentVehicle()
  const choices = () => new ShareLiveLocationController(Boolean(drvName && drvNo))
  return (
    <Provide holders={[[ShareLiveLocationController, choices]]}>
      <ShareLiveLocationSheet />
    </Provide>
  )
}

/** Lets others follow the truck for a while. */
function ShareLiveLocationSheet() {
  const choices = useHolder(ShareLiveLocationController)
  const live = useHolder(LiveVehicleMapController)
  const map = useRef<MapController>(undefined)
  const share = useShareLink()
  useHolderState(choices)
  useHolderState(live)
  useHolderListener(choices, async next => {
    if (next.kind === 'ShareLinkFailed') ToastService.show(next.message)
    if (next.kind !== 'ShareLinkReady') return
    const { link, channel } = next
    if (channel === 'whatsapp') return share(link, channel)
    return share(link, channel, await map.current?.snapshot().catch(() => undefined))
  })
  const { latLngDTO } = live.currentLocation
  const position = positionOf(latLngDTO)

  return (
    <CloseableBottomSheet panelColor="var(--color-page)">
      <div className="flex flex-col gap-12 px-16 py-12">
        <h2 className="medium-18 text-center">Share truck live location</h2>
        {position && (
          // On a small phone it leaves the choices below in sight.
          <div className="relative mx-8 h-262 max-h-[calc(100dvh-378px)] min-h-120 overflow-hidden rounded-[16px] bg-white">
            <TruckPreview position={position} onCreated={created => (map.current = created)} />
          </div>
        )}
        <p className="regular-14 text-center">{TitleCaseText.toTitleCase(latLngDTO?.addr ?? '')}</p>
        <ChoiceChipRow
          label="How long"
          options={shareDurations.map(({ label }, key) => ({ key, label }))}
          selected={choices.selectedDuration}
          onSelect={index => choices.add({ kind: 'SelectShareDuration', index })}
        />
        <SharedDriver />
        <ShareRouteOption />
      </div>
      <ShareButtonsRow />
    </CloseableBottomSheet>
  )
}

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
  return (
    <MapView
      initialCamera={{ target: truck.position, zoom: 14 }}
      gestures="none"
      markers={markers}
      onCreated={props.onCreated}
    />
  )
}

function SharedDriver() {
  const choices = useHolder(ShareLiveLocationController)
  const details = useHolder(DriverDetailsController)
  const { kind, currentVehicle } = useHolderState(details)
  const isRemoved = useRef(false)
  useHolderListener(details, next => {
    if (next.kind !== 'DriverDetailsLoaded' || isRemoved.current) return
    const { drvName, drvNo } = next.currentVehicle
    if (drvName || drvNo) choices.add({ kind: 'SetShareDriver', share: true })
  })
  const { drvName, drvNo } = currentVehicle
  const add = () => {
    isRemoved.current = false
    requestAddDriver(currentVehicle)
  }
  const remove = () => {
    isRemoved.current = true // also for the refreshes to come
    choices.add({ kind: 'SetShareDriver', share: false })
  }

  if (!choices.shareDriver) {
    return (
      <AppButton className="medium-14 min-h-40 text-brand" onTap={add}>
        <span>
          + Add driver<span className="text-muted"> (optional)</span>
        </span>
        {kind === 'DriverDetailsLoading' && <Spinner className="size-16" />}
      </AppButton>
    )
  }
  return (
    <div className="flex items-center gap-16 border-b border-outline pb-12">
      <div className="min-w-0 grow">
        <p className="medium-14 truncate">{drvName}</p>
        <p className="regular-12 text-muted">{drvNo}</p>
      </div>
      <AppButton label="Remove" className="medium-14 min-h-40 shrink-0 text-alert" onTap={remove} />
    </div>
  )
}

function ShareButtonsRow() {
  const choices = useHolder(ShareLiveLocationController)
  const { requested } = choices
  const create = (channel: ShareChannel) => {
    choices.add({ kind: 'CreateShareLink', channel })
    trackShareChoice(choices)
  }
  const createForWhatsApp = async () => {
    if (await isWhatsAppInstalled()) create('whatsapp')
    else ToastService.show('WhatsApp is not installed on this phone')
  }
  return (
    <div className="sticky bottom-0 flex gap-12 border-t border-outline bg-page px-16 py-12">
      <AppButton
        aria-label="Share"
        className="size-48 shrink-0 bg-line text-ink"
        onTap={() => create('app')}
      >
        {requested === 'app' ? <Spinner className="size-24" /> : <Share2 size={24} />}
      </AppButton>
      <AppButton
        label="Share via Whatsapp"
        leading={
          requested === 'whatsapp' ? (
            <Spinner className="size-24" />
          ) : (
            <img src={whatsApp} alt="" className="size-24" />
          )
        }
        className="min-h-48 grow bg-[#49c857]"
        onTap={createForWhatsApp}
      />
    </div>
  )
}

function trackShareChoice({
  selectedDuration,
  shareItinerary,
  shareDriver,
}: ShareLiveLocationController) {
  TrackingAnalytics.trackClick('share_loc_pop_up', 'share_itinerary', {
    pairs: {
      duration: shareDurations[selectedDuration]!.label,
      share_itinerary: shareItinerary ? 'y' : 'n',
      share_driver_details: shareDriver ? 'y' : 'n',
    },
  })
}

/** WhatsApp is opened by a link, which can't carry the picture. */
function useShareLink() {
  const navigator = useNavigator()
  return async function share(link: string, channel: ShareChannel, picture?: Blob) {
    const outcome =
      channel === 'whatsapp'
        ? await openWhatsApp(ShareHelper.withLink(trackText(), link))
        : await ShareHelper.shareLink(link, { picture })
    if (outcome === 'unavailable') ToastService.show('Some error occurred!')
    if (outcome !== 'needs tap') return
    const again = <DialogButton label="Share" onTap={() => void share(link, channel, picture)} />
    const view = <CenteredDialog title="The link is ready" actions={again} />
    navigator.push({ sheet: true, view })
  }
}
