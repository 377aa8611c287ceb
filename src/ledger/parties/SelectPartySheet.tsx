import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type PageOpener, usePage } from '../../toolkit/navigator'
import { useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { RadioGroup, RadioRow } from '../../widgets/choiceRows'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { PrimaryActionButton } from '../actionButtons'
import type { PartyPendingEntry } from '../api/parties'
import { useBookChanges } from '../bookChanges'
import { KeptLoad } from '../KeptLoad'
import { type PartyChoice, useLedgerRoutes } from '../routes'
import { PartyListController } from './PartyListScreen'

/** The party that the owner picks, or adds. */
export const openSelectPartySheet = (navigator: PageOpener): Promise<PartyChoice | undefined> =>
  showTransparentBottomSheet<PartyChoice>(navigator, <SelectPartySheet />).result

function SelectPartySheet() {
  const page = usePage<PartyChoice>()
  const { open } = useLedgerRoutes()
  const parties = useOwn(() => new PartyListController())
  const [chosen, setChosen] = useState<PartyPendingEntry>()
  const load = () => parties.send(undefined)
  useOpened(load)
  useBookChanges(load)

  async function addNew() {
    const party = await open<'add_party_screen', PartyChoice>('add_party_screen').result
    if (party) page.close(party)
  }
  return (
    <CloseableBottomSheet>
      <div className="flex items-center justify-between border-b border-line px-16 py-8">
        <h2 className="medium-16">Select party</h2>
        <button
          type="button"
          className="semiBold-14 flex min-h-44 items-center gap-4 text-brand"
          onClick={addNew}
        >
          <Plus size={16} aria-hidden />
          Add new
        </button>
      </div>
      <div className="h-[min(332px,50dvh)]">
        <KeptLoad holder={parties} onRetry={load}>
          {({ partyList }) => (
            <RadioGroup label="Parties" className="flex flex-col gap-8 px-16 py-12">
              {partyList.filter(isParty).map(party => (
                <RadioRow
                  key={party.partyId}
                  chosen={party.partyId === chosen?.partyId}
                  onChoose={() => setChosen(party)}
                  className="flex-row-reverse rounded-8 border border-line px-12 py-6 has-checked:border-brand has-checked:bg-brand-soft has-checked:text-brand"
                >
                  <span className="medium-14 block">{party.name}</span>
                  <span className="regular-12">{party.phoneNo}</span>
                </RadioRow>
              ))}
            </RadioGroup>
          )}
        </KeptLoad>
      </div>
      <div className="p-16">
        <PrimaryActionButton
          label="Add party"
          disabled={!chosen}
          onTap={() => page.close({ id: String(chosen!.partyId ?? 0), name: chosen!.name ?? '' })}
        />
      </div>
    </CloseableBottomSheet>
  )
}

const isParty = ({ name }: PartyPendingEntry) => name !== 'Other Trips'
