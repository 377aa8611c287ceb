import { Plus } from 'lucide-react'
import { formatAmountWithCommas } from '../../core/formats'
import { loads } from '../../toolkit/requestHolder'
import { useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { SecondaryActionButton } from '../actionButtons'
import { fetchPartyPendingAmounts, type PartyPendingList } from '../api/parties'
import { useBookChanges } from '../bookChanges'
import { KeptLoad } from '../KeptLoad'
import { useLedgerRoutes } from '../routes'
import { AddFirstPartyPrompt } from './AddFirstPartyPrompt'
import { PartyRow } from './partyRows'

export class PartyListController extends loads('PartyList', (_: undefined, closed: AbortSignal) =>
  fetchPartyPendingAmounts(closed),
) {}

/** Everyone who owes the owner money, and how much. */
export function PartyListScreen() {
  const parties = useOwn(() => new PartyListController())
  const load = () => parties.send(undefined)
  useOpened(load)
  useBookChanges(load)
  return (
    <KeptLoad holder={parties} onRetry={load}>
      {list => <Parties {...list} />}
    </KeptLoad>
  )
}

function Parties({ partyList, totalPendingAmount }: PartyPendingList) {
  const { open } = useLedgerRoutes()
  /** The trips without a party are no party. */
  const hasParty = partyList.some(({ partyId }) => partyId !== 0)
  if (!hasParty && partyList.length > 0) return <AddFirstPartyPrompt />
  return (
    <div className="flex h-full flex-col">
      <p className="medium-16 flex items-center justify-between gap-8 border-b border-line px-16 py-12">
        Total Pending amount
        <b className="bold-18 text-success">₹{formatAmountWithCommas(totalPendingAmount ?? 0)}</b>
      </p>
      <div className="min-h-0 grow overflow-y-auto">
        {hasParty ? (
          partyList.map(party => (
            <PartyRow
              key={party.partyId}
              party={party}
              onTap={() =>
                open('single_party_pending_screen', {
                  partyId: party.partyId ?? 0,
                  partyName: party.name ?? '',
                  phoneNumber: party.phoneNo ?? '',
                  pendingAmount: party.pendingAmount ?? 0,
                })
              }
            />
          ))
        ) : (
          <AddFirstPartyPrompt />
        )}
      </div>
      <div className="p-16">
        <SecondaryActionButton
          label="Add a new party"
          icon={<Plus size={20} />}
          onTap={() => void open('add_party_screen')}
        />
      </div>
    </div>
  )
}
