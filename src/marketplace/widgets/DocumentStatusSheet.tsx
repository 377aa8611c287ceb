/*
 * Loads the papers of one truck as the sheet opens and shows each with a mark and its expiry.
 * `Documents` owns the store and passes through loading, failure with a retry, and the list;
 * `papersOf` turns the answer into rows that are ready to draw. Both ways of closing do the same
 * to the page and differ only in the event they track.
 */
import { Check, X } from 'lucide-react'
import { usePage } from '../../toolkit/navigator'
import { useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { LoadView } from '../../widgets/LoadView'
import type { ListingDocuments } from '../api/listings'
import exclamationMark from '../assets/images/exclamation_mark.svg'
import { MarketplaceTracker } from '../marketplaceTracker'
import { ListingDocumentsStore } from '../sharedStores'
import { MarketplacePrimaryButton } from './MarketplacePrimaryButton'

/** The papers of one truck. */
export const DocumentStatusSheet = (truck: { vehicleNumber: string }) => (
  <div className="min-h-100 rounded-t-12 bg-white pb-[env(safe-area-inset-bottom)]">
    <Documents {...truck} />
  </div>
)

function Documents({ vehicleNumber }: { vehicleNumber: string }) {
  const page = usePage()
  const documents = useOwn(() => new ListingDocumentsStore())
  const state = useHolderState(documents)
  // Serves both the first load and the retry, so the two ask for the same truck.
  const load = () => documents.send(vehicleNumber)
  useOpened(load)
  if (state.kind === 'ListingDocumentsFailed')
    return <LoadView message="Please Try Again..." onRetry={load} />
  // Covers every state that is neither failed nor loaded, including the one before the first
  // request. Below this line `state.data` is there.
  if (state.kind !== 'ListingDocumentsLoaded') return <LoadView />

  const close = () => {
    MarketplaceTracker.trackCrossButton('doc_status_pop_up', 'buy_truck')
    page.close()
  }
  const confirm = () => {
    MarketplaceTracker.trackClick('okay_btn', 'buy_truck', 'doc_status_pop_up')
    page.close()
  }
  return (
    <div className="flex flex-col gap-16 p-16">
      <div>
        <div className="flex items-center justify-between">
          <h2 className="bold-16">कागज़ी स्थिति</h2>
          <button
            type="button"
            aria-label="Close"
            className="-m-12 flex size-48 items-center justify-center"
            onClick={close}
          >
            <X size={22} />
          </button>
        </div>
        <p className="medium-14 text-dim">{`ट्रक नंबर: ${vehicleNumber}`}</p>
      </div>
      <ul className="grid grid-cols-2 gap-16">
        {papersOf(state.data).map(paper => (
          <li key={paper.title} className="flex min-h-50 items-center gap-8">
            <StatusMark isValid={paper.isValid} />
            <span className="min-w-0">
              <span className="regular-14 block">{paper.title}</span>
              <span className="regular-12 block text-balance text-grey">{paper.text}</span>
            </span>
          </li>
        ))}
      </ul>
      <MarketplacePrimaryButton label="ठीक है" onTap={confirm} />
    </div>
  )
}

const StatusMark = ({ isValid }: { isValid: boolean }) => (
  <span
    className={`flex size-22 shrink-0 items-center justify-center rounded-full ${isValid ? 'bg-success text-white' : 'bg-amber'}`}
  >
    {isValid ? <Check size={14} strokeWidth={3} /> : <img src={exclamationMark} alt="" />}
  </span>
)

/**
 * The order matters: each title stands in for the document at the same place in the answer.
 */
const titles = ['Fitness', 'Insurance', 'RoadTax']

/** The three papers in their order, and the permits. What the service doesn't know stays open. */
function papersOf({ documents, state_permit, national_permit }: ListingDocuments) {
  // Papers are matched by place, not by type. With only one document in the answer, the second and
  // third rows still appear as 'Insurance' and 'RoadTax', marked as not valid, with 'Expiry:
  // -----'. Documents after the third are not shown.
  const papers = titles.map((title, i) => {
    const { doc_type, status, expiry_date } = documents[i] ?? {}
    // An expired paper shows no date. For any other status the date is shown if there is one, yet
    // only 'UP_TO_DATE' earns the green mark.
    const text = status === 'EXPIRED' ? 'Expired' : `Expiry: ${expiry_date ?? '-----'}`
    return { title: doc_type ?? title, isValid: status === 'UP_TO_DATE', text }
  })
  const permits = [state_permit && 'State', national_permit && 'National'].filter(Boolean)
  // Null in both fields means that nothing is known about permits. A single value that isn't null
  // is enough to count as known.
  const isKnown = state_permit !== null || national_permit !== null
  // Two permits give 'State , National'. Without any, the text is 'Expired' if the service told
  // something, and dashes if both fields are null.
  const text = permits.join(' , ') || (isKnown ? 'Expired' : '-----')
  return [...papers, { title: 'Permit', isValid: permits.length > 0, text }]
}
