import { useState } from 'react'
import { useBackKey, usePage } from '../../toolkit/navigator'
import { useHolder, useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppButton } from '../../widgets/AppButton'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { VideoThumbnailTile } from '../../widgets/VideoThumbnailTile'
import type { LinkShareScreenData } from '../api/driverLinks'
import { launchContext } from '../launchContext'
import { CountdownClock } from '../live/controls/CountdownClock'
import { RelayStatusController } from '../live/controls/relayStatusController'
import { LiveVehicleMapController } from '../live/map/liveVehicleMapController'
import { useTrackingRoutes } from '../routes'
import { LinkShareScreenController } from './linkShareScreenController'
import { NumberedStepsList } from './NumberedStepsList'
import { OwnerErrorPage } from './OwnerErrorPage'
import { sharedLinkEvents } from './unlockEvents'
import { unlockText } from './unlockTexts'

/** Where the link went, how long it holds, and what its driver has to do. */
export function DriverLinkSharedScreen() {
  const page = usePage()
  const map = useHolder(LiveVehicleMapController)
  const menus = useHolder(RelayStatusController)
  const link = useOwn(() => new LinkShareScreenController())
  const state = useHolderState(link)
  const load = () => {
    const { macId } = map.currentLocation
    link.send({ vehicleId: launchContext().vId, macId, feature: 'UNLOCK' })
  }
  const leave = () => {
    map.add({ kind: 'RefreshCurrentLocation' })
    page.close()
  }
  useOpened(load)
  useBackKey(leave)

  if (state.kind === 'LinkShareScreenFailed')
    return <OwnerErrorPage failure={state.error} onRetry={load} />
  if (state.kind !== 'LinkShareScreenLoaded')
    return (
      <PageFrame>
        <LoadView />
      </PageFrame>
    )
  const { data } = state
  const done = () => {
    sharedLinkEvents.done(data.endTime ?? 0)
    menus.add({ kind: 'LoadRelayStatus', showLoading: false })
    leave()
  }
  return (
    <PageFrame
      appBar={<SharedLinkHeader {...data} />}
      footer={
        <div className="border-t border-line p-16">
          <AppButton.filled label={unlockText('gps_vd_ubl_op_done')} onTap={done} />
        </div>
      }
    >
      {data.videoUrl && data.thumbnail && (
        <VideoThumbnailTile
          videoUrl={data.videoUrl}
          thumbnail={data.thumbnail}
          height={205}
          width="100%"
          playIconWidth={60}
          cornerRadius={0}
          onTap={sharedLinkEvents.play}
        />
      )}
      <NumberedStepsList />
    </PageFrame>
  )
}

function SharedLinkHeader({ phoneNum, endTime }: LinkShareScreenData) {
  const { replace } = useTrackingRoutes()
  const time = endTime ?? 0
  const [secondsLeft] = useState(() => Math.max(0, Math.floor(time - Date.now() / 1000)))
  const destination = phoneNum || unlockText('gps_vd_ubl_op_whatsapp_sent')
  useOpened(() => sharedLinkEvents.shown(destination, time))
  const edit = () => {
    sharedLinkEvents.edit(destination, time)
    replace('driverLinkGeneration')
  }
  return (
    <header className="flex min-h-80 shrink-0 items-center gap-8 px-16 py-8">
      <div className="min-w-0 grow">
        <p className="regular-12 text-dim">
          {unlockText(phoneNum ? 'gps_vd_ubl_op_link_shared_via' : 'gps_vd_ubl_op_link_shared_to')}:
        </p>
        <p className="semiBold-16 truncate">{destination}</p>
        <AppButton
          label={unlockText(phoneNum ? 'gps_vd_ubl_op_edit_link' : 'gps_vd_ubl_op_resend_link')}
          className="medium-14 -my-8 min-h-44 text-brand"
          onTap={edit}
        />
      </div>
      <CountdownClock
        minutes={Math.floor(secondsLeft / 60)}
        seconds={secondsLeft % 60}
        finishedText={unlockText('gps_vd_ubl_op_expired')}
        onFinished={() => {}}
      />
    </header>
  )
}
