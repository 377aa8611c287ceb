import { ProgressRing } from '../../../widgets/ProgressRing'

const ALL = 10

/** How many details of the truck the seller has come to. It grows with the text in it. */
export const FormProgressRing = ({ count }: { count: number }) => (
  <div className="medium-12 relative mr-12 flex aspect-square min-w-40 shrink-0 items-center justify-center px-6">
    <ProgressRing share={count / ALL} className="absolute inset-0 size-full text-safe" />
    {`${count}/${ALL}`}
  </div>
)
