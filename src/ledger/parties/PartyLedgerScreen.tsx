import { CheckCheck, Download, FileText, SendHorizontal } from 'lucide-react'
import { useState } from 'react'
import { formatAmountWithCommas } from '../../core/formats'
import { openOutside } from '../../platform/links'
import { useNavigator } from '../../toolkit/navigator'
import { loads } from '../../toolkit/requestHolder'
import { useHolderListener, useHolderState, useOwn } from '../../toolkit/scope'
import { AppBar } from '../../widgets/AppBar'
import { failureText } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { Spinner } from '../../widgets/Spinner'
import { showSnackBar } from '../../widgets/snackBar'
import { PrimaryActionButton, SecondaryActionButton } from '../actionButtons'
import { LedgerDownloadApi } from '../api/parties'
import type { PartyArgs } from '../routes'
import { usePendingAmount } from './partyTripsController'
import { showReminderResultSheet } from './ReminderResultSheet'

class LedgerDownloadController extends loads(
  'LedgerDownload',
  LedgerDownloadApi.fetchDownloadLink,
) {}

/** Reminds a party of what it owes, and has its ledger as a document. */
export function PartyLedgerScreen(party: PartyArgs) {
  const navigator = useNavigator()
  const pendingAmount = usePendingAmount(party)
  return (
    <PageFrame
      appBar={
        <AppBar
          title={
            <>
              <span className="wrap-anywhere">{party.partyName}</span>
              <span className="regular-14 block text-grey">{party.phoneNumber}</span>
            </>
          }
        />
      }
      footer={
        <div className="flex flex-col gap-12 p-16">
          <DownloadButton partyId={party.partyId} />
          <PrimaryActionButton
            label="Send reminder to party"
            icon={<SendHorizontal size={20} />}
            onTap={() => showReminderResultSheet(navigator, party)}
          />
        </div>
      }
    >
      <ReminderPreview {...party} pendingAmount={pendingAmount} />
    </PageFrame>
  )
}

function DownloadButton({ partyId }: { partyId: number }) {
  const download = useOwn(() => new LedgerDownloadController())
  const state = useHolderState(download)
  /** A browser may want another tap before it opens a page. */
  const [link, setLink] = useState<string>()
  async function open(address: string) {
    const outcome = await openOutside(address)
    setLink(outcome === 'needs tap' ? address : undefined)
    if (outcome === 'unavailable') showSnackBar('The ledger could not be opened')
  }
  useHolderListener(download, next => {
    if (next.kind === 'LedgerDownloadLoaded') void open(next.data)
    if (next.kind === 'LedgerDownloadFailed') showSnackBar(failureText(next.error))
  })
  if (state.kind === 'LedgerDownloadLoading')
    return <Spinner className="mx-auto size-48 text-brand" />
  return (
    <SecondaryActionButton
      label={link ? 'Open Party Ledger' : 'Download Party Ledger'}
      icon={<Download size={20} />}
      onTap={() => (link ? void open(link) : download.send(partyId))}
    />
  )
}

/** What the party will read in WhatsApp. */
const ReminderPreview = ({ partyName, phoneNumber, pendingAmount }: PartyArgs) => (
  <div className="flex min-h-full flex-col justify-between gap-24 bg-page p-16">
    <p className="medium-14 rounded-8 bg-brand-soft p-12 text-center">
      On clicking below, Quorvanta will send a payment reminder to your party over whatsApp with
      ledger
    </p>
    <div className="regular-14 ml-auto flex w-full max-w-280 flex-col gap-8 rounded-12 bg-[#dcf8c6] p-8">
      <div className="flex h-100 items-center justify-center rounded-8 bg-white text-danger">
        <FileText size={48} strokeWidth={1.2} aria-hidden />
      </div>
      <b>Payment Reminder</b>
      <p>Dear Sir,</p>
      <p className="wrap-anywhere">
        Your total outstanding with {partyName} ({phoneNumber}) is{' '}
        <b>₹{formatAmountWithCommas(pendingAmount)}</b>.
      </p>
      <p>Check PDF to see past trips and their payments.</p>
      <p className="flex items-center justify-between">
        Thank You
        <CheckCheck size={18} className="text-brand" aria-hidden />
      </p>
    </div>
  </div>
)
