import { useEffect, useRef } from 'react'
import { lateScreen } from '../../toolkit/lateScreen'
import { useNavigator, useOnTop } from '../../toolkit/navigator'
import { loads } from '../../toolkit/requestHolder'
import { useHolderListener, useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { showSnackBar } from '../../widgets/snackBar'
import { PossibleTransactionApi } from '../api/entries'

const carousel = () => import('./PossibleTransactionCarousel')
const PossibleTransactionCarousel = lateScreen(
  async () => (await carousel()).PossibleTransactionCarousel,
)

class PossibleTransactionsController extends loads(
  'PossibleTransactions',
  PossibleTransactionApi.fetchPossibleTransactions,
) {}

/** Offers what the service has noticed, as soon as the owner looks at his own khata and nothing lies over it. */
export function useProposals(isInSight: boolean): void {
  const navigator = useNavigator()
  const controller = useOwn(() => new PossibleTransactionsController())
  const state = useHolderState(controller)
  const isOnTop = useOnTop()
  const isOffered = useRef(false)
  useOpened(() => {
    controller.send(undefined)
    carousel().catch(() => {}) // comes meanwhile
  })
  useHolderListener(controller, next => {
    if (next.kind === 'PossibleTransactionsFailed') showSnackBar('some error on possible card')
  })
  useEffect(() => {
    if (isOffered.current || !isOnTop || !isInSight) return
    if (state.kind !== 'PossibleTransactionsLoaded' || state.data.length === 0) return
    isOffered.current = true
    const view = <PossibleTransactionCarousel proposals={state.data} />
    navigator.push({ sheet: true, view })
  }, [navigator, state, isOnTop, isInSight])
}
