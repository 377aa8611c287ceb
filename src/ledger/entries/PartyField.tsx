import { ChevronDown, Plus } from 'lucide-react'
import { useNavigator } from '../../toolkit/navigator'
import { loads } from '../../toolkit/requestHolder'
import { useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { Spinner } from '../../widgets/Spinner'
import { PartyApi } from '../api/parties'
import { openSelectPartySheet } from '../parties/SelectPartySheet'
import { type PartyChoice, useLedgerRoutes } from '../routes'
import type { EntryForm } from './useEntryForm'

class PartyDetailsController extends loads('PartyDetails', PartyApi.fetchParty) {}

const box = 'regular-14 flex min-h-48 w-full items-center gap-8 rounded-4 border border-line px-14'

/** Who pays for the trip. */
export function PartyField({ form: { draft, change } }: { form: EntryForm }) {
  const navigator = useNavigator()
  const { open } = useLedgerRoutes()
  const take = (party?: PartyChoice) => party && change({ party })
  return (
    <section>
      <div className="mb-4 flex items-center justify-between">
        <h2 className="medium-16">Select party</h2>
        <button
          type="button"
          className="semiBold-14 flex min-h-44 items-center gap-6 text-brand"
          onClick={async () =>
            take(await open<'add_party_screen', PartyChoice>('add_party_screen').result)
          }
        >
          Add new
          <Plus size={16} aria-hidden />
        </button>
      </div>
      <button
        type="button"
        className={`${box} justify-between text-left`}
        onClick={async () => take(await openSelectPartySheet(navigator))}
      >
        <span className={draft.party ? '' : 'text-muted'}>
          {draft.party?.name ?? 'Select party'}
        </span>
        <ChevronDown size={20} aria-hidden />
      </button>
    </section>
  )
}

/** An entry in the khata keeps its party. */
export function KeptParty({ id }: { id: string | null }) {
  const controller = useOwn(() => new PartyDetailsController())
  const state = useHolderState(controller)
  const hasParty = !!id && id !== '0'
  const load = () => hasParty && controller.send(id)
  useOpened(() => void load())
  return (
    <section>
      <h2 className="medium-16 mb-8">Party</h2>
      {state.kind === 'PartyDetailsFailed' ? (
        <button type="button" className={`${box} text-brand`} onClick={load}>
          The party could not be loaded. Retry
        </button>
      ) : (
        <p className={`${box} text-dim`}>
          {state.kind === 'PartyDetailsLoading' && <Spinner className="size-20 text-brand" />}
          {state.kind === 'PartyDetailsLoaded' && state.data.partyName}
          {!hasParty && 'No party'}
        </p>
      )}
    </section>
  )
}
