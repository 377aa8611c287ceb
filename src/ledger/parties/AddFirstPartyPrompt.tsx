import { IndianRupee } from 'lucide-react'
import { PrimaryActionButton } from '../actionButtons'
import { useLedgerRoutes } from '../routes'

/** What parties are good for, to an owner who has none. */
export function AddFirstPartyPrompt() {
  const { open } = useLedgerRoutes()
  return (
    <div className="m-16 rounded-12 border border-line p-16">
      <Benefit title="Party ka pending track karein" text="Party jode, pending amount kare track" />
      <hr className="my-12 border-line" />
      <Benefit title="Party ko remind karein" text="Quorvanta se reminder bhejein" />
      <div className="mt-24">
        <PrimaryActionButton
          label="Add your first party"
          onTap={() => void open('add_party_screen')}
        />
      </div>
    </div>
  )
}

const Benefit = ({ title, text }: { title: string; text: string }) => (
  <p className="medium-14 flex items-center gap-12">
    <span className="flex size-40 shrink-0 items-center justify-center rounded-full bg-amber text-white">
      <IndianRupee size={20} aria-hidden />
    </span>
    <span>
      {title}
      <span className="regular-12 block text-dim">{text}</span>
    </span>
  </p>
)
