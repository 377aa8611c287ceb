import { isOnline, onNetworkChange } from '../platform/network'
import { StateHolder } from '../toolkit/stateHolder'

type Connectivity = 'initial' | 'online' | 'offline'
type ConnectivityEvent = { online: boolean }

export class ConnectivityController extends StateHolder<ConnectivityEvent, Connectivity> {
  constructor() {
    super('initial')
    const stop = onNetworkChange(online => this.add({ online }))
    this.closed.addEventListener('abort', stop)
    void isOnline().then(online => this.state === 'initial' && this.add({ online }))
  }

  protected onEvent({ online }: ConnectivityEvent) {
    this.emit(online ? 'online' : 'offline')
  }
}
