import { CircleAlert, ContactRound } from 'lucide-react'
import { useId, useState } from 'react'
import { saves } from '../../core/rest/changes'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { useHolderListener, useHolderState, useOwn } from '../../toolkit/scope'
import { AppBar } from '../../widgets/AppBar'
import { FilteredInput } from '../../widgets/FilteredInput'
import { failureText } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { lastTenDigits, PhoneNumberField } from '../../widgets/PhoneNumberField'
import { pickContactWithPermission } from '../../widgets/pickContactWithPermission'
import { Spinner } from '../../widgets/Spinner'
import { showSnackBar } from '../../widgets/snackBar'
import { PrimaryActionButton } from '../actionButtons'
import { PartyApi } from '../api/parties'
import { type PartyArgs, type PartyChoice, useLedgerRoutes } from '../routes'
import { SavingGuard } from '../SavingGuard'
import { showConfirmActionSheet } from './ConfirmActionSheet'

class AddPartyController extends saves('AddParty', 'PartyAdded', PartyApi.addParty) {}

const KNOWN_NUMBER = 'Party with phone number already exists'

/** Closes with the party that was added. */
export function AddPartyScreen() {
  const navigator = useNavigator()
  const page = usePage<PartyChoice>()
  const id = useId()
  const controller = useOwn(() => new AddPartyController())
  const state = useHolderState(controller)
  const [name, setName] = useState('')
  const [phoneNo, setPhoneNo] = useState('')
  const known = state.kind === 'PartyAdded' && state.data.message === KNOWN_NUMBER && state.data

  useHolderListener(controller, next => {
    if (next.kind === 'AddPartyFailed') showSnackBar(failureText(next.error))
    if (next.kind !== 'PartyAdded' || next.data.message === KNOWN_NUMBER) return
    const { partyId, partyName } = next.data
    page.close({ id: String(partyId ?? 0), name: partyName ?? name })
  })

  function changeNumber(number: string) {
    setPhoneNo(number)
    controller.reset()
  }
  async function pickContact() {
    const contact = await pickContactWithPermission(navigator, {
      title: 'Allow app to access your contacts',
      secondaryLabel: 'Cancel',
    })
    if (!contact) return
    const number = lastTenDigits(contact.phone)
    setName(contact.name.slice(0, 30))
    changeNumber(number.length === 10 ? number : '')
  }
  async function submit() {
    const question = 'Are you sure, you want to add the party?'
    if (await showConfirmActionSheet(navigator, question)) controller.send({ name, phoneNo })
  }
  return (
    <PageFrame
      appBar={<AppBar title="Add new party" />}
      footer={
        <div className="p-16 shadow-bar">
          {state.kind === 'AddPartyLoading' ? (
            <>
              <Spinner className="mx-auto size-48 text-brand" />
              <SavingGuard />
            </>
          ) : (
            <PrimaryActionButton
              label="+ Add party"
              disabled={!name.trim() || phoneNo.length !== 10}
              onTap={submit}
            />
          )}
        </div>
      }
    >
      <div className="flex flex-col gap-8 p-16">
        <label htmlFor={`${id}name`} className="medium-14">
          Party Name
        </label>
        <FilteredInput
          id={`${id}name`}
          placeholder="Enter Party’s Name"
          autoComplete="off"
          autoCapitalize="words"
          maxLength={30}
          value={name}
          className="border-line"
          onChanged={setName}
        />
        <div className="mt-12 flex flex-wrap items-center justify-between gap-x-12">
          <label htmlFor={`${id}number`} className="medium-14">
            Contact number
          </label>
          <button
            type="button"
            className="medium-14 -my-8 flex min-h-44 items-center gap-4 text-brand"
            onClick={pickContact}
          >
            <ContactRound size={16} aria-hidden />
            Choose from Contacts
          </button>
        </div>
        <PhoneNumberField
          id={`${id}number`}
          placeholder="Enter Party’s contact number"
          value={phoneNo}
          className="border-line"
          onChanged={changeNumber}
        />
        {known && (
          <KnownParty
            party={{
              partyId: known.partyId ?? 0,
              partyName: known.partyName ?? '',
              phoneNumber: phoneNo,
              pendingAmount: 0,
            }}
          />
        )}
      </div>
    </PageFrame>
  )
}

function KnownParty({ party }: { party: PartyArgs }) {
  const { open } = useLedgerRoutes()
  return (
    <p role="alert" className="medium-14 flex flex-wrap items-center gap-6 text-danger">
      <CircleAlert size={18} aria-hidden />
      This party is already added.
      <button
        type="button"
        className="min-h-44 text-brand"
        onClick={() => open('single_party_pending_screen', party)}
      >
        View Party
      </button>
    </p>
  )
}
