import type { ReactNode } from 'react'
import { Provide, useHolder, useHolderState } from '../toolkit/scope'
import { ConnectivityController } from './connectivityController'
import { NoInternetView } from './NoInternetView'

/** Shows its screen while the device is online, and builds it afresh each time it comes back. */
export function ConnectivityGate({ children }: { children: ReactNode }) {
  return (
    <Provide holders={[[ConnectivityController, () => new ConnectivityController()]]}>
      <Gate>{children}</Gate>
    </Provide>
  )
}

function Gate({ children }: { children: ReactNode }) {
  const connectivity = useHolderState(useHolder(ConnectivityController))
  if (connectivity === 'initial') return null
  return connectivity === 'online' ? children : <NoInternetView />
}
